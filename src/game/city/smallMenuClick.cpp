/*
 * Carries out what a tap on a menu button or on a building without a menu asks for. onClick looks
 * the id up in one table and calls its action, which opens a window, asks for confirmation or
 * posts a request. Replies to upgrades and bonuses go to homeBuilding, which takes over the
 * changed record. Buildings without a menu have their own functions, some of which first check a
 * required level. Callbacks that run later hold copies of the place or entry, not references.
 */
#include "game/city/smallMenuClick.h"

#include <algorithm>

#include "core/Consts.h"
#include "core/clock.h"
#include "core/localization.h"
#include "core/musicManager.h"
#include "core/sceneManager.h"
#include "core/vhHttpEx.h"
#include "data/tables.h"
#include "doors/activity.h"
#include "doors/army.h"
#include "doors/barracks.h"
#include "doors/buildings.h"
#include "doors/defence.h"
#include "doors/generals.h"
#include "doors/gods.h"
#include "doors/guide.h"
#include "doors/items.h"
#include "doors/observatory.h"
#include "doors/research.h"
#include "doors/shop.h"
#include "doors/smithy.h"
#include "doors/study.h"
#include "doors/warhall.h"
#include "doors/workshop.h"
#include "game/city/buildingActions.h"
#include "host/log.h"
#include "kit/airBox.h"
#include "kit/msgBox.h"
#include "state/AllianceMode.h"
#include "state/PlayerBuildMode.h"
#include "state/guideData.h"

