/*
 * Decides which bubbles, effects and job bar a building carries, and brings its nodes into line
 * with that. A refresh packs the entry, the server time and the holder nodes into one value, then
 * walks two tables whose rows pair a mark with the kinds of building it suits and a test. Marks
 * are found again by their tag in the holders, so no separate list is kept and a repeated refresh
 * leaves fitting marks in place. The lookups at the end read the same holders, which lets a tap
 * find the bubble it should fire.
 */
#include "game/city/homeMapHelper.h"

#include <cstdint>
#include <optional>
#include <ranges>

#include "core/Consts.h"
#include "core/clock.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "game/city/homeMapLayer.h"
#include "game/city/homeMapState.h"
#include "host/random.h"
#include "kit/gameTools.h"
#include "state/AllianceMode.h"
#include "state/ArmyMode.h"
#include "state/BuffMode.h"
#include "state/CorData.h"
#include "state/ExpeditionData.h"
#include "state/GeneralMode.h"
#include "state/GodGeneralMode.h"
#include "state/MillData.h"
#include "state/PlayerHelpMode.h"
#include "state/PlayerMode.h"
#include "state/PlayerPubMode.h"
#include "state/SoldierMode.h"

using stage::Node;
using namespace m_BuildOriginType;

namespace {

// A set of building kinds, a bit for each.
using Kinds = std::uint64_t;
// Shifts one bit to the position of each kind and joins them, so every kind has to be below 64.
// Membership is then a single "and", as in row.kinds & kind.
constexpr Kinds of(auto... kinds) { return ((Kinds{1} << kinds) | ...); }
// Also serves as a mark: the refresh recognises the bubbles of the upgrade by this exact value,
// and skips them while the status is unknown.
constexpr Kinds every = ~Kinds{0};
constexpr Kinds fields = of(gold, wood, food, stone, iron);
constexpr Kinds camps = of(workshop, infantry, archers, cavalry, car);

// A building and the time of the refresh.
struct Building {
    PlaceEntry entry;
    long long now;
    // Plain pointers, good for the one refresh that this value is made for.
    Node *above, *below, *bubbles;  // the holders of its effects and bubbles

