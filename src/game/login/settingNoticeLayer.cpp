/*
 * Shows a switch for each kind of notification in the table push_notice_system and sends the
 * chosen kinds to the server. The cells hold the choice while the window is open, and a tap on one
 * sends nothing. The close button runs save(), which compares the cells with the player's push_tag
 * and asks for an update only if at least one differs.
 */
#include "game/login/settingNoticeLayer.h"

#include <algorithm>

#include "core/localization.h"
#include "data/tables.h"
#include "kit/BaseLayer.h"
#include "state/PlayerMode.h"

namespace {

class NoticeCell : public BaseWidget {
public:
    NoticeCell(const data::Push_notice_system& kind, bool on) : id(kind.id), on_(on) {
        LoadUI("setThe_main1_0");
        ui<Label>("Text_c2").setText(g_tr(kind.title));
        ui<Label>("Text_2").setText(g_tr(kind.desc));
        ui("Image_3").setVisible(on_);
        actOn("Image_1", [this] {
            on_ = !on_;
            ui("Image_3").setVisible(on_);
        });
    }

    bool on() const { return on_; }
    const int id;

private:
    bool on_;
};

class SettingNotice : public BaseLayer {
public:
    SettingNotice() {
        loadUI("setThe_main1");
        auto& view = ui<ScrollView>("ScrollView_1");
        for (const data::Push_notice_system& kind : g_data->push_notice_system)
            cells_.push_back(view.content().make<NoticeCell>(kind, isOn(kind.id)));
        setOut(view);
        closeOn("btn_close", [this] {
            save();
            close(true);
        });
    }

private:
    // False for every kind while the player's data is missing, so the switches then start off.
    static bool isOn(int kind) {
        const auto player = g_PlayerMode->GetData();
        return player && std::ranges::count(player->push_tag, kind) > 0;
    }

    // Arranges the cells in two columns, row by row from the top.
    void setOut(ScrollView& view) {
        if (cells_.empty()) return;
        constexpr double gapAcross = 1, gapDown = 5;
        const double step = cells_[0]->height() + gapDown;
        // Rounds up, so that an odd last cell gets a row of its own: 5 cells take (5 + 1) / 2 = 3
        // rows. Cell 3 stands in the second column at y = top - 2 * step + 5.
        const std::size_t rows = (cells_.size() + 1) / 2;
        view.setContentSize({view.width(), rows * step});
        const double top = view.content().height();
        for (std::size_t i = 0; i < cells_.size(); ++i)
            cells_[i]->setPosition(i % 2 * (cells_[i]->width() + gapAcross), top - (i / 2 + 1) * step + gapDown);
        view.setPlace(view.topPlace());
    }

    void save() {
        // Holds the whole choice, not the differences, so switching everything off sends an empty
        // list.
        std::vector<int> chosen;
        bool changed = false;
        for (const NoticeCell* cell : cells_) {
            if (cell->on()) chosen.push_back(cell->id);
            changed |= cell->on() != isOn(cell->id);
        }
        if (changed) g_vhHttp->ask("player/updatePushTag", {{"pushTag", chosen}});
    }

    std::vector<NoticeCell*> cells_;
};

}  // namespace

stage::NodePtr settingNoticeLayer::create() { return std::make_shared<SettingNotice>(); }
