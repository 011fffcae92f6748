/*
 * Builds the ring of buttons around a building and passes a tap on to smallMenuClick. The
 * building's status chooses the menu ids, the constructor spreads them over fixed slots of the
 * layout, and create then shifts the finished ring and marks a button. Taps count only after the
 * opening animation has set open_. A tap closes the ring before its action runs, so the action
 * works on copies.
 */
#include "game/city/smallBuildMenu.h"

#include <algorithm>
#include <cstdio>
#include <iterator>
#include <span>

#include "core/Consts.h"
#include "core/clock.h"
#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "doors/guide.h"
#include "game/city/homeMapLayer.h"
#include "game/city/homeMapState.h"
#include "game/city/smallMenuClick.h"
#include "kit/gameTools.h"
#include "stage/widgets/tap.h"
#include "state/BagMode.h"
#include "state/GeneralMode.h"
#include "state/format.h"
#include "state/money.h"

namespace {

constexpr int ringSlots = 11, statusOfBonus = 101;
constexpr int firstGuideComponent = 6000000;
constexpr const char* tipName = "tip";

// The slots that a ring of one to six buttons uses.
constexpr int slotsOf[][6] = {{6}, {5, 7}, {4, 6, 8}, {3, 5, 7, 9}, {2, 4, 6, 8, 10}, {1, 3, 5, 7, 9, 11}};

namespace menu {
enum { garrison = 103, bonus = 120, bonusForGems = 121, harvestFirst = 122, harvestLast = 126, bonusTime = 127 };
bool isItemBonus(int id) { return id == bonus || (id >= 143 && id <= 146); }
bool isHarvest(int id) { return id >= harvestFirst && id <= harvestLast; }
}  // namespace menu

double now() { return g_clock->getCurServerTime(); }

}  // namespace

// The order matters: the constructor fills choices_, which the shift away from the edge and the
// marking both read.
std::shared_ptr<smallBuildMenu> smallBuildMenu::create(int place, int tipMenuId) {
    const PlaceEntry* entry = homeMapLayer::getEntry(place);
    const Node* building = homeMapLayer::getBuildButtonWithPlace(place);
    if (!entry || !building) return nullptr;
    // The view ends at the map's lower edge, where the frame would cover a ring below the building. A ring above a
    // higher building would reach the activities' icons.
    constexpr double lowest = 340;
    auto ring = std::make_shared<smallBuildMenu>(*entry, building->position().y < lowest);
    ring->setPosition(building->position());
    ring->keepClearOfLeftEdge();
    // The main building is so high that its ground and its name lie lower. There the buttons are lower, too.
    const double lower = homeMap::plate(place, "_Effect")->position().y - building->position().y;
    // Added to the present position, because keepClearOfLeftEdge may have moved the layout
    // sideways. That method sets a y of 0, so it has to run before this line.
    ring->layout_->setPosition(ring->layout_->position() + Vec2{0, lower});
    // A requested button goes before the garrison hint, which needs a building without a first
    // general and at least one idle general. An id that the ring lacks marks nothing.
    if (tipMenuId)
        ring->mark(tipMenuId);
    else if (!entry->serverData->general_id_1 && g_GeneralMode->getIdleResidenceGenCount() > 0)
        ring->mark(menu::garrison);
    return ring;
}

smallBuildMenu::smallBuildMenu(const PlaceEntry& entry, bool above)
    : entry_(entry), menuStatus_(operateMenuStatus(*entry.serverData)), layout_(stage::loadLayout("jianzhuxinxi")) {
    add(layout_);
    const std::vector<int> ids = menuIds();
    for (int slot = 1; slot <= ringSlots; ++slot) {
        char name[16];
        std::snprintf(name, sizeof name, "Panel_anniu%02d", slot);
        Node& cell = layout_->get(name);
        cell.setVisible(false);
        if (above) cell.setPosition(cell.position().x, -cell.position().y);
        // Without ids the index below would wrap around, so this test comes first. The cell is
        // hidden by then, and the ring simply stays empty.
        if (ids.empty()) continue;
        // Three ids use slots 4, 6 and 8, so slot 6 is found at index 1 and gets ids[1]. Slots are
        // visited in rising order, which gives choices_ the same order as ids.
        const std::span used(slotsOf[ids.size() - 1], ids.size());
        const auto here = std::ranges::find(used, slot);
        if (here != used.end()) put(ids[here - used.begin()], cell);
    }
    // The ground is mirrored like the cells, by turning its y and its vertical scale.
    if (above) {
        Node& base = layout_->get("Image_diban");
        base.setPosition(base.position().x, -base.position().y);
        base.setScale(1, -1);
    }
    // Comes after the cells are placed and mirrored, since unfold takes their positions as the
    // goals of the fall.
    unfold();
    onBackKey([] {
        // During a guide step the ring stays open, but the key still counts as handled.
        if (!g_guideManager->getLastShowStep()) homeMapLayer::closeSmallBuildMenu();
        return true;
    });
}