    const PlayerBuild* operator->() const { return entry.serverData.get(); }
    int kind() const { return entry.configData->origin_build_id; }
    bool idle() const { return entry.serverData->status == m_BuildStatus::default_; }
    bool rises() const { return entry.serverData->status == m_BuildStatus::levelUpIng; }
    bool works() const { return entry.serverData->status == m_BuildStatus::working; }
    bool statusIsKnown() const { return idle() || rises() || works(); }
    // Asks for the node, not for its visibility, so a hidden bubble counts as well.
    bool has(AirType bubble) const { return bubbles->child(static_cast<int>(bubble)); }
    // Whether a bubble of the upgrade is there, which would cover other bubbles.
    bool taken() const { return has(AirType::levelUp_free) || has(AirType::levelUp_help); }
};
using Test = bool (*)(const Building&);

// ---- conditions

bool canHarvest(const Building& b) {
    const auto player = g_PlayerMode->GetData();
    const int level = player ? player->level : 0;
    // The shortest wait in seconds: 180 up to level 6, 300 from 7 to 14, then 600. A missing
    // player counts as level 0.
    const int wait = level <= 6 ? 180 : level <= 14 ? 300 : 600;
    const double gathered = static_cast<double>(b.now - b->resource_start_time);
    // The yield is per hour and has to exceed one unit. At 10 an hour that takes more than 360 s,
    // even where the wait is only 180 s. Dividing as floating point keeps the fraction.
    return b.idle() && gathered > wait && gathered * b->resource_in / 3600 > 1;
}

bool workDone(const Building& b) { return g_PlayerBuildMode->FindBuildIsWorkFinish_ID(b->id); }
bool outputRaised(const Building& b) { return b->ex_addition_end_time > b.now; }

// Needs both the request that fits this kind of job and an alliance that could answer it.
bool mayAskForHelp(const Building& b, m_BuildNeedHelpType need) {
    return b->need_help == need && g_AllianceMode->getSelfHaveAlliance();
}

bool burns(const Building& b) {
    const auto player = g_PlayerMode->GetData();
    return player && b.now < player->fire_end_time;
}

bool woundedWait(const Building& b) {
    // A running treatment counts at once and an upgrade rules the effect out. Otherwise it depends
    // on whether any wounded are there.
    if (b.works() || b.rises()) return b.works();
    const auto wounded = g_PlayerSoldierInjuredMode->GetData();
    return wounded && !wounded->empty();
}

// Used by the bubble and the effect of the bar, so both come and go together. The bubble for the
// star reward gives way to it.
bool canRecruit(const Building& b) { return b.idle() && g_PlayerPubMode->isHaveGeneralToRecuite(); }

// ---- the bubbles. Those of the upgrade come first, since later rows ask whether they are there.

constexpr struct {
    // The type is also the tag of the bubble's node. Rows that share a type must therefore have no
    // kind in common, as with the three for the harvest; otherwise the later row would undo what
    // the earlier one has shown.
    AirType type;
    Kinds kinds;
    Test wanted;
} bubbles[] = {
    {AirType::levelUp_free, every,
     [](const Building& b) { return b.rises() && g_PlayerBuildMode->CheckFreeBuildEnd_ID(b->id); }},
    {AirType::levelUp_help, every,
     [](const Building& b) {
         // The row above has already run in this refresh, so a finished free upgrade takes the
         // place of the call for help at once.
         return b.rises() && !b.has(AirType::levelUp_free) && mayAskForHelp(b, m_BuildNeedHelpType::levelUp);
     }},
    {AirType::harvest, fields, canHarvest},
    {AirType::harvest, camps | of(hospital), workDone},
    {AirType::harvest, of(grindery), [](const Building&) { return g_millData->isHaveCollectionRes(); }},
    {AirType::hospital, of(hospital),
     [](const Building& b) { return !b.rises() && mayAskForHelp(b, m_BuildNeedHelpType::treatment); }},
    {AirType::institute, of(institute),
     [](const Building& b) { return !b.rises() && mayAskForHelp(b, m_BuildNeedHelpType::research); }},
    {AirType::fire, of(rampart), [](const Building& b) { return burns(b) && !b.taken(); }},
    {AirType::repair, of(rampart), [](const Building& b) { return !burns(b) && !b.taken() && g_wallData->showPop(); }},
    {AirType::wanqiangdouzhi, of(rampart), [](const Building&) { return g_BuffMode->IsBuffWorkingByBuffId(474); }},
    {AirType::helpAll, of(thePlace), [](const Building& b) { return !b.rises() && g_PlayerHelpMode->canHelp(); }},
    {AirType::bar, of(bar), canRecruit},
    {AirType::pubNew, of(bar),
     [](const Building& b) { return b.idle() && !canRecruit(b) && g_PlayerPubMode->isHaveStarReward(); }},
    {AirType::mainCity, of(mainCity),
     [](const Building& b) { return !b.taken() && g_GeneralMode->canEquipForGeneral().has_value(); }},
    {AirType::spectacular, of(spectacular),
     [](const Building& b) { return !b.taken() && (g_ArmyUnitMode->ShowPop() || g_ArmyMode->ShowPop()); }},
    {AirType::canUse_god, of(god), [](const Building&) { return GodGeneralMode::isShowBubble(); }},
    {AirType::free_stars, of(stars), [](const Building&) { return g_corData->ShowPop(); }},
    {AirType::wudou, of(tournament),
     [](const Building&) {
         return g_expeditionData->IsHaveDailyRankReward() || g_expeditionData->IsHaveDailyTimesReward();
     }},
};

void showBubble(const Building& b, AirType type, bool wanted) {
    Node* shown = b.bubbles->child(static_cast<int>(type));
    // An unwanted bubble is removed rather than hidden, because has() would still find a hidden
    // one and keep other bubbles away.
    if (!wanted) {
        if (shown) shown->remove();
    } else if (shown)
        shown->setVisible(true);
    else if (auto bubble = homeAir::create(type, b.kind())) {
        // The higher order also puts the harvest first in getAirs, so a tap reaches it before the
        // call for help.
        const int above = type == AirType::harvest;  // lies above the bubble that asks for help
        b.bubbles->add(std::move(bubble), above);
    }
}

// ---- the effects

enum EffectTag { rising = 10019901, raisedAbove, raisedBelow, done, healing, resting, recruiting, milling };

struct Effect {
    // Finds the effect again in its holder. The three rows for rising share one tag, which works
    // because no kind is in two of them.
    EffectTag tag;
    Kinds kinds;
    const char *animation, *clip;
    Test wanted;
};
constexpr Test rises = [](const Building& b) { return b.rises(); };
constexpr Effect effects[] = {
    {rising, of(rampart), "anime_build2", "jianzhushengji", rises},
    {rising, of(mainCity), "anime_build", "jianzhushengji", rises},
    {rising, ~of(rampart, mainCity), "anime_build", "jianzhushengji2", rises},
    {raisedAbove, fields, "ZiYuanJianZhuJiaSuQiPaoNewParticle", "Animation1", outputRaised},
    {raisedBelow, fields, "ZiYuanJianZhuJiaSuDi", "Animation1", outputRaised},
    {done, camps, "JianZhuHuiShou", "Animation1", workDone},
    {healing, of(hospital), "YiGuanXunHuanParticle", "Animation1", woundedWait},
    {resting, camps | of(institute), "Effect_JianZhuKongXian", "Animation1",
     [](const Building& b) { return b.idle(); }},
    {recruiting, of(bar), "Effect_JiuGuangJianZhuZhaoHuanXunHuan", "Animation1", canRecruit},
    {milling, of(grindery), "QiZhenGeJianZaoZhong", "Animation1",
     [](const Building&) { return g_millData->getWorkingInfo().has_value(); }},
};
// As long as an action runs under this tag, the effect is still hidden and waiting for its start.
constexpr int waitTag = 1;

// Starts after a random pause, so that idle buildings don't move in step.
void playLater(stage::Armature& effect, const char* clip) {
    // The pause lasts from 0 to 0.999 s. The action runs on the effect itself, so the reference it
    // captures doesn't outlive the effect.
    effect.setVisible(false);
    const auto begin = [&effect, clip] {
        effect.setVisible(true);
        effect.play(clip);
    };
    effect.run(stage::sequence({stage::delay(host::random(0, 999) / 1000.0), stage::call(begin)}), waitTag);
}

// Puts the product into the middle of the turning mill.
void showProduct(stage::Armature& mill) {
    constexpr const char* place = "Layer2";
    const auto working = g_millData->getWorkingInfo();
    const data::Item* item = working ? g_data->item.find(working->item_id) : nullptr;
    // The name of the mill holds the id of the item shown. A refresh with the same item stops here
    // and doesn't build the picture again.
    if (!item || !mill.hasPart(place) || mill.name() == std::to_string(item->id)) return;
    mill.setName(std::to_string(item->id));
    auto holder = std::make_shared<Node>();
    holder->make<stage::Image>(resManager::getResPath(item->res_icon))->setAnchor(0.5, 0.5);
    mill.dress(place, std::move(holder));
}

stage::Armature& makeEffect(const Building& b, const Effect& row, Node& holder) {
    auto& effect = *holder.add(gameTools::LoadVelaAni(row.animation));
    effect.setTag(row.tag);
    effect.setScale(b.entry.configData->build_zoom);
    const data::Ints& place = b.entry.buildingData->lvup_build_effect;
    // The table may move the effect of an upgrade, but only with exactly two numbers, x and y.
    // With any other count the position is left alone.
    if (row.tag == rising && place.size() == 2) effect.setPosition(place[0], place[1]);
    if (row.tag == resting)
        playLater(effect, row.clip);
    else
        effect.play(row.clip);
    return effect;
}

void showEffect(const Building& b, const Effect& row, bool wanted) {
    Node& holder = row.tag == raisedBelow ? *b.below : *b.above;
    // The cast isn't checked, so nothing but these effects may use their tags in the two holders.
    // The bar is put into the upper one as well.
    auto* effect = static_cast<stage::Armature*>(holder.child(row.tag));
    if (!wanted) {
        if (effect) effect->remove();
        return;
    }
    if (!effect)
        effect = &makeEffect(b, row, holder);
    else if (effect->isRunningTagged(waitTag)) {
        // A refresh during the pause ends it and starts the clip now. The waiting action has to be
        // stopped first, or it would start the clip a second time.
        effect->stopTagged(waitTag);
        effect->play(row.clip);
        effect->setVisible(true);
    }
    // Done at each refresh, since the mill may go on to another product while its effect stays.
    if (row.tag == milling) showProduct(*effect);
}

// ---- the bar

// Whether the building needs a bar. Empty leaves the bar as it is, because the status or the end of a job is unknown.
std::optional<bool> barWanted(const Building& b) {
    // The mill keeps its jobs in its own data, so the status of the building isn't asked.
    if (b.kind() == grindery) return g_millData->getWorkingInfo().has_value();
    if (!b.statusIsKnown()) return {};
    // From here the status is known. Outside of work, a bar is needed exactly while the building
    // rises.
    if (!b.works()) return b.rises();
    if (!(of(b.kind()) & (camps | of(hospital, institute)))) return false;
    // An end in the future proves a running job. Once it has passed, the bar goes only if the work
    // is confirmed as finished, and never on that ground for the institute. In between the answer
    // is empty and the bar stays as it is.
    if (b->work_finish_time > b.now) return true;
    if (b.kind() != institute && workDone(b)) return false;
    return {};
}

}  // namespace