namespace {

using Entry = const PlaceEntry&;

// ---- upgrades

// Marks the newest soldiers or traps. The level under construction counts, since the camp trains nobody before it is
// finished.
void unlocked(const data::Value& record) {
    const int level = static_cast<int>(record["build_id"].integer());
    const bool underWay = record["status"].integer() == m_BuildStatus::levelUpIng;
    // The value in level is the id of a Build row. If row 7 is being upgraded and row 8 follows
    // it, 8 is saved; without an upgrade or a following row, 7 itself is.
    const data::Build* next = underWay ? PlayerBuildMode::FindBuildConfig_lv_Next_ConfigID(level) : nullptr;
    MilitaryCampData::saveUnlockSolider(next ? next->id : level);
}

void startUpgrade(int place) {
    g_vhHttp->post(
        "build/lvUp", g_guideManager->withSteps({{"position", place}}),
        [place](const Reply& reply) {
            // A failed request ends here, with nothing taken over and no window opened.
            if (!reply) return;
            homeBuilding::take(reply.data);
            unlocked(reply.data);
            GeneralPropsLayer::open(place, GeneralPropsLayer::Build);
            // Runs after the window has been opened, so the guide's next step can refer to it.
            g_guideManager->execute();
        },
        Busy::yes);
}

void upgradeForGems(int place) {
    g_vhHttp->post(
        "build/lvUp", {{"position", place}, {"useGem", 1}},
        [](const Reply& reply) {
            if (!reply) return;
            // The same rule as in startUpgrade applies: the reply's own status decides whether
            // this level or the next one is saved.
            unlocked(reply.data);
            homeBuilding::takeFinished(reply.data);
        },
        Busy::yes);
}

void levelUp(Entry entry) {
    // The place is copied for the callbacks, because entry is only a reference and the window may
    // call them after it has gone.
    const int place = entry.place();
    buildingUpgrade::open(entry.configData->id,
                          {.onStart = [place] { startUpgrade(place); },
                           .onFastDone = [place] { upgradeForGems(place); },
                           .onMoveCancle = homeBuilding::leadTo,
                           .onCancle = {},
                           .onClose = {}},
                          entry.serverData);
}

// ---- resource fields

void startBonus(int place, int useGem) {
    g_vhHttp->post(
        "build/increaseProduce", {{"position", place}, {"useGem", useGem}},
        [](const Reply& reply) {
            if (reply) homeBuilding::take(reply.data);
        },
        Busy::yes);
}

// Asks before a bonus with more than 6 hours left is prolonged.
void askWhileBonusRuns(Entry entry, std::function<void()> then) {
    constexpr int hours = 6;
    const double end = static_cast<double>(entry.serverData->ex_addition_end_time);
    // An end of 0 means no bonus. With 5 hours left the action runs at once; with 6 or more it is
    // handed to the dialog and runs only on consent.
    if (end == 0 || end < g_clock->getCurServerTime() + hours * 3600) return then();
    g_msgBox->confirm(g_tr("smallMenu_tips_use", {{"time", hours}}), std::move(then));
}

void bonusWithItem(Entry entry) {
    askWhileBonusRuns(entry, [place = entry.place()] { startBonus(place, 0); });
}

void bonusForGems(Entry entry) {
    // The entry is captured by value, since the first dialog may be answered long after the caller
    // returned. While a long bonus runs, two dialogs follow each other: this question and then the
    // price.
    askWhileBonusRuns(entry, [entry] {
        const std::string text =
            g_tr("makeSureSpeedUpResource",
                 {{"build_name", g_tr(entry.configData->build_name)},
                  {"cnt", static_cast<int>(data::setting(data::Setting::resource_capacity_multi))}});
        g_msgBox->showConsume(
            smallMenuClick::gemPriceOfBonus(entry.configData->origin_build_id), text,
            [place = entry.place()](long long) { startBonus(place, 1); }, {}, g_tr("resourceSpeedUpNow"));
    });
}

// The harvest takes a list of places; a button's tap names just its own.
void harvest(Entry entry) { homeBuilding::harvest(entry.configData->origin_build_id, {entry.place()}); }

// ---- jobs

// Opens the training window, except while the building is being upgraded.
void newWork(Entry entry) {
    // This test precedes the sound, so a refused tap stays silent. For the same reason 106 and 107
    // have no sound in the table: the action plays it itself once it goes ahead.
    if (entry.serverData->status == m_BuildStatus::levelUpIng) return;
    g_musicManager->playEffect(g_SOUNDS_SURE_PATH());
    SoldierTraningLayer::createLayer(entry.serverData->build_id);
}

// The job is a template argument, because the table holds plain function pointers that receive
// nothing but the entry.
template <GeneralPropsLayer::Job job>
void speedUpByItem(Entry entry) {
    GeneralPropsLayer::open(entry.place(), job, {}, true);
}

// One function serves all the soldier buildings, since the record passed on tells which one it is.
// Traps differ only in the request's path.
void finishTraining(Entry entry) { SoldierTraningLayer::quickBuild(*entry.serverData, "soldier/accelerateRecruit"); }
void finishTraps(Entry entry) { SoldierTraningLayer::quickBuild(*entry.serverData, "trap/accelerateProduce"); }

void finishResearch(Entry entry) {
    const data::Science* science = g_data->science.find(entry.serverData->work_content.science_id);
    // The request needs the science's type, which only this row gives, so without it no dialog
    // opens.
    if (!science) return;
    g_msgBox->showSpeedUp(
        entry.serverData->work_finish_time, g_tr("speedUpSciLearningCD"), [type = science->science_type_id](long long) {
            g_vhHttp->post("Science/accelerate", {{"scienceTypeId", type}, {"type", 2}}, {}, Busy::yes);
        });
}

void finishHealing(Entry entry) {
    g_msgBox->showSpeedUp(entry.serverData->work_finish_time, g_tr("speedUpCureSoilderCD"), [](long long) {
        g_vhHttp->post("soldier/doCureInjuredSoldierWithGemOrItem", Json::object(), {}, Busy::yes);
    });
}

// ---- windows

void information(Entry entry) { buildingInformation::open(entry.configData->id, entry.serverData); }
// Wraps a function without arguments, so that it fits the table's signature.
template <void (*open)()>
void window(Entry) {
    open();
}
template <void (*open)()>
void allianceWindow(Entry) {
    // Without an alliance the window stays closed and a short message appears instead, empty if
    // the text has no entry.
    if (g_AllianceMode->getSelfHaveAlliance()) return open();
    g_airBox->show(g_tr_original("battleHallNoAlliance").value_or(""));
}

struct Choice {
    int id;
    // Whether onClick plays the confirming sound before the action.
    bool sounds;
    void (*act)(Entry);
};
using enum GeneralPropsLayer::Job;
// Ids are those of Build_menu, and several may share an action that tells buildings apart by the
// entry. There is no row for 127, the button that only shows the bonus time, because
// smallBuildMenu::press stops it earlier. A new menu id needs a row here, or its tap ends in a
// warning.
constexpr Choice choices[] = {
    {101, true, information},
    {102, true, levelUp},
    {103, true, [](Entry entry) { BuildingGrarrisonLayer::open(entry.configData->id, entry.serverData); }},
    {104, true, speedUpByItem<Build>},
    {105, true, [](Entry entry) { homeBuilding::offerToFinish(*entry.serverData); }},
    {106, false, newWork},
    {107, false, newWork},
    {108, true, [](Entry) { SmithyBaseLayer::open(SmithyBaseLayer::Advance); }},
    {109, true, [](Entry) { SmithyBaseLayer::open(SmithyBaseLayer::Recast); }},
    {110, true, [](Entry) { ScienceLayer::open(); }},
    {111, true, allianceWindow<TunView::open>},
    {112, true, allianceWindow<ArmyHelpView::open>},
    {113, true, [](const PlaceEntry&) { studyHall::open(); }},
    {114, true, window<PubLayer::open>},
    {115, true, [](Entry) { DrillView::open(); }},
    {116, true, [](Entry entry) { HospitalLayer::open(entry.configData->id, entry.serverData); }},
    {117, true, window<TowerView::open>},
    {118, true, [](Entry) { OfficeLayer::open(); }},
    {119, true, window<WallView::open>},
    {120, true, bonusWithItem},
    {121, true, bonusForGems},
    {122, true, harvest},
    {123, true, harvest},
    {124, true, harvest},
    {125, true, harvest},
    {126, true, harvest},
    {128, true, allianceWindow<BattleHallView::open>},
    {129, true, speedUpByItem<Soldier>},
    {130, false, finishTraining},
    {131, true, speedUpByItem<Soldier>},
    {132, true, finishTraining},
    {133, true, speedUpByItem<Soldier>},
    {134, true, finishTraining},
    {135, true, speedUpByItem<Soldier>},
    {136, false, finishTraining},
    {137, false, speedUpByItem<Trap>},
    {138, false, finishTraps},
    {139, true, speedUpByItem<Study>},
    {140, true, finishResearch},
    {141, true, speedUpByItem<Health>},
    {142, true, finishHealing},
    {143, true, bonusWithItem},
    {144, true, bonusWithItem},
    {145, true, bonusWithItem},
    {146, true, bonusWithItem},
};

// ---- buildings without a menu

// Whether the building may be entered yet. If not, a message names the building and level that it requires.
bool mayEnter(data::Setting opening, const char* condition) {
    if (homeBuilding::isOpen(opening)) return true;
    // The setting holds the id of a Build row, which supplies the name and level for the message.
    // If no such row exists, entry is refused without a message.
    if (const data::Build* row = g_data->build.find(static_cast<int>(data::setting(opening))))
        toast(condition, {{"build_name", g_tr(row->build_name)}, {"build_lv", row->build_level}});
    return false;
}

// The subject of the tutorial's current step.
struct Lesson {
    // Both are null outside a tutorial step. They point into the step's configuration, so use them
    // at once and don't store them.
    const data::Ints *generals = nullptr, *buildings = nullptr;
};
Lesson shownLesson() {
    const GuideStep* step = g_guideManager->getLastShowStep();
    if (!step) return {};
    const data::Guide_tigger& guide = step->getGuideInfo().getConfig();
    return {&guide.general_ids, &guide.build_ids};
}

}  // namespace

