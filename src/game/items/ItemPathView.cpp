/*
 * Builds a list of rows from the data tables, each leading the player to a place where a thing can
 * be got. The constructor picks the source by drop type, turns its entries into rows of `ways` or
 * `generalWays`, and each row keeps a member function and a number to call it with. A tap runs
 * that function, and most of them go through `leave`, which tells the opener, opens the
 * destination and then closes the list. When a `closed_` callback is set, that last close does
 * nothing, so the list stays until it is closed by force or taken off the screen.
 */
#include "game/items/ItemPathView.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "core/musicManager.h"
#include "core/resManager.h"
#include "data/settings.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "doors/generals.h"
#include "doors/guide.h"
#include "doors/items.h"
#include "doors/observatory.h"
#include "doors/shop.h"
#include "doors/smithy.h"
#include "doors/wars.h"
#include "kit/airBox.h"
#include "state/AllianceMode.h"
#include "state/MapCollectMode.h"
#include "state/PlayerBuildMode.h"

namespace {

constexpr int generalPiece = 4;  // item_type

// Searches the generals for the one whose piece is `item`; the first match wins. The result is
// null when there is none, which `addGeneralWays` accepts and turns into an empty list.
const data::General* ownerOfPiece(int item) {
    const auto* found = std::ranges::find(g_data->general, item, &data::General::piece_item_id);
    return found == g_data->general.end() ? nullptr : found;
}

}  // namespace

using View = ItemPathView;

// Looked up by `id` for each number in `get_path`. The second number only picks the text, so the
// row of `compose` reads "getPath2" and its tap calls `toForge` with `SmithyBaseLayer::Compose`.
// Rows without a last value pass 0; `toShop` hands that on as the tab, while `toTavern` and
// `toSacrifice` ignore it.
const View::Way View::ways[] = {
    {Consts::ItemPathType::world, 1, 1018002, &View::toFeature, gameFeatures::WORLD_MAP},
    {Consts::ItemPathType::compose, 2, 1018003, &View::toForge, SmithyBaseLayer::Compose},
    {Consts::ItemPathType::mofang, 3, 1018004, &View::toFeature, gameFeatures::MOFANG},
    {Consts::ItemPathType::shop, 4, 1018003, &View::toShop},
    {Consts::ItemPathType::decompose, 5, 1018003, &View::toForge, SmithyBaseLayer::Decompose},
    {Consts::ItemPathType::recast, 6, 1018003, &View::toForge, SmithyBaseLayer::Recast},
    {Consts::ItemPathType::cornucopia, 8, 1018040, &View::toStars, CornucopiaView::astrology},
    {Consts::ItemPathType::dayfall, 9, 1018041, &View::toStars, CornucopiaView::meteors},
    {Consts::ItemPathType::godCombine, 10, 1018040, &View::toStars, CornucopiaView::combine},
    {Consts::ItemPathType::drink, 11, 1018042, &View::toTavern},
    {Consts::ItemPathType::meritorious, 12, 1018035, &View::toShop, ShopLayer::merit},
    {Consts::ItemPathType::jitian, 13, 1018052, &View::toSacrifice},
    {Consts::ItemPathType::rongLian, 14, 1018054, &View::toStars, CornucopiaView::decompose},
    {Consts::ItemPathType::allianceShop, 101, 1018027, &View::toAllianceShop},
    {Consts::ItemPathType::silkShop, 103, 1018035, &View::toShop, ShopLayer::strategy},
    {Consts::ItemPathType::warShop, 104, 1018035, &View::toShop, ShopLayer::war},
    {Consts::ItemPathType::cbShopLuoyang, 201, 1018055, &View::toCityShop, 2001},
    {Consts::ItemPathType::cbShopChengdu, 202, 1018035, &View::toCityShop, 2002},
    {Consts::ItemPathType::cbShopJianye, 203, 1018035, &View::toCityShop, 2003},
    {Consts::ItemPathType::cbShopXiangyang, 204, 1018035, &View::toCityShop, 2004},
};