// The map can't be dragged beyond its left edge, where the builders' icons cover the screen. So near that edge the ring
// moves aside, and only its building stays where it is.
void smallBuildMenu::keepClearOfLeftEdge() {
    constexpr double edge = 150;                      // the least place of a button's middle on the map
    constexpr double nameBegin = -20, nameEnd = 160;  // beside the building, where a button would cover its name
    if (choices_.empty()) return;
    // With the building at 100 and the first button at -120 from it, first is -20. The edge of 150
    // lies within the name's span of 80 to 260, so the button goes to 260 and the layout moves by
    // 280. With the building at 200 the name begins at 180, and the button goes to 150 instead.
    const double building = position().x, first = building + choices_.front().cell->position().x;
    if (first >= edge) return;
    const bool onName = edge > building + nameBegin && edge < building + nameEnd;
    layout_->setPosition((onName ? building + nameEnd : edge) - first, 0);
}

int smallBuildMenu::operateMenuStatus(const PlayerBuild& record) {
    // An end time of 0 means no bonus, and a past one counts no longer. An upgrade outranks a
    // running bonus, so its own status is returned.
    const bool bonus = record.ex_addition_end_time != 0 && record.ex_addition_end_time > now();
    return bonus && record.status != m_BuildStatus::levelUpIng ? statusOfBonus : record.status;
}

std::vector<int> smallBuildMenu::menuIds() const {
    std::vector<int> ids;
    // Ids without a row in build_menu are dropped here, which is why put may dereference its
    // lookup unchecked.
    for (const int id : data::ringMenu(*entry_.configData, menuStatus_))
        if (g_data->build_menu.find(id)) ids.push_back(id);
    // The number of ids picks the row of slotsOf, so more than six would read past its end. The
    // surplus ids at the back are lost.
    if (ids.size() > std::size(slotsOf)) ids.resize(std::size(slotsOf));
    return ids;
}

void smallBuildMenu::put(int menuId, Node& cell) {
    const data::Build_menu& row = *g_data->build_menu.find(menuId);
    cell.setVisible(true);
    cell.get<Label>("Text_2").setText(g_tr(row.name));
    auto& button = cell.get<Image>("Image_1_0");
    button.setPath(resManager::getResPath(row.img));
    button.setName("menu_" + std::to_string(menuId));
    choices_.push_back({menuId, &cell, &button});
    caption(choices_.back());
    // The guide finds a button by this number: menu 102 becomes 6000102.
    g_guideManager->registComponent(firstGuideComponent + menuId, button);
    const std::size_t index = choices_.size() - 1;
    // The callback keeps an index, because a later push_back may move the elements of choices_ and
    // leave a reference dangling.
    stage::onTap(button, [this, index](Node&) { press(choices_[index]); });
    if (menu::isHarvest(menuId)) checkHarvest(index);
}

void smallBuildMenu::enable(Choice& choice, bool enabled) {
    // The shader only changes the look. This flag is what makes press ignore the button.
    choice.enabled = enabled;
    choice.button->setShader(enabled ? "" : stage::greyShader, true);
}

// Writes a text above a button, after an icon if one is given.
void smallBuildMenu::label(Node& button, const std::string& text, const std::string& icon, Color color) {
    // The label is made once and found again by name, so the bonus time can be rewritten each
    // second without stacking nodes.
    Node* number = button.child("number");
    if (!number) {
        number = button.add(stage::loadLayout("number"));
        number->setName("number");
        number->setPosition(button.width() / 2, button.height());
    }
    auto& label = number->get<Label>("Text_1");
    label.setText(text);
    label.setColor(color);
    auto& image = number->get<Image>("Image_1");
    image.setPath(icon);
    // Text and icon are centred together: an icon 40 wide pushes the text 20 to the right. With a
    // text 60 wide, the icon's position is then 30 + 20 + 3 left of the text's.
    const double shift = icon.empty() ? 0 : image.width() / 2;
    label.setPosition(label.parent()->width() / 2 + shift, label.position().y);
    image.setPosition(label.position().x - label.textSize().width / 2 - shift - 3, image.position().y);
}

