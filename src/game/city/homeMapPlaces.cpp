// Draws the player's buildings at the places of the home city.
#include "core/Consts.h"
#include "core/autoCallback.h"
#include "core/localization.h"
#include "core/resManager.h"
#include "core/sceneManager.h"
#include "data/tables.h"
#include "doors/activity.h"
#include "game/city/homeMapHelper.h"
#include "game/city/homeMapLayer.h"
#include "game/city/homeMapState.h"
#include "game/city/homeProgress.h"
#include "game/city/smallBuildMenu.h"
#include "kit/fireworks.h"
#include "kit/gameTools.h"
#include "kit/screenRoom.h"
#include "state/BuffMode.h"
#include "state/GeneralMode.h"

using stage::Image;
using stage::Label;
using stage::Node;

namespace {

constexpr int activityPlace = 1023;  // hidden while it is empty

void show(int place, std::string_view plate, bool shown) {
    if (Node* node = homeMap::plate(place, plate)) node->setVisible(shown);
}

// For a plate that must exist: the pointer isn't tested, and a node of another type than T throws
// std::bad_cast. show() is the one that tolerates a missing plate.
template <class T>
T& plate(int place, std::string_view ending) {
    return dynamic_cast<T&>(*homeMap::plate(place, ending));
}

// Without this, a redraw would add its effects on top of those from the draw before, for example a
// second ship.
void emptyHolders(int place, const Node& widget) {
    for (Node* holder : {homeMap::plate(place, "_Effect"), homeMap::plate(place, "_top_efc"), widget.child("Effect_1")})
        if (holder) holder->removeChildren();
}

void closeMenuOf(int place) {
    const smallBuildMenu* menu = homeMapLayer::getSmallBuildMenu();
    if (menu && menu->place() == place) homeMapLayer::closeSmallBuildMenu();
}

// Takes back what drawBuilt() put there. The entry goes first, so the place already counts as
// empty during the other steps.
void drawEmpty(int place, Node& widget) {
    homeMap::state().entries.erase(place);
    widget.get<Image>("Image_diji").setPath(gameTools::getFoundationImagePathWithPlace(place));
    // updateBuildingWithMsgDataAndPlace() makes the widget visible again before it draws, so
    // hiding it here isn't final.
    if (place == activityPlace) widget.setVisible(false);
    emptyHolders(place, widget);
    for (const char* plate : {"_Image_15", "_Text_6", "_Image_dengj", "_Text_1", "_Image_4"}) show(place, plate, false);
    homeMapLayer::removeProgress(place);
    closeMenuOf(place);
}

void drawPictures(const data::Build& row, const Node& widget) {
    const auto draw = [&](const char* part, int sprite) {
        widget.get<Image>(part).setPath(resManager::getResPath(sprite));
    };
    draw("Image_diji", row.img);
    // A rampart has two more pictures. The test for the first stands for both, so a layout must
    // contain both parts or neither.
    if (row.origin_build_id != m_BuildOriginType::rampart || !widget.find("Image_diji_1")) return;
    draw("Image_diji_1", row.img_1);
    draw("Image_diji_2", row.img_2);
}

void drawPlates(const PlaceEntry& entry) {
    const int place = entry.place();
    const data::Build& row = *entry.configData;

    const smallBuildMenu* menu = homeMapLayer::getSmallBuildMenu();
    // While a menu is open, its place alone keeps the name; otherwise the buildings inside the
    // city have one. With a menu at 1005, a redraw of 1006 therefore hides the name of 1006.
    const bool named = menu ? menu->place() == place : row.build_type == m_BuildType::cityIn;
    show(place, "_Image_15", named);
    show(place, "_Text_6", named);
    plate<Label>(place, "_Text_6").setText(g_tr(row.build_name));

    // This relies on the numeric order of m_BuildOriginType: a kind numbered from market upwards
    // shows no level.
    const bool grows = row.origin_build_id < m_BuildOriginType::market;  // the others have only one level
    show(place, "_Image_dengj", grows);
    show(place, "_Text_1", grows);
    plate<Image>(place, "_Image_dengj").setPath(resManager::getResPath(row.build_lv_show));
    plate<Label>(place, "_Text_1").setText(std::to_string(row.build_level));

    // An id of 0 means that nobody is stationed. An id without a General row also hides the
    // portrait.
    const int stationed = entry.serverData->general_id_1;
    const data::General* general = stationed ? GeneralMode::getGeneralByOriginalId(stationed) : nullptr;
    show(place, "_Image_4", general);
    if (general) plate<Image>(place, "_Image_4").setPath(resManager::getResPath(general->general_icon_min));
}

// The ship that lies at the landing stage while activities are open.
void drawShip(int place) {
    Node* holder = homeMap::plate(place, "_Effect");
    const auto ship = gameTools::LoadVelaAni("Effect_Ship");
    ship->setPosition(holder->width() + 58, holder->height() - 61);
    holder->add(ship);
    ship->play("Animation2");
}

std::string barName(int place) { return std::to_string(place) + "progress"; }

// Needs an entry with all three pointers set, which updateBuildingWithMsgDataAndPlace() checks.
// The holders have to be emptied before the ship is added, or the ship would vanish at once.
void drawBuilt(const PlaceEntry& entry, Node& widget) {
    const int place = entry.place(), kind = entry.configData->origin_build_id;
    homeMap::state().entries[place] = entry;
    show(place, "_can_build", false);
    // The open menu may belong to another place, whose status differs for good reason.
    // closeMenuOf() compares the place, so such a menu stays open.
    if (const smallBuildMenu* menu = homeMapLayer::getSmallBuildMenu())
        if (menu->menuStatus() != smallBuildMenu::operateMenuStatus(*entry.serverData)) closeMenuOf(place);
    drawPictures(*entry.configData, widget);
    // The level of the main building decides the background. The call comes half a second later,
    // when the city may be gone, so backgroundCheckChange() tests the root itself.
    if (kind == m_BuildOriginType::mainCity) g_autoCallback->addVelaList(homeMapLayer::backgroundCheckChange, 0.5);
    emptyHolders(place, widget);
    drawPlates(entry);
    if (kind == m_BuildOriginType::activity) drawShip(place);
    // The bar stays for a moment after a job was sped up to its end, so it has to show the new time.
    if (Node* bar = homeMap::state().bars ? homeMap::state().bars->child(barName(place)) : nullptr)
        static_cast<homeProgress*>(bar)->update(entry);
    homeMapHelper::updateShowForLocalData(entry);
}

// Fades a new background picture in over the old one.
void fadeOver(const char* name, int tag, int sprite) {
    // The new picture is a child of the old one, so the reference in the callback stays valid as
    // long as the fade runs.
    Image& old = homeMap::state().land->get<Image>(name);
    // A second change within 1.5 seconds finds the unfinished fade by its tag and replaces it, so
    // two never overlap.
    if (Node* other = old.child(tag)) other->remove();
    const std::string path = resManager::getResPath(sprite);
    auto* fresh = old.make<Image>(path);
    fresh->setTag(tag);
    fresh->setFit(Image::Fit::stretch);
    fresh->setSize(old.size());
    fresh->setOpacity(0);
    // The order matters: the old image takes the new picture while the opaque copy covers it, and
    // then the copy goes. The other way round, the old picture would flash up.
    fresh->run(stage::sequence(
        {stage::fadeTo(1.5, 255), stage::call([&old, path] { old.setPath(path); }), stage::removeSelf()}));
}

}  // namespace