// Looked up by the kind in a general's `drop_show`, a numbering of its own that must not be mixed
// with `ways`: kind 5 here shows "getPath8" and opens the astrology tab. For monsters and
// activities the number comes from the entry, so their rows hold none.
const View::Way View::generalWays[] = {
    {1, 100, 1018002, &View::toMonsters},
    {2, 101, 1018027, &View::toAllianceShop},
    {3, 103, 1018035, &View::toShop, ShopLayer::strategy},
    {4, 102, 1018028, &View::toActivity},  // the activity's id comes from the entry
    {5, 8, 1018040, &View::toStars, CornucopiaView::astrology},
    {6, 9, 1018041, &View::toStars, CornucopiaView::meteors},
    {7, 10, 1018053, &View::toStars, CornucopiaView::combine},
};

ItemPathView::ItemPathView(itemPath::Kind dropType, int configId, std::function<void()> go)
    : id_(configId), go_(std::move(go)) {
    loadUI("Smithrecast_resources_main");
    // The close is forced because a plain `close()` has no effect while `closed_` is set, and the
    // player could then not dismiss the list here.
    closeOn("mask", [this] {
        close(true);
        g_musicManager->playEffect(g_SOUNDS_CANCLE_PATH());
    });

    if (dropType == itemPath::Resource || dropType == itemPath::Props) {
        // A general's piece shows the ways of the general it belongs to, and its own `get_path` is
        // not read. An id that the table lacks leaves the list empty.
        const data::Item* item = g_data->item.find(configId);
        if (item && item->item_type == generalPiece)
            addGeneralWays(ownerOfPiece(configId));
        else if (item)
            addItemWays(item->get_path);
    } else if (dropType == itemPath::Equipment) {
        if (const data::Equipment* piece = g_data->equipment.find(configId)) addItemWays(piece->get_path);
    } else if (dropType == itemPath::General) {
        addGeneralWays(g_data->general.find(configId));
    } else if (dropType == itemPath::MasterEquipment) {
        // This kind needs no table: whatever the id, it gets the single row of the silk shop.
        addItemWays(std::array{int{Consts::ItemPathType::silkShop}});
    }
}

void ItemPathView::addWay(const Way& way, int parameter) {
    // The button keeps the member pointer and the number by value, so two rows can share one
    // function and differ only in the parameter, as the four city shops do.
    ui<ListView>("ListView_1")
        .append(std::make_shared<ItemPathItemView>([this, go = way.go, parameter] { (this->*go)(parameter); },
                                                   g_tr("getPath" + std::to_string(way.text)), way.icon));
}

void ItemPathView::addItemWays(std::span<const int> paths) {
    // Rows appear in the order of the data. A path without an entry in `ways` is skipped silently,
    // so new data needs a new entry there before it shows.
    for (const int path : paths)
        if (const Way* way = std::ranges::find(ways, path, &Way::id); way != std::end(ways))
            addWay(*way, way->parameter);
}

void ItemPathView::addGeneralWays(const data::General* general) {
    if (!general) return;
    // The entry's own parameter counts only for activities and monsters, where it is the
    // activity's id or the npc's. For the other kinds it is dropped in favour of the number in
    // `generalWays`.
    for (const auto& [kind, parameter] : general->drop_show)
        if (const Way* way = std::ranges::find(generalWays, kind, &Way::id); way != std::end(generalWays))
            addWay(*way, way->go == &View::toActivity || way->go == &View::toMonsters ? parameter : way->parameter);
}

void ItemPathView::close(bool force) {
    // `closed_` doubles as the mark that the window is to stay: while it is set, only a forced
    // close gets through.
    if (force || !closed_) BaseLayer::close();
}