void homeMapHelper::updateShowForLocalData(const PlaceEntry& entry) {
    const int place = entry.place();
    const Node* widget = homeMap::widget(place);
    // A place without a widget has nothing to carry the marks.
    if (!widget) return;
    const Building building{entry, g_clock->getCurServerTime(), homeMap::plate(place, "_Effect"),
                            widget->child("Effect_1"), homeMap::plate(place, "_top_efc")};
    const Kinds kind = of(building.kind());
    const bool known = building.statusIsKnown();  // an unknown status leaves the marks of the status as they are
    // With an unknown status the rows for all kinds are skipped, while the others still run and
    // judge by their own tests.
    for (const auto& row : bubbles)
        if (row.kinds & kind && (known || row.kinds != every)) showBubble(building, row.type, row.wanted(building));
    for (const auto& row : effects)
        if (row.kinds & kind && (known || (row.tag != rising && row.tag != resting)))
            showEffect(building, row, row.wanted(building));
    // Empty must not be taken for false here, since that would remove the bar of a job whose end
    // is merely unconfirmed.
    if (const auto bar = barWanted(building))
        *bar ? homeMapLayer::addOrEnableProgress(*building.above, building.entry) : homeMapLayer::removeProgress(place);
}

// The pointers hold until the next refresh of the place, which may remove bubbles. Without a
// holder the list is empty.
std::vector<Bubble*> homeMapHelper::getAirs(int place) {
    std::vector<Bubble*> airs;
    if (const Node* holder = homeMap::plate(place, "_top_efc"))
        for (const auto& child : holder->children() | std::views::reverse)
            if (auto* bubble = dynamic_cast<Bubble*>(child.get())) airs.push_back(bubble);
    return airs;
}

Bubble* homeMapHelper::getAir(int place, AirType type) {
    const Node* holder = homeMap::plate(place, "_top_efc");
    return holder ? dynamic_cast<Bubble*>(holder->child(static_cast<int>(type))) : nullptr;
}

Bubble* homeMapHelper::getBuildingFullAir(int place) {
    // The order of getAirs decides when several bubbles qualify: the topmost one wins.
    for (Bubble* bubble : getAirs(place))
        if (bubble->clickMode() == AirClickMode::buildingFull && bubble->isCanClick()) return bubble;
    return nullptr;
}
