/*
 * Keeps the player's bookmarks of map tiles: one window saves or shares a place, the other lists
 * the saved ones by type and lets the player go there, edit or remove them. The list reads
 * g_MapCollectMode->held() anew each time it is shown, and for an edit it opens the save window
 * with a callback that shows the list again. A place added from the map starts with no name;
 * suggestName fills the field, at once or when the server has told the owner's name.
 */
#include "doors/mapwindows.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "data/tables.h"
#include "doors/chat.h"
#include "doors/world.h"
#include "kit/BaseLayer.h"
#include "kit/Tabs.h"
#include "kit/airBox.h"
#include "kit/cellRows.h"
#include "kit/msgBox.h"
#include "state/AllianceMode.h"
#include "state/MapCollectMode.h"

namespace {

using Kind = data::m_MapOriginType;

// The index of an entry in marks is the number of its tab and also the type of a bookmark, so a
// type must lie within 0 to 2.
struct Mark {
    const char *tab, *icon;
};
// The kinds of bookmarks, in the order of Consts::SaveMarkType.
constexpr Mark marks[] = {{"tab_mark", "menu/favorites.png"},
                          {"tab_friend", "worldmap_image_flag_friend.png"},
                          {"tab_enemy", "worldmap_image_flag_enemy.png"}};

std::vector<std::string> tabNames() { return {marks[0].tab, marks[1].tab, marks[2].tab}; }

// ---- saving a bookmark

class AddWindow : public BaseLayer {
public:
    AddWindow(Tile tile, int type, const std::string& name, std::function<void()> closed)
        : tile_(tile), closed_(std::move(closed)) {
        loadUI("favorites_popup");
        closeOn("btn_close");
        closeOn("mask");
        setText("position", "X : " + std::to_string(tile.x) + "  Y : " + std::to_string(tile.y));
        ui<EditBox>("name").setText(name);
        tabs_.wire(*this, tabNames(), {});
        // The type picks the tab; save sends the current tab back as the type, so changing the tab
        // changes the kind.
        tabs_.select(type);
        actOn("btn_save", [this] { save(); });
        actOn("btn_share", [this] { share(); });
        ui("btn_share").setVisible(g_AllianceMode->getSelfHaveAlliance());
        ui<Panel>("actions").arrange();
    }

    void suggest(const std::string& name) { ui<EditBox>("name").setText(name); }

private:
    void onExit() override {
        // Runs on every exit, saved or not. closed_ is empty when the place was added from the
        // map.
        if (closed_) closed_();
    }
    void save() {
        // Trimming comes before the check, so a name of blanks only counts as empty and no request
        // goes out.
        const std::string name = stage::trimmed(ui<EditBox>("name").text());
        if (name.empty()) return toast("MapPosNoName", Ctp::error);
        const auto saved = [this](const Reply& reply) {
            // On failure the window stays open with the text, so the player can try again.
            if (!reply) return;
            toast("MapPosSaveOK", Ctp::good);
            close(true);
        };
        post("map/addCoordinate", {{"x", tile_.x}, {"y", tile_.y}, {"type", tabs_.current()}, {"name", name}}, saved,
             Busy::yes);
    }
    void share() {
        const auto shared = [this] {
            toast("MapPosShareOK", Ctp::good);
            close(true);
        };
        ChatMode::shareToGuild(stage::trimmed(ui<EditBox>("name").text()), tile_.x, tile_.y, bound(shared));
    }