// Sorts a record into one of two ways. No record, an id of 0, a missing table row or an activity
// building without an open activity leads to drawEmpty(); the rest goes to drawBuilt().
void homeMapLayer::updateBuildingWithMsgDataAndPlace(PlayerBuildMode::Build record, int place) {
    Node* widget = homeMap::widget(place);
    if (!widget) return;
    widget->setVisible(true);
    PlaceEntry entry{std::move(record)};
    if (entry.serverData && entry.serverData->id) {
        entry.configData = g_data->build.find(entry.serverData->build_id);
        entry.buildingData = g_data->build_position.find(place);
        if (!entry.configData) host::warnOnce("no Build " + std::to_string(entry.serverData->build_id));
    }
    const bool nothingOpen = entry.configData && entry.configData->origin_build_id == m_BuildOriginType::activity &&
                             !ActivityMainLayer::isAnyOpen(ActivityMainLayer::Operation);
    if (!entry.configData || !entry.buildingData || nothingOpen) return drawEmpty(place, *widget);
    // An error in one building must not stop the others.
    host::guarded("a building", [&] { drawBuilt(entry, *widget); });
}

// Goes through the table of places and not through the entries, so that it also finds buildings
// that are new.
void homeMapLayer::updateWithAutoMsg() {
    if (!homeMap::state().root) return;
    for (const data::Build_position& row : g_data->build_position) {
        const PlaceEntry* entry = getEntry(row.id);
        const PlayerBuildMode::Build shown = entry ? entry->serverData : nullptr;
        const PlayerBuildMode::Build now = g_PlayerBuildMode->FindBuild_Place(row.id);
        // Two nulls are equal, and so are two separate records with the same content. If just one
        // is null, a building was added or removed, and the place is redrawn.
        if (shown == now || (shown && now && *shown == *now)) continue;
        // A change from level 4 to 5 asks for the buffs again; a building that appears or
        // disappears doesn't.
        if (shown && now && shown->build_level != now->build_level) g_BuffMode->RequestGeneralBuffAsync(row.id);
        updateBuildingWithMsgDataAndPlace(now, row.id);
    }
}

