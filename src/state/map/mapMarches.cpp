/*
 * Says for a type of march which text describes it and which traits it has. Two constant tables
 * hold the answers, one for the world map and one for both battle maps, and worldMarches and
 * battleMarches wrap them. A question about a march goes through find, a binary search by type, so
 * the order of the rows matters. The row's traits are then tested as bits, and its text key is
 * translated, unless the army gathers at a stronghold.
 */
#include "state/map/mapMarches.h"

#include <algorithm>

#include "core/localization.h"

namespace {

// Keys, not texts: g_tr looks the text up when getQueueDesText runs, so the tables can be
// constants. No row uses stronghold; getQueueDesText picks it itself.
constexpr char back[] = "queue_destext_back", runing[] = "queue_destext_runing", collect[] = "queue_destext_collect",
               stronghold[] = "queue_destext_stronghold", build[] = "queue_destext_build",
               defend[] = "queue_destext_defend", repair[] = "queue_destext_repair", help[] = "queue_destext_help",
               detect[] = "queue_destext_detect", fetchItem[] = "queue_destext_fetchItem",
               gather[] = "queue_destext_gather";

constexpr unsigned returning = isNeedBackNotice | isNeedBackRequestArmy;
constexpr unsigned attacking = isCouldPossiblyPlayAttack;
// No row takes both this and rallyGoing, since a rally either hasn't set off or is under way.
constexpr unsigned rallying = isGatherType | isGatherFirstStageType;
constexpr unsigned rallyGoing = isGatherType | isGatherGotoType;

using Q = QueueTypes;
// Both tables are sorted by type.
constexpr MarchKinds::Kind worldKinds[] = {
    {Q::TYPE_RETURN, back, returning},
    {Q::TYPE_COLLECT_GOTO, runing, isPlayCarriageType | attacking},
    {Q::TYPE_COLLECT_ING, collect, isCollecting},
    {Q::TYPE_COLLECT_RETURN, back, returning | isPlayCarriageType},
    {Q::TYPE_NPCBATTLE_GOTO, runing, attacking},
    {Q::TYPE_BOSSGATHER_GOTO, runing, rallyGoing | attacking},
    {Q::TYPE_NPCBATTLE_RETURN, back, returning},
    {Q::TYPE_CITYBATTLE_GOTO, runing, attacking},
    {Q::TYPE_CITYBATTLE_RETURN, back, returning},
    {Q::TYPE_CITYASSIST_GOTO, runing, 0},
    {Q::TYPE_CITYASSIST_ING, help, 0},
    {Q::TYPE_CITYASSIST_RETURN, back, returning},
    {Q::TYPE_GATHER_WAIT, gather, rallying | isGatherWaitType},
    {Q::TYPE_GATHERBATTLE_GOTO, runing, rallyGoing | attacking},
    {Q::TYPE_GATHER_GOTO, gather, rallying},
    {Q::TYPE_GATHER_STAY, gather, rallying | isGatherWaitType},
    {Q::TYPE_GATHERDBATTLE_GOTO, runing, rallyGoing | hasNoLine},
    {Q::TYPE_GATHER_RETURN, back, returning | isGatherType | isGatherReturnType | isGatherNormalReturnType},
    {Q::TYPE_GATHERD_MIDRETURN, runing, isGatherType | isGatherReturnType | isGatherMidReturnType},
    {Q::TYPE_DETECT_GOTO, detect, isDetectType},
    {Q::TYPE_DETECT_RETURN, back, returning | isDetectType},
    {Q::TYPE_FETCHITEM_GOTO, fetchItem, isFetchItemType},
    {Q::TYPE_FETCHITEM_RETURN, back, returning | isFetchItemType},
    {Q::TYPE_GUILDBASE_GOTO, runing, attacking},
    {Q::TYPE_GUILDBASE_BUILD, build, 0},
    {Q::TYPE_GUILDBASE_REPAIR, repair, 0},
    {Q::TYPE_GUILDBASE_RETURN, back, returning | isCouldPossiblyChangeMap},
    {Q::TYPE_GUILDBASE_DEFEND, defend, isCouldPossiblyChangeMap},
    {Q::TYPE_GUILDWAREHOUSE_GOTO, runing, isPlayCarriageType | attacking},
    {Q::TYPE_GUILDWAREHOUSE_RETURN, back, returning | isPlayCarriageType},
    {Q::TYPE_GUILDWAREHOUSE_BUILD, build, 0},
    {Q::TYPE_GUILDTOWER_GOTO, runing, isPlayCarriageType | attacking},
    {Q::TYPE_GUILDTOWER_RETURN, back, returning | isPlayCarriageType},
    {Q::TYPE_GUILDTOWER_BUILD, build, 0},
    {Q::TYPE_GUILDCOLLECT_GOTO, runing, isPlayCarriageType | attacking},
    {Q::TYPE_GUILDCOLLECT_RETURN, back, returning | isPlayCarriageType},
    {Q::TYPE_GUILDCOLLECT_BUILD, build, 0},
    {Q::TYPE_GUILDCOLLECT_ING, collect, isCollecting},
    {Q::TYPE_ATTACKBASE_GOTO, runing, attacking},
    {Q::TYPE_ATTACKBASEGATHER_GOTO, runing, rallyGoing | attacking},
    {Q::TYPE_ATTACKBASE_RETURN, back, returning},
    {Q::TYPE_KINGTOWN_GOTO, runing, attacking},
    {Q::TYPE_KINGTOWN_DEFENCE, defend, 0},
    {Q::TYPE_KINGTOWN_RETURN, back, returning},
    {Q::TYPE_KINGGATHERBATTLE_GOTO, runing, rallyGoing | attacking},
    {Q::TYPE_KINGGATHERBATTLE_DEFENCE, defend, rallying | isGatherShowBack},
    {Q::TYPE_KINGGATHERBATTLE_DEFENCEASIST, defend, rallying | isGatherShowBack},
    {Q::TYPE_KINGNPCATTACK_GOTO, runing, attacking | isKingCityOutNPC},
    {Q::TYPE_GUILDWAREHOUSE_FETCHGOTO, runing, isPlayCarriageType},
    {Q::TYPE_GUILDWAREHOUSE_FETCHRETURN, runing, returning | isPlayCarriageType},
    {Q::TYPE_HJNPCATTACK_GOTO, runing, attacking | isHJNPC},
};

using B = BattleQueueTypes;
// Unlike attacking, goes also has isNeedBackRequestArmy, so on battle maps the armies are asked
// for again when the way out ends, not just after the way home.
constexpr unsigned goes = isCouldPossiblyPlayAttack | isNeedBackRequestArmy, holds = isCouldPossiblyChangeMap;
// The numbers overlap with the world's: 301 is TYPE_CITYBATTLE_GOTO there and TYPE_HAMMER_GOTO
// here. A march must be looked up in the table of its own map.
constexpr MarchKinds::Kind battleKinds[] = {
    {B::TYPE_RETURN, back, returning},
    {B::TYPE_CITYBATTLE_GOTO, runing, goes},
    {B::TYPE_CITYBATTLE_RETURN, back, returning},
    {B::TYPE_ATTACKDOOR_GOTO, runing, goes},
    {B::TYPE_ATTACKDOOR_RETURN, back, returning},
    {B::TYPE_HAMMER_GOTO, runing, goes},
    {B::TYPE_HAMMER_ING, defend, holds},
    {B::TYPE_HAMMER_RETURN, back, returning | holds},
    {B::TYPE_ATTACKHAMMER_GOTO, runing, goes},
    {B::TYPE_ATTACKHAMMER_RETURN, back, returning},
    {B::TYPE_CATAPULT_GOTO, runing, goes},
    {B::TYPE_CATAPULT_ING, defend, holds},
    {B::TYPE_CATAPULT_RETURN, back, returning | holds},
    {B::TYPE_LADDER_GOTO, runing, goes},
    {B::TYPE_LADDER_ING, defend, holds},
    {B::TYPE_LADDER_RETURN, back, returning | holds},
    {B::TYPE_CROSSBOW_GOTO, runing, goes},
    {B::TYPE_CROSSBOW_ING, defend, holds},
    {B::TYPE_CROSSBOW_RETURN, back, returning | holds},
    {B::TYPE_ATTACKBASE_GOTO, runing, goes},
    {B::TYPE_ATTACKBASE_RETURN, back, returning},
    {B::TYPE_CITYSPY_GOTO, runing, isDetectType},
    {B::TYPE_CITYSPY_RETURN, runing, isDetectType},
    {B::TYPE_CATAPULTSPY_GOTO, runing, isDetectType},
    {B::TYPE_CATAPULTSPY_RETURN, runing, isDetectType},
};

// The binary search in find needs ascending types. A row in the wrong place stops the build here;
// otherwise find could miss rows that exist. Two rows with the same type would pass, and find
// would return the first.
static_assert(std::ranges::is_sorted(worldKinds, {}, &MarchKinds::Kind::type));
static_assert(std::ranges::is_sorted(battleKinds, {}, &MarchKinds::Kind::type));

}  // namespace

