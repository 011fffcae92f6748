/*
 * Opens the alliance window with its two tabs, one for finding an alliance and one for the
 * player's own or for founding one. MainWindow builds a page when its tab is first shown and keeps
 * it until the membership changes. Founding an alliance refreshes g_AllianceMode, whose changed
 * signal lets the window swap the founding page for the home page. The window is registered with
 * g_guideManager as a game feature, and close goes through that registration.
 */
#include "doors/alliance.h"

#include "core/Consts.h"
#include "doors/frame.h"
#include "doors/guide.h"
#include "game/alliance/alliancePages.h"
#include "game/alliance/allianceParts.h"
#include "state/PlayerInfoData.h"

namespace {

using namespace alliance;

// Founds an alliance.
class AllianceCreateLayer : public BaseWidget {
public:
    AllianceCreateLayer() {
        constexpr int price = 105;
        LoadUI("alliance_content_create");
        showFlag(ui<Image>("flag"), Consts::AllianceIconDefaultId);
        showPrice(ui("price"), price);
        // Without player data the normal price stays on show.
        if (const auto info = g_playerInfoData->GetData(); info && info->first_create_guild == 0)
            ui("price").get<Label>("text").setText(g_tr("air_free"));
        actOn("btn_create", [this] { create(); });
    }

private:
    // The name serves three times: for the input after "edit_", for the label after "error_" and
    // as the key in the request. The bounds count letters and are inclusive.
    struct Field {
        const char *name, *whenEmpty, *rule;
        int least, most;
    };
    static constexpr Field fields[] = {{"name", "inputAllianceName", "allianceNameRule", 3, 7},
                                       {"short_name", "inputAllianceShortName", "allianceShortNameRule", 1, 3},
                                       {"desc", "inputAllianceDesc", "allianceAdsRule", 1, 20}};

    void create() {
        const auto error = [this](const Field& field) -> Label& {
            return ui<Label>(std::string("error_") + field.name);
        };
        // Old errors go first, because the loop below returns at the first bad field and would
        // leave those of later fields standing.
        for (const Field& field : fields) error(field).setText("");
        Json wish = {{"icon_id", int(Consts::AllianceIconDefaultId)},
                     {"condition_fuya_level", 0},
                     {"condition_player_power", 0},
                     {"need_check", 0}};
        for (const Field& field : fields) {
            const std::string text = typedIn(*this, std::string("edit_") + field.name);
            const int letters = lettersOf(text);
            // An empty name gets the whenEmpty text and one of 2 letters gets the rule, as 3 to 7
            // are allowed.
            if (letters < field.least || letters > field.most)
                return error(field).setText(g_tr(text.empty() ? field.whenEmpty : field.rule));
            wish[field.name] = text;
        }
        if (!g_vhHttp->ask("guild/createGuild", {{"create_guild_data", wish}})) return;
        // MainWindow drops this page once it hears of the new guild id, so nothing after this
        // request may touch the page.
        g_AllianceMode->reqAllAllianceData();
        g_AllianceMode->updateWorldMap();
    }
};

// The pages of the window: finding an alliance, and the player's own alliance or founding one.
class MainWindow : public BaseLayer {
public:
    MainWindow() {
        loadUI("alliance_index");
        closeOn("btn_close");
        tabs_.wire(*this, {"tab_find", "tab_mine"}, [this](int tab) { updateView(tab); });
        mainSurfaceMenu::hideJoinGuildTip();
        // The tabs must be wired before this, since reload selects one and relies on updateView to
        // fill it.
        reload();
        g_AllianceMode->changed.on(life(), [this](const Guild& now, const Guild&) {
            // Other changes of the guild leave the pages alone, so they keep their state.
            if (now.id != guild_) reload();
        });
    }

private:
    // The values index pages_ and must follow the order of the names given to tabs_.wire.
    enum Tab { search, own };

    // Pages are built for a membership, and are replaced when it changes.
    void reload() {
        guild_ = g_AllianceMode->getGuildId();
        ui("content").removeChildren();
        // These pointers don't own the pages. They must be cleared with the children, or
        // updateView would use removed nodes and build no new ones.
        pages_ = {};
        tabs_.button(own).setCaption(g_tr(guild_ > 0 ? "allianceMine" : "allianceCreate"));
        tabs_.select(guild_ > 0 ? own : search);
    }

    void updateView(int tab) {
        if (!pages_[tab])
            pages_[tab] = ui("content").add(tab == search ? AllianceSearchLayer::create()
                                            : guild_ > 0  ? AllianceMineLayer::create()
                                                          : std::make_shared<AllianceCreateLayer>());
        for (Node* page : pages_)
            if (page) page->setVisible(page == pages_[tab]);
    }

    Tabs tabs_;
    std::array<Node*, 2> pages_{};
    long long guild_ = 0;
};

}  // namespace

void AllianceMainLayer::open() {
    // A window that is already open is closed first, so that one at most is registered.
    allianceMainView::close();
    g_guideManager->registGameFeature(*openWindow<MainWindow>(), gameFeatures::ALLIANCE);
}

void allianceMainView::close() { g_guideManager->removeGameFeature(gameFeatures::ALLIANCE); }