// Can be called at any time and as often as you like, since it returns early while the wanted
// pictures are already in place.
void homeMapLayer::backgroundCheckChange() {
    homeMap::State& map = homeMap::state();
    if (!map.root) return;
    const auto [left, right] = data::groundImages(g_PlayerBuildMode->getMainCityBuilding_lv());
    const std::array<int, 2> wanted{left, right};
    // A left sprite of 0 means that there is no picture for this level, so the present one stays.
    if (!left || wanted == map.background) return;
    const bool first = map.background == std::array<int, 2>{};
    // Noted before the fade has ended, so that another call meanwhile doesn't start it again.
    map.background = wanted;
    // On the first call the background still holds {0, 0}. The pictures are then set directly,
    // without the fade, the camera move and the fireworks that mark a later change.
    if (first) {
        map.land->get<Image>("Image_1").setPath(resManager::getResPath(left));
        map.land->get<Image>("Image_2").setPath(resManager::getResPath(right));
        return;
    }
    fadeOver("Image_1", homeMap::fade1Tag, left);
    fadeOver("Image_2", homeMap::fade2Tag, right);
    moveToCenterWithPositionForGuide({1100, 900});
    fireworks::show();
}

// Keeps one bar per place, found by a name such as "1005progress". The cast is valid because bars
// get such names here, where they are made as homeProgress.
void homeMapLayer::addOrEnableProgress(const Node& anchor, const PlaceEntry& entry) {
    Node* bars = homeMap::state().bars;
    if (!bars) return;
    const std::string name = barName(entry.place());
    if (Node* bar = bars->child(name)) {
        bar->setVisible(true);
        return static_cast<homeProgress*>(bar)->update(entry);
    }
    bars->make<homeProgress>(anchor, entry)->setName(name);
}

void homeMapLayer::removeProgress(int place) {
    Node* bars = homeMap::state().bars;
    if (Node* bar = bars ? bars->child(barName(place)) : nullptr) bar->remove();
}

// ---- plates under the frame

void homeMap::fadeCoveredPlates(Node& root) {
    // A step is 255 / 30 / 0.2 = 42.5, cut to 42 and raised by 1 to 43. Six beats change the
    // opacity by 258, so a full fade fits into 0.2 seconds.
    constexpr double beat = 1 / 30.0, fade = 0.2;
    constexpr int step = static_cast<int>(255 * beat / fade) + 1;
    std::map<int, std::vector<Node*>> all;
    // The plates are collected once, so the widgets must be known before this call, and the plates
    // must live as long as the timer of the root.
    for (const auto& [place, widget] : state().widgets)
        for (const char* ending : {"_Image_15", "_Text_6", "_Image_dengj", "_Text_1", "_Image_4", "_can_build"})
            if (Node* plate = homeMap::plate(place, ending)) all[place].push_back(plate);

    root.every(beat, [all = std::move(all)] {
        const std::vector<stage::Rect> frame = screenRoom::seenOf(*g_sceneManager->root(SceneManager::surface));
        // Hidden parts don't count. The fade changes the opacity and leaves the visible flag
        // alone, which belongs to show().
        const auto isCovered = [&frame](const Node* part) {
            if (!part || !part->visible()) return false;
            const stage::Rect box = part->worldBox();
            return std::ranges::any_of(frame, [&box](const stage::Rect& control) { return control.meets(box); });
        };
        const smallBuildMenu* menu = homeMapLayer::getSmallBuildMenu();
        for (const auto& [place, plates] : all) {
            // Looked up anew on each beat, because bars are made and removed while the timer runs.
            Node* bar = state().bars->child(barName(place));
            const bool chosen = menu && menu->place() == place;  // its ring needs its name
            // One covered part is enough to fade the whole group with its bar, so a building never
            // keeps half of its plates.
            const bool fades = !chosen && (isCovered(bar) || std::ranges::any_of(plates, isCovered));
            const int change = fades ? -step : step;
            for (Node* plate : plates) plate->setOpacity(plate->opacity() + change);
            if (bar) bar->setOpacity(bar->opacity() + change);
        }
    });
}
