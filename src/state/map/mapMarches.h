#pragma once
#include <span>
#include <string>

#include "state/map/mapRecords.h"

// Types of marches on the world map.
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
        TYPE_GATHER_WAIT = 501,         // a rally's leader waits for members
        TYPE_GATHERBATTLE_GOTO = 502,   // the whole rally marches on a castle, as its leader's march
        TYPE_GATHER_GOTO = 503,         // a member marches to the leader
        TYPE_GATHER_STAY = 504,         // a member waits with the leader
        TYPE_GATHERDBATTLE_GOTO = 505,  // a member's part of the rally that marches on a castle
        TYPE_GATHER_RETURN = 506,
        TYPE_GATHERD_MIDRETURN = 507,  // a member who was called back before the battle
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

// Types of marches on the two battle maps.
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

// Traits of a type of march, as bits. A type that the tables don't list has none and reads as an army on its way.
enum MarchTrait : unsigned {
    isGatherType = 1 << 0,                // belongs to a rally
    isGatherFirstStageType = 1 << 1,      // belongs to a rally that hasn't set off
    isGatherShowBack = 1 << 2,            // a rally that garrisons a town; its row has a button to call it back
    isGatherWaitType = 1 << 3,            // the leader, or a member who has arrived, waits for the rally to set off
    isGatherGotoType = 1 << 4,            // a rally that has set off as one army
    isGatherReturnType = 1 << 5,          // a rally on its way home
    isGatherMidReturnType = 1 << 6,       // a member who was called back before the battle
    isNeedBackNotice = 1 << 7,            // when one of the player's begins, a notice says that an army is coming back
    isNeedBackRequestArmy = 1 << 8,       // when one of the player's ends, the armies are asked for again
    isDetectType = 1 << 9,                // scouts
    isFetchItemType = 1 << 10,            // an army that fetches an item; shown as scouts
    isKingCityOutNPC = 1 << 11,           // soldiers sent out by the king's castle
    isHJNPC = 1 << 12,                    // rebels
    isPlayCarriageType = 1 << 13,         // shown as a cart, unless it goes to or from a stronghold
    isCouldPossiblyPlayAttack = 1 << 14,  // may end in a battle
    isCouldPossiblyChangeMap = 1 << 15,   // the elements at both its ends are drawn anew when it begins or ends
    isCollecting = 1 << 16,
    hasNoLine = 1 << 17,                 // part of another march: it has no line or figure of its own
    isGatherNormalReturnType = 1 << 18,  // a rally that comes home from its battle
};

class MarchKinds {
public:
    struct Kind {
        int type;
        const char* text;  // key of the text that says what the army does
        unsigned traits;
    };
    constexpr explicit MarchKinds(std::span<const Kind> kinds) : kinds_(kinds) {}

    bool is(const QueueServerData& march, MarchTrait trait) const;
    // Whether the map draws a line and a figure for the march.
    bool isNeedLine(const QueueServerData& march) const { return !march.isFixedPoint() && !is(march, hasNoLine); }
    // The text that says what the army does. `all` holds the elements at the march's ends.
    std::string getQueueDesText(const QueueServerData& march, const QueueDatas& all) const;

private:
    const Kind* find(int type) const;
    std::span<const Kind> kinds_;
};

extern const MarchKinds worldMarches, battleMarches;
