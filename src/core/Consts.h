#pragma once
#include "stage/geometry.h"

// Numbers on which the server, the tables and the client agree. Each family is a list of plain integers, which are
// compared with the fields of replies and tables.

// ---- buildings of the home city

namespace m_BuildOriginType {  // kinds of buildings: origin_build_id of tables and records
enum {
    mainCity = 1,
    rampart,
    workshop,  // makes traps
    infantry,
    archers,
    cavalry,
    car,
    cache,  // the warehouse
    smithy,
    institute,
    thePlace,  // where the player helps members of the alliance
    tower,
    bar = 14,  // the tavern
    gold = 16,
    wood = 21,
    food = 26,
    stone = 31,
    iron = 36,
    spectacular = 41,  // the drill ground
    hospital,
    battleHall,
    mercenaryCamp,
    market,
    grindery,  // the mill
    tournament,
    god,
    stars,
    activity
};
}

namespace m_BuildStatus {
enum { default_ = 1, levelUpIng, working };
}

namespace m_BuildType {  // a building inside the walls, or a resource field outside
enum { cityIn = 1, cityOut };
}

// Kinds of jobs for which the player can ask the alliance's help. The requests for help use other numbers: HelpType.
enum class m_BuildNeedHelpType { levelUp = 1, treatment, research };

namespace m_SoldierOriginType {  // soldier_type of tables and records; the camps have other numbers
enum { infantry = 1, cavalry, archer, vehicles };
}

namespace Consts {

namespace DropType {
enum { Resource = 1, Props = 2, General = 3, Equipment = 4, MasterEquipment = 7, Soldier = 8, Trap = 999 };
}

namespace AllCurrencyType {
enum {
    Gold = 1,
    Food,
    Wood,
    Stone,
    Iron,
    Silver,
    Gem,
    PlayerHonor = 8,
    Move,
    PlayerExp,
    AllianceTechExp,
    AllianceHonor,
    JinNang = 13,
    Coin,
    Gouyu,
    VipExp,
    ZhanXun = 20,
    XuanTie,
    JiangYin,
    JunZi
};
}

namespace ColorType {  // colours of texts on parchment
constexpr stage::Color Normal{0x2a, 0x18, 0x14}, Red{0xc9, 0x48, 0x3a}, Green{0x4f, 0x8a, 0x6b}, Blue{0x33, 0x50, 0x6b},
    Gray{0x7a, 0x64, 0x40};
}

namespace NetMsg {
enum {
    LoginReq = 10000,
    LoginRsp,
    HeartBeatReq,
    HeartBeatRsp,
    ServerPushReq = 10004,
    ServerPushRsp,
    ChatSendReq = 10008,
    ChatSendRsp,
    PauseServerHeartBeatReq
};
}

namespace UseItemType {  // the item_original_id of speed-ups and potions
enum {
    Common = 207,
    Build = 208,
    Soldier = 209,
    Health = 210,
    Study = 211,
    Quick = 217,
    GuildQuick = 218,
    MOVE = 225,
    EXP = 232,
    Trap = 235,
    GodGenerralExp = 512
};
}

namespace FightType {
enum Type { Collect = 1, Monster, Expedition, Detect, MoveRes };
}

namespace FightCostPowerType {  // ids of the settings that hold the price of a march in stamina
enum Type {
    CostFree = 0,
    CostSpy = 41,
    CostCastle,
    CostCollect,
    CostNpc,
    CostTeam,
    CostAid,
    CostYuxi = 86,
    CostJudian,
    CostNpcTeamAid
};
}

namespace KingWarStatusType {
enum { Ready, Fight, OverBilling, Enthrone, EnthroneOver };
}

namespace ShopType {
constexpr char ALLIANCE[] = "shopTypeAlliance", ALLIANCE_PLAYER[] = "shopTypeAlliancePlayer",
               NORMAL[] = "shopTypeNormal", MARKET[] = "shopTypeMarket", PUB[] = "shopTypePub";
}

namespace CustomEvent {
enum {
    NewMail = 1,
    Chat,
    Guild_Help,
    Queue,
    PlayerTarget = 6,
    Item,
    Attacked,
    CloseTower,
    KingPoint,
    MerryGoRound,
    GuildInvite = 13,
    GuildAccept,
    GuildScience,
    PoorNetWork,
    UpdateGenAttr,
    GuildApply,
    GiudeTrigged,
    PkRecive,
    NewbieShowTip,
    GuildWarMapEvent,
    TavrinSdkUserActionResult = 24,
    DrawCardUpdateTip = 26,
    CityBattleMapEvent
};
}

// The item that speeds up the output of a resource building; 0 for other kinds.
constexpr int ResAddSpeedItemId(int buildingKind) {
    switch (buildingKind) {
        case m_BuildOriginType::gold:
            return 22403;
        case m_BuildOriginType::food:
            return 22404;
        case m_BuildOriginType::wood:
            return 22405;
        case m_BuildOriginType::stone:
            return 22406;
        case m_BuildOriginType::iron:
            return 22407;
        default:
            return 0;
    }
}

namespace RankType {
enum { alliencePower = 1, allienceEnemyDie, power, enemyDie, house, level };
}

namespace PowerUpType {
enum {
    trainInfantry = 1,
    trainCavalry,
    trainArcher,
    trainVehicles,
    buildTrap,
    club,
    equipStarUp,
    science,
    talent,
    master,
    buildUp,
    fight,
    mission,
    observatory,
    shrine
};
}

namespace ItemPathType {
enum {
    world = 1,
    compose,
    mofang,
    shop,
    decompose,
    recast,
    cornucopia = 8,
    dayfall,
    godCombine,
    drink,
    meritorious,
    jitian,
    rongLian,
    killBlame = 100,
    allianceShop,
    activity,
    silkShop,
    warShop,
    cbShopLuoyang = 201,
    cbShopChengdu,
    cbShopJianye,
    cbShopXiangyang
};
}

namespace BannerType {
enum { noActivity, kill, mission, activity };
}

namespace MapFindPointElementId {
enum { HSB = 1901, JD = 2001 };
}

namespace SaveMarkType {
enum { mark, friend_, enemy };
}

namespace CountryType {
enum { wei = 1, shu, wu, qun };
}

namespace CityBattleStatus {
enum { NOT_START = -1, SIGN_FIRST, SIGN_NORMAL, SELECT_PLAYER, SELECT_PLAYER_FINISH, DOING, CLAC_REWARD, FINISH };
}

enum {
    CurrencyDefaultId = 1999000,    // the icon of a currency is this plus the currency's type
    AllianceIconDefaultId = 1001,   // the icon for all lower ids
    resourcesInterfaceZOrder = 99,  // z-order of the resource counters inside a window
};
constexpr double BattleScriptDelayTime = 0.8;  // seconds by which the server's battles may lag behind a march

}  // namespace Consts