    Tile tile_;
    Tabs tabs_;
    std::function<void()> closed_;
};

std::string at(Tile tile) { return "(" + std::to_string(tile.x) + "," + std::to_string(tile.y) + ")"; }
// For the name Ann and the tile 12, 34 the result is the translated title in brackets, then
// Ann(12,34).
std::string titled(const char* title, const std::string& name, Tile tile) {
    return "【" + g_tr(title) + "】" + name + at(tile);
}

// Suggests a name for the bookmark from the element on the tile. The server is asked for the owner's name.
void suggestName(AddWindow& window, Tile tile, const data::Map_Element* row, const BuildServerData* build) {
    if (!row) return window.suggest(g_tr("MapEmpty") + at(tile));
    const std::string what = g_tr(row->name);
    if (row->origin_id == Kind::player_home) {
        if (!build || build->player_id == 0) return;
        return window.post(
            "player/viewTargetPlayerInfo", {{"target_player_id", build->player_id}},
            [&window, tile](const Reply& reply) {
                if (reply) window.suggest(titled("MapIsPlayer", reply.data["Player"]["nick"].text(), tile));
            },
            Busy::yes);
    }
    // These elements vanish too soon for a name.
    if (row->origin_id == Kind::heshibi || row->origin_id > Kind::stronghold) return;
    // The order of these tests matters: kinds above stronghold have returned already, so this
    // takes those above guild_cache up to stronghold. The rest go on to the guild's title below.
    if (row->origin_id > Kind::guild_cache) return window.suggest(what + at(tile));
    // Set first without the guild, so that a name stands there even if the guild is unknown or the
    // answer fails. With the short name ABC the answer then puts (ABC) before the element's name.
    window.suggest(titled("MapIsGuild", what, tile));
    if (!build || build->guild_id == 0) return;
    window.post(
        "guild/viewGuildInfo", {{"guild_id", build->guild_id}},
        [&window, tile, what](const Reply& reply) {
            if (reply) window.suggest(titled("MapIsGuild", "(" + reply.data["short_name"].text() + ")" + what, tile));
        },
        Busy::yes);
}

// ---- the list of bookmarks

class Cell : public BaseWidget {
public:
    Cell(const Bookmark& bookmark, const char* icon, std::function<void()> chosen, std::function<void()> go) {
        LoadUI("favorites_1");
        ui<Image>("icon").setPath(icon);
        ui<Label>("name").setText(bookmark.name);
        ui<Label>("position").setText(g_tr("MapPosFormat", {{"x", bookmark.x}, {"y", bookmark.y}}));
        actOn("cell", std::move(chosen));
        actOn("btn_go", std::move(go));
    }
    void setChosen(bool chosen) { ui("chosen").setVisible(chosen); }
};

class ListWindow : public BaseLayer {
public:
    ListWindow() {
        loadUI("favorites_main");
        closeOn("btn_close");
        tabs_.wire(*this, tabNames(), [this](int) { show(); });
        actOn("btn_edit", [this] {
            if (chosen_) edit(*chosen_);
        });
        actOn("btn_remove", [this] {
            if (chosen_) askToRemove(*chosen_);
        });
        tabs_.select(0);
        whenCaughtUp([this] { show(); });  // a bookmark may be gone or changed although the answer was lost
    }

private:
    void show() {
        // The list is filled anew below, so the pointers to its old cells are dropped first.
        // Without a choice the edit and remove buttons do nothing, which is the case on an empty
        // tab.
        cells_.clear();
        chosen_.reset();
        std::vector<Bookmark> shown;
        if (const auto all = g_MapCollectMode->held()) shown = *all;
        std::erase_if(shown, [this](const Bookmark& bookmark) { return bookmark.type != tabs_.current(); });
        ui("empty").setVisible(shown.empty());
        fillGrid(ui<ListView>("list"), static_cast<int>(shown.size()), 2,
                 [this, shown](int index) { return makeCell(shown[index]); });
    }

    NodePtr makeCell(const Bookmark& bookmark) {
        const std::size_t index = cells_.size();
        const auto cell = std::make_shared<Cell>(
            bookmark, marks[bookmark.type].icon, [this, index, bookmark] { choose(index, bookmark); },
            [this, bookmark] { go(bookmark); });
        cells_.push_back(cell.get());
        // Must follow push_back, because choose marks only cells that are in cells_ already.
        if (index == 0) choose(0, bookmark);
        return cell;
    }

    void choose(std::size_t index, const Bookmark& bookmark) {
        chosen_ = bookmark;
        for (std::size_t i = 0; i < cells_.size(); ++i) cells_[i]->setChosen(i == index);
    }

    void go(const Bookmark& bookmark) {
        worldMap().goTo({bookmark.x, bookmark.y});
        close();
    }

    void edit(const Bookmark& bookmark) {
        const auto again = bound([this] { show(); });
        // The coordinates stay fixed; only name and type can change. The list is drawn again
        // whenever that window closes.
        openWindow<AddWindow>(Tile{bookmark.x, bookmark.y}, bookmark.type, bookmark.name, again);
    }

    void askToRemove(const Bookmark& bookmark) {
        g_msgBox->confirm(g_tr("MapPosRemove"), bound([this, bookmark] { remove(bookmark); }), Ctp::error);
    }

    void remove(const Bookmark& bookmark) {
        // The server gets only the coordinates, so they alone identify the bookmark.
        post(
            "map/dropCoordinate", {{"x", bookmark.x}, {"y", bookmark.y}},
            [this](const Reply& reply) {
                if (!reply) return;
                toast("MapPosRemoveOK", Ctp::good);
                show();
            },
            Busy::yes);
    }

    Tabs tabs_;
    std::vector<Cell*> cells_;
    std::optional<Bookmark> chosen_;
};

}  // namespace

void collectLayer::open() {
    if (g_MapCollectMode->GetData()) openWindow<ListWindow>();
}

void collectLayer::add(Tile tile, const data::Map_Element* row, const BuildServerData* build) {
    suggestName(*openWindow<AddWindow>(tile, 0, "", nullptr), tile, row, build);
}
