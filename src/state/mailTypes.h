#pragma once

// Types of mail (`type`). The server decides the category (viewType) of each.
enum class MailType {
    System = 1,
    ChatSingle,
    ChatGroup,
    Detect = 10,
    Detected,
    AtkCityWin = 20,
    AtkCityLost,
    DefenceCityWin,
    DefenceCityLost,
    AtkArmyWin,
    AtkArmyLost,
    DefenceArmyWin,
    DefenceArmyLost,
    AtkNpcWin,
    AtkNpcLost,
    CollectionReport = 30,
    OccupyReport,
    AtkWarning,
    AtkBossWin,
    AtkBossLost,
    DetectedWarning,
    AllianceInvite = 40,
    AllianceApply,
    AllianceApproval,
    AllianceQuit,
    AllianceGather,
    AllianceRankChange,
    AllianceMoveInvite,
    KingWarGift = 47,
    LimitRankGift,
    LimitTotalRankGift,
    PowerLostCompensation,
    GuildMissionRankGift,
    GuildMissionScoreGift,
    LimitScoreGift,
    FirstJointGuild = 55,
    HuangJinGift = 57,
    LimitRankKingFight,
    KingAppoint,
    BecomeKing,
    PlayerCreateAcountTip,
    GodGeneralExpItem,
    GuildLeaderImpeach,
    ActivityWillOpen,
    GuildMissionGift,
    WuDouRoundGift,
    CrossUnselected,
    CrossAtkCityWin = 70,
    CrossAtkCityLost,
    CrossDefCityWin,
    CrossDefCityLost,
    CrossAtkArmyWin,
    CrossAtkArmyLost,
    CrossDefArmyWin,
    CrossDefArmyLost,
    CrossAtkDoor,
    CrossAtkBase,
    CrossRewardJoined = 80,
    CrossRewardNotJoined,
    CrossLeaderJoinNotice = 84,
    CityBattleAtkCityWin = 90,
    CityBattleAtkCityLost,
    CityBattleDefCityWin,
    CityBattleDefCityLost,
    CityBattleAtkArmyWin,
    CityBattleAtkArmyLost,
    CityBattleDefArmyWin,
    CityBattleDefArmyLost,
    CityBattleAtkDoor,
    CityBattleAtkBase,
    CityBattleAwardYuLinJun = 105,
    CityBattleAward,
    CityBattleTaskAward,
    CityBattleTokenAward,
    CityBattleSignFail,
    CityBattleCampWiner,
    ArcheryLocalRankAward,
    ArcheryGlobalRakAward,
    AllianceChangeCamp = 1047,
};

// Targets of a battle: `type` of a battle report.
namespace BattleSubType {
enum {
    Normal = 1,  // a lord's city
    Resource,
    Castle,  // an alliance's fortress
    King_PVP,
    King_PVE,
    King_NPC,
    Monster,
    Boss,
    JudianFight,  // a stronghold
    HuangJin,     // a wave of the invasion
    AtkCity,      // this type and the following ones occur on the battle maps
    AtkArmy,      // a catapult
    AtkDoor,
    AtkBase,
};
}

// Targets of scouts: `type` of a scout report.
namespace SpyType {
enum { Normal = 1, Castle, Resource, KingFight, JuDian };
}

// A mail's `read_flag`.
enum class ReadFlag { unread, read, taken };

// Recipients of a letter from the player: the `type` of Mail/chat.
namespace MailRecipient {
inline constexpr int partner = 1, group = 2, alliance = 3, nick = 4;
}