// Both keep a view of the arrays above, not a copy. Being set at compile time, they can be used
// even before main runs.
constinit const MarchKinds worldMarches{worldKinds}, battleMarches{battleKinds};

const MarchKinds::Kind* MarchKinds::find(int type) const {
    // Gives the first row whose type isn't below the wanted one, which need not be a match: 719 in
    // the world's table stops at TYPE_KINGTOWN_GOTO (720), so the result is null. For 732 there is
    // no such row, and the end must not be read.
    const auto kind = std::ranges::lower_bound(kinds_, type, {}, &Kind::type);
    return kind != kinds_.end() && kind->type == type ? &*kind : nullptr;
}

bool MarchKinds::is(const QueueServerData& march, MarchTrait trait) const {
    const Kind* kind = find(march.type);
    // `&` binds tighter than `&&`, so this tests the bit once the row is known to exist.
    return kind && kind->traits & trait;
}

std::string MarchKinds::getQueueDesText(const QueueServerData& march, const QueueDatas& all) const {
    // The type is the same in a field and at a stronghold, so the row can't tell them apart and
    // the march's ends decide. The trait comes first, which spares other marches the look-up of
    // their ends.
    if (is(march, isCollecting) && all.touchesStronghold(march)) return g_tr(stronghold);
    const Kind* kind = find(march.type);
    return g_tr(kind ? kind->text : runing);
}
