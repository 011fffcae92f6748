/*
 * Lists the alliance's requests for help, the player's own apart from those he can help with, and
 * answers the latter with one button. The window holds no requests itself: it asks the shared help
 * state for a refresh and redraws from there whenever that state reports a change. The button
 * sends one request for everybody and then asks for a refresh again, so its effect reaches the
 * lists by the same path. If the refresh fails or the data is missing, the window closes.
 */
#include "doors/defence.h"

#include "core/localization.h"
#include "data/tables.h"
#include "kit/BaseLayer.h"
#include "kit/airBox.h"
#include "kit/playerIcon.h"
#include "state/PlayerHelpMode.h"
#include "state/PlayerMode.h"

namespace {

// One request for help.
class TunItemView : public BaseWidget {
public:
    explicit TunItemView(const HelpRequest& data) {
        LoadUI("tunsuo_list_item");
        loadPlayerIcon(ui("Panel_head"), data.player_avatar_id);
        ui<Label>("title").setText(g_tr("tuoTitle" + std::to_string(static_cast<int>(data.help_type))));
        ui<Label>("text").setText(whatFor(data));
        ui<Label>("count").setText(std::to_string(data.help_num) + "/" + std::to_string(data.help_num_max));
        // A maximum of 0 is raised to 1 to avoid dividing by zero. With 3 helpers of 10 the bar
        // stands at 30.
        ui<LoadingBar>("LoadingBar_1").setPercent(100.0 * data.help_num / std::max(data.help_num_max, 1));
    }

private:
    static std::string whatFor(const HelpRequest& data) {
        // At most one of the two lookups is made, depending on the type. Other types, and ids
        // missing from the tables, end in the general text at the bottom.
        const data::Build* build =
            data.help_type == HelpType::building ? g_data->build.find(data.help_resource_id) : nullptr;
        const data::Science* science =
            data.help_type == HelpType::research ? g_data->science.find(data.help_resource_id) : nullptr;
        // The text names the level after the one in the row: a row of level 4 is announced as 5.
        if (build)
            return g_tr("tuoType1", {{"player_name", data.player_nick},
                                     {"build_level", build->build_level + 1},
                                     {"build_name", g_tr(build->build_name)}});
        if (science)
            return g_tr("tuoType2", {{"player_name", data.player_nick}, {"science_name", g_tr(science->name)}});
        return g_tr("tuoType3", {{"player_name", data.player_nick}});
    }
};

class TunWindow : public BaseLayer {
public:
    TunWindow() {
        loadUI("tunsuo");
        closeOn("btn_close");
        actOn("btn_help", [this] {
            // With no requests from others nothing is sent. The toast and the refresh follow only
            // a request that succeeded.
            if (ui<ListView>("list_others").count() == 0 || !g_vhHttp->ask("player_help/helpAll")) return;
            toast("eventBarHelpAll", Ctp::good);
            g_PlayerHelpMode->RequestSycData();  // the answer may come without the list
        });
        ui("hint").setVisible(false);
        ui("content").setVisible(false);
        // Both handlers are attached before the refresh is requested, so its result can't arrive
        // unheard.
        g_PlayerHelpMode->changed.on(life(), [this](auto&, auto&) { show(); });
        g_PlayerHelpMode->failed.on(life(), [this] { close(); });
        g_PlayerHelpMode->RequestSycData({}, Busy::yes);
    }

private:
    void show() {
        const auto requests = g_PlayerHelpMode->held();
        const auto player = g_PlayerMode->GetData();
        if (!requests || !player) return close();
        ui("hint").setVisible(requests->empty());
        ui("content").setVisible(!requests->empty());
        auto &own = ui<ListView>("list_own"), &others = ui<ListView>("list_others");
        own.clear();
        others.clear();
        // A request that is neither the player's own nor helpable appears in neither list. Both
        // can therefore be empty although the content is visible.
        for (const HelpRequest& request : *requests)
            if (request.player_id == player->id)
                own.append(std::make_shared<TunItemView>(request));
            else if (g_PlayerHelpMode->isHelpable(request))
                others.append(std::make_shared<TunItemView>(request));
        ui<Button>("btn_help").setEnabled(others.count() > 0);
    }
};

}  // namespace

void TunView::open() { openWindow<TunWindow>(); }