void smallBuildMenu::caption(Choice& choice) {
    const int item = Consts::ResAddSpeedItemId(entry_.configData->origin_build_id);
    Node& button = *choice.button;
    if (choice.menuId == menu::bonusTime) {
        // The node is captured and not the Choice, since choices_ may still grow and move its
        // elements while the timer holds on to the button.
        const auto show = [this, &button] {
            const double left = entry_.serverData->ex_addition_end_time - now();
            label(button, gameTools::convertSecondToString(std::max(0.0, left)));
        };
        show();
        every(1, show);
    } else if (menu::isItemBonus(choice.menuId)) {
        const long long held = g_BagMode->findItemNumberById(item);
        label(button, g_tr("smallMenu_have", {{"count", gameTools::groupedCount(held)}}));
        if (held < 1) enable(choice, false);
    } else if (choice.menuId == menu::bonusForGems) {
        const long long price = smallMenuClick::gemPriceOfBonus(entry_.configData->origin_build_id);
        // Too few gems only turn the price red; the button stays enabled.
        const bool enough = price <= gameTools::getPlayerCurrencyCount(Consts::AllCurrencyType::Gem);
        label(button, gameTools::groupedCount(price), gameTools::getCurrencyIcon(Consts::AllCurrencyType::Gem),
              enough ? Color{255, 252, 0} : Color{255, 0, 0});
    }
}

// Keeps the button grey until there is something to harvest.
void smallBuildMenu::checkHarvest(std::size_t index) {
    // The record is looked up anew each time, so a harvest since the last check counts. If it is
    // gone, the checks end.
    const auto record = g_PlayerBuildMode->FindBuild_Place(place());
    if (!record) return;
    // The yield is per hour: at 120 an hour, 30 seconds give exactly 1, which is not yet enough.
    const bool ready = (now() - record->resource_start_time) * record->resource_in / 3600 > 1;
    enable(choices_[index], ready);
    if (!ready) later(10, [this, index] { checkHarvest(index); });
}

// The buttons drop into their places, the last one first.
void smallBuildMenu::unfold() {
    constexpr double step = 0.03, fall = 0.25;
    int turn = 0;
    for (auto choice = choices_.rbegin(); choice != choices_.rend(); ++choice, ++turn) {
        Node& cell = *choice->cell;
        const Vec2 home = cell.position();
        // Only the height changes, because create still reads the first cell's x after this to
        // keep the ring off the edge.
        cell.setPosition(home.x, home.y + 100);
        cell.setScale(0.1);
        cell.setOpacity(0);
        cell.run(stage::sequence(
            {stage::delay(turn * step),
             stage::together({stage::moveTo(fall, home), stage::scaleTo(fall, 1), stage::fadeIn(fall)})}));
    }
    Node& base = layout_->get("Image_diban");
    base.setOpacity(0);
    // By now turn equals the number of buttons. With three, the ground starts after 0.09 seconds
    // and taps count from 0.34 on.
    base.run(stage::sequence({stage::delay(turn * step), stage::fadeIn(fall), stage::call([this] { open_ = true; })}));
}

void smallBuildMenu::press(const Choice& choice) {
    if (!open_ || !choice.enabled || choice.menuId == menu::bonusTime) return;
    PlaceEntry entry = entry_;
    // Allies may have shortened its work since the ring opened.
    if (auto building = g_PlayerBuildMode->FindBuild_Place(place())) entry.serverData = std::move(building);
    // The id is copied before the ring closes, because choice belongs to the ring and may go with
    // it.
    const int menuId = choice.menuId;
    homeMapLayer::closeSmallBuildMenu();
    smallMenuClick::onClick(menuId, entry);
}

void homeMapLayer::setTipMenuID(int tipMenuId) {
    if (smallBuildMenu* ring = getSmallBuildMenu())
        ring->mark(tipMenuId);
    else
        homeMap::state().errand.menu = tipMenuId;  // the ring opens later, when the bubble there has been tapped
}

void smallBuildMenu::mark(int menuId) {
    for (const Choice& choice : choices_) {
        // The old mark is removed before the ids are compared, so marking the same button twice
        // doesn't stack two effects.
        if (Node* old = choice.button->child(tipName)) old->remove();
        if (choice.menuId != menuId) continue;
        const auto ring = gameTools::LoadVelaAni("Effect_XinShouYuanKuangXunHuan");
        ring->setName(tipName);
        ring->setPosition(choice.button->width() / 2, choice.button->height() / 2);
        choice.button->add(ring);
        ring->play("Animation1");
    }
}

void smallBuildMenu::onEnter() {
    homeMapLayer::openBlurForSmallMenu();
    // The constructor has registered the buttons by now, so a guide step can point to one of them.
    g_guideManager->execute();
}
void smallBuildMenu::onExit() { homeMapLayer::closeBlurForSmallMenu(); }
