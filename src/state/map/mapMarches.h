#pragma once
#include <span>
#include <string>

#include "state/map/mapRecords.h"

// The marches of the world map.
struct QueueTypes {
    enum : int {
        TYPE_RETURN = 1,
        TYPE_COLLECT_GOTO = 101,
        TYPE_COLLECT_ING = 102,
        TYPE_COLLECT_RETURN = 103,
        TYPE_NPCBATTLE_GOTO = 201,
        TYPE_BOSSGATHER_GOTO = 202,
        TYPE_NPCBATTLE_RETURN = 203,
        TYPE_CITYBATTLE_GOTO = 301,
        TYPE_CITYBATTLE_RETURN = 303,
        TYPE_CITYASSIST_GOTO = 401,
        TYPE_CITYASSIST_ING = 402,
        TYPE_CITYASSIST_RETURN = 403,
        TYPE_GATHER_WAIT = 501,         // a rally: its leader waits
        TYPE_GATHERBATTLE_GOTO = 502,   // the leader marches on a castle
        TYPE_GATHER_GOTO = 503,         // a member goes to the leader
        TYPE_GATHER_STAY = 504,         // and waits with him
        TYPE_GATHERDBATTLE_GOTO = 505,  // a member marches with the leader
        TYPE_GATHER_RETURN = 506,
        TYPE_GATHERD_MIDRETURN = 507,  // a member was taken back before the battle
        TYPE_DETECT_GOTO = 601,
        TYPE_DETECT_RETURN = 602,
        TYPE_FETCHITEM_GOTO = 603,
        TYPE_FETCHITEM_RETURN = 604,
        TYPE_GUILDBASE_GOTO = 701,
        TYPE_GUILDBASE_BUILD = 702,
        TYPE_GUILDBASE_REPAIR = 703,
        TYPE_GUILDBASE_RETURN = 704,
        TYPE_GUILDBASE_DEFEND = 705,
        TYPE_GUILDWAREHOUSE_GOTO = 706,
        TYPE_GUILDWAREHOUSE_RETURN = 707,
        TYPE_GUILDWAREHOUSE_BUILD = 708,
        TYPE_GUILDTOWER_GOTO = 709,
        TYPE_GUILDTOWER_RETURN = 710,
        TYPE_GUILDTOWER_BUILD = 711,
        TYPE_GUILDCOLLECT_GOTO = 712,
        TYPE_GUILDCOLLECT_RETURN = 713,
        TYPE_GUILDCOLLECT_BUILD = 714,
        TYPE_GUILDCOLLECT_ING = 715,
        TYPE_ATTACKBASE_GOTO = 716,
        TYPE_ATTACKBASEGATHER_GOTO = 717,
        TYPE_ATTACKBASE_RETURN = 718,
        TYPE_KINGTOWN_GOTO = 720,
        TYPE_KINGTOWN_DEFENCE = 721,
        TYPE_KINGTOWN_RETURN = 722,
        TYPE_KINGGATHERBATTLE_GOTO = 725,
        TYPE_KINGGATHERBATTLE_DEFENCE = 726,
        TYPE_KINGGATHERBATTLE_DEFENCEASIST = 727,
        TYPE_KINGNPCATTACK_GOTO = 728,
        TYPE_GUILDWAREHOUSE_FETCHGOTO = 729,
        TYPE_GUILDWAREHOUSE_FETCHRETURN = 730,
        TYPE_HJNPCATTACK_GOTO = 731,
    };
};

// Those of the two battle maps.
struct BattleQueueTypes {
    enum : int {
        TYPE_RETURN = 1,
        TYPE_CITYBATTLE_GOTO = 101,
        TYPE_CITYBATTLE_RETURN = 102,
        TYPE_ATTACKDOOR_GOTO = 201,
        TYPE_ATTACKDOOR_RETURN = 202,
        TYPE_HAMMER_GOTO = 301,
        TYPE_HAMMER_ING = 302,
        TYPE_HAMMER_RETURN = 303,
        TYPE_ATTACKHAMMER_GOTO = 304,
        TYPE_ATTACKHAMMER_RETURN = 305,
        TYPE_CATAPULT_GOTO = 401,
        TYPE_CATAPULT_ING = 402,
        TYPE_CATAPULT_RETURN = 403,
        TYPE_LADDER_GOTO = 501,
        TYPE_LADDER_ING = 502,
        TYPE_LADDER_RETURN = 503,
        TYPE_CROSSBOW_GOTO = 601,
        TYPE_CROSSBOW_ING = 602,
        TYPE_CROSSBOW_RETURN = 603,
        TYPE_ATTACKBASE_GOTO = 701,
        TYPE_ATTACKBASE_RETURN = 702,
        TYPE_CITYSPY_GOTO = 801,
        TYPE_CITYSPY_RETURN = 802,
        TYPE_CATAPULTSPY_GOTO = 901,
        TYPE_CATAPULTSPY_RETURN = 902,
    };
};

// What is true of a march by its type. A type that isn't listed has none of these and is simply on its way.
enum MarchTrait : unsigned {
    isGatherType = 1 << 0,            // a rally's
    isGatherFirstStageType = 1 << 1,  // the rally hasn't set off
    isGatherShowBack = 1 << 2,        // a rally that garrisons a town: work in place
    isGatherWaitType = 1 << 3,        // the rally waits, its leader or a member who is there
    isGatherGotoType = 1 << 4,        // the rally has set off, as one army
    isGatherReturnType = 1 << 5,      // the rally comes back
    isGatherMidReturnType = 1 << 6,   // a member who was withdrawn before the battle
    isNeedBackNotice = 1 << 7,        // an own one that begins: "an army is coming back"
    isNeedBackRequestArmy = 1 << 8,   // an own one that ends: the army is home
    isDetectType = 1 << 9,            // scouts
    isFetchItemType = 1 << 10,        // those who fetch an item, shown as scouts
    isKingCityOutNPC = 1 << 11,       // sent out by the king's castle
    isHJNPC = 1 << 12,                // rebels
    isPlayCarriageType = 1 << 13,     // shown as a carriage, unless it goes to or from a stronghold
    isCouldPossiblyPlayAttack = 1 << 14,
    isCouldPossiblyChangeMap = 1 << 15,  // the elements at its ends look otherwise when it comes or goes
    isCollecting = 1 << 16,
    hasNoLine = 1 << 17,                 // goes within another march
    isGatherNormalReturnType = 1 << 18,  // the rally comes back from its battle
};

class MarchKinds {
public:
    struct Kind {
        int type;
        const char* text;  // what it does, as a text key
        unsigned traits;
    };
    constexpr explicit MarchKinds(std::span<const Kind> kinds) : kinds_(kinds) {}

    bool is(const QueueServerData& march, MarchTrait trait) const;  // kinds.is(march, isDetectType)
    // Only such marches get a line and a figure.
    bool isNeedLine(const QueueServerData& march) const { return !march.isFixedPoint() && !is(march, hasNoLine); }
    // What it is doing, in the player's language; `all` knows what stands at its ends.
    std::string getQueueDesText(const QueueServerData& march, const QueueDatas& all) const;

private:
    const Kind* find(int type) const;
    std::span<const Kind> kinds_;
};

extern const MarchKinds worldMarches, battleMarches;