void ItemPathView::onExit() {
    // The callback is moved out before it runs, so it runs at most once even if it makes the
    // window leave again.
    if (const auto closed = std::exchange(closed_, {})) closed();
}

// ---- the ways

void ItemPathView::leave(const std::function<void()>& open) {
    // The opener is told first, so that it can close itself before the destination opens on the
    // screen. `open` runs before this returns, which is why the callers may capture their
    // arguments by reference.
    if (go_) go_();
    open();
    close();
}

void ItemPathView::toFeature(int feature) {
    leave([&] { gameFeatures::gotoGameFeature(gameFeatures::Feature(feature)); });
}

void ItemPathView::toMonsters(int npc) {
    // The search level is set before the change of scene, so that it is in place when the finder
    // opens there. An unknown npc leaves the level as it was, and the player is still led to the
    // world.
    if (const data::Npc* monster = g_data->npc.find(npc)) g_MapCollectMode->SetMonsterSearchLevel(monster->monster_lv);
    leave([] { changeMapScene::changeToWorld(false, [] { mainSurfaceChat::createFindMosterHand(); }); });
}

void ItemPathView::toForge(int page) {
    // The smithy is first asked to show the page directly. Only if it declines is the opener told
    // and the general route taken, with the same page and id, so this can't go through `leave`.
    if (!SmithyBaseLayer::showView(SmithyBaseLayer::Page(page), {.id = id_})) {
        if (go_) go_();
        gameFeatures::gotoGameFeature(gameFeatures::SMITHY, {.type = page, .val = id_});
    }
    close();
}

void ItemPathView::toShop(int tab) {
    leave([&] { gameFeatures::gotoGameFeature(gameFeatures::SHOP, {.tag = tab}); });
}

void ItemPathView::toAllianceShop(int) {
    // The check comes before `leave`, so a player without an alliance gets the message and keeps
    // both this list and its opener.
    if (!g_AllianceMode->getSelfHaveAlliance()) return toast("battleHallNoAlliance");
    toFeature(gameFeatures::ALLIANCE_SHOP);
}

void ItemPathView::toActivity(int activity) {
    gameFeatures::gotoGameFeature(gameFeatures::ACTIVITY, {.activity_id = activity});
}

void ItemPathView::toStars(int tab) {
    leave([&] { CornucopiaView::open(CornucopiaView::Tab(tab)); });
}

void ItemPathView::toSacrifice(int) {
    const int level = static_cast<int>(data::setting(data::Setting::starup_open_lv));
    // The main building's level must reach the setting: with a setting of 10, level 9 gets the
    // message and stays here, level 10 goes on.
    if (g_PlayerBuildMode->getMainCityBuilding_lv() < level) return toast("leffOfficeLevel", {{"level", level}});
    toStars(CornucopiaView::sacrifice);
}

void ItemPathView::toTavern(int) {
    leave([&] { PubLayer::openPubAndPositonGeneral(id_); });
}

void ItemPathView::toCityShop(int city) {
    leave([&] { CityShop::open(city); });
}

// ---- the row

ItemPathItemView::ItemPathItemView(std::function<void()> action, std::string_view text, int icon) {
    LoadUI("Smithrecast_resources_list");
    ui<Image>("Image_4").setPath(resManager::getResPath(icon));
    ui<Label>("Text_1").setText(text);
    actOn("Button_1", [action = std::move(action)] {
        if (action) action();
    });
}

void itemPath::open(Kind kind, int id, std::function<void()> go) { openWindow<ItemPathView>(kind, id, std::move(go)); }

void itemPath::openOver(stage::Node& window, int itemId, std::function<void()> closed) {
    auto ways = std::make_shared<ItemPathView>(Props, itemId);
    // Set before the list joins the window, so the callback is ready whenever it leaves. With an
    // empty `closed` the list isn't kept and closes once a way is followed.
    ways->keepShowByCloseCallback(std::move(closed));
    window.add(std::move(ways), 100);
}