void smallMenuClick::onClick(int menuId, const PlaceEntry& entry) {
    const auto* choice = std::ranges::find(choices, menuId, &Choice::id);
    // An unknown id is only logged, before any sound is played.
    if (choice == std::end(choices)) return host::warn("not found func id : " + std::to_string(menuId));
    if (choice->sounds) g_musicManager->playEffect(g_SOUNDS_SURE_PATH());
    choice->act(entry);
}

long long smallMenuClick::gemPriceOfBonus(int kind) {
    const data::Item* item = g_data->item.find(Consts::ResAddSpeedItemId(kind));
    // A kind without a bonus item costs 0. The button's label and the dialog both ask here, so
    // they show the same price.
    return item ? data::boostGems(*item) : 0;
}

void smallMenuClick::onClick_Market(const PlaceEntry&) {
    const int level = static_cast<int>(data::setting(data::Setting::system_opentask_lv_market));
    // The required level itself suffices: if 5 is required, level 5 opens the market and level 4
    // gets the message.
    if (g_PlayerBuildMode->getMainCityBuilding_lv() >= level) return ShopMarketLayer::open();
    constexpr int officeName = 10001;
    toast("openMarketCondition", {{"build_name", g_tr(officeName)}, {"build_lv", level}});
}

void smallMenuClick::onClick_Grindery(const PlaceEntry&) { MillLayer::open(); }
void smallMenuClick::onClick_Tournament(const PlaceEntry&) { gameFeatures::gotoGameFeature(gameFeatures::TOURNAMENT); }

void smallMenuClick::onClick_God(const PlaceEntry&) {
    if (!mayEnter(homeBuilding::shrineOpening, "openShenKanCondition")) return;
    const data::Ints* generals = shownLesson().generals;
    // A step that names generals opens the window on the first of them; otherwise 0 is passed.
    GodGeneralEnhance::open(generals && !generals->empty() ? generals->front() : 0);
}

void smallMenuClick::onClick_Stars(const PlaceEntry&) {
    if (!mayEnter(homeBuilding::starsOpening, "openGuanXingTaiCondition")) return;
    // Outside the tutorial the window chooses its own tab. Within it, the step's buildings decide.
    if (!g_guideManager->getLastShowStep()) return CornucopiaView::open();
    CornucopiaView::Tab tab = CornucopiaView::meteors;
    if (const data::Ints* buildings = shownLesson().buildings)
        for (const int id : *buildings) {
            const data::Build* row = g_data->build.find(id);
            // Other buildings and unknown ids are passed over, and the first main building found
            // settles the tab. If the setting is 10, a main building of level 12 leads to the
            // sacrifice tab, while one of level 9 leaves the meteors.
            if (!row || row->origin_build_id != m_BuildOriginType::mainCity) continue;
            if (row->build_level >= data::setting(data::Setting::starup_open_lv)) tab = CornucopiaView::sacrifice;
            break;
        }
    CornucopiaView::open(tab);
}

// An empty entry will do for these two calls, because neither function reads it. Code that starts
// to use the entry there would break this way in.
void homeBuilding::enterObservatory() { smallMenuClick::onClick_Stars({}); }
void homeBuilding::enterShrine() { smallMenuClick::onClick_God({}); }

void smallMenuClick::onClick_Activity(const PlaceEntry&) {
    // Checked before the sound, so a tap with no activity open does nothing at all.
    if (!ActivityMainLayer::isAnyOpen(ActivityMainLayer::Operation)) return;
    g_musicManager->playEffect(g_SOUNDS_SURE_PATH());
    ActivityMainLayer::showType(ActivityMainLayer::Operation);
}
