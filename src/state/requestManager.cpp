/*
 * Brings blocks of server data to the models that hold them, and restores the true state after an
 * order whose answer was lost. Answers pass through tables that map a block or method name to its
 * receiver. A doubt is a token in doubt_: while it lives, a background retry fetches the blocks
 * that may be wrong, and dropping it cancels that retry. An accepted answer with the player's
 * block ends the doubt, then the features with requests of their own are fetched again.
 */
#include "state/requestManager.h"

#include "core/Retry.h"
#include "core/autoCallback.h"
#include "core/vhHttpEx.h"
#include "stage/director.h"
#include "state/ActSevenDayTarget.h"
#include "state/ActSign.h"
#include "state/ActivityData.h"
#include "state/AllianceCommentData.h"
#include "state/AllianceManorData.h"
#include "state/AllianceMissionData.h"
#include "state/AllianceMode.h"
#include "state/AllianceShop.h"
#include "state/ArmyMode.h"
#include "state/BagMode.h"
#include "state/BattleHallData.h"
#include "state/BuffMode.h"
#include "state/ChatData.h"
#include "state/CityBattleMode.h"
#include "state/EquipmentlMode.h"
#include "state/ExpeditionData.h"
#include "state/GeneralMode.h"
#include "state/LimitRewardData.h"
#include "state/LuckyDrawData.h"
#include "state/MailMode.h"
#include "state/MapCollectMode.h"
#include "state/MasterMode.h"
#include "state/MillData.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerGrownFundData.h"
#include "state/PlayerGuildData.h"
#include "state/PlayerHelpMode.h"
#include "state/PlayerInfoData.h"
#include "state/PlayerMode.h"
#include "state/PlayerPubMode.h"
#include "state/PlayerShop.h"
#include "state/ScienceMode.h"
#include "state/ShopMarketData.h"
#include "state/SoldierMode.h"
#include "state/StudyMode.h"
#include "state/TaskMode.h"
#include "state/ZhuanPanData.h"
#include "state/huangjinNpcData.h"
#include "state/kingInfoData.h"
#include "state/mailTypes.h"
#include "state/timeLimitMatchData.h"
#include "state/war/WarState.h"

namespace {

// A block and the model that holds it. The order matters: each block is stored and its followers are told before the
// next one.
struct BlockRow {
    std::string_view block;
    // A function rather than a pointer, because the table is constexpr while the models are only
    // known at run time.
    BlockModel* (*model)();
};

// Takes the global by reference, so its current value is read at each call.
template <auto& model>
BlockModel* in() {
    return model;
}

// Both wars use the same WarState type, so a member pointer picks the block and the template
// argument picks the war.
template <War war, auto block>
BlockModel* inWar() {
    return &(warState(war).*block);
}

// Several names may lead to one model: the three buff blocks all go to g_BuffMode, which can
// therefore be filled and told several times by one answer. Player stands first, so the followers
// of later blocks already see the new player record. Lambdas serve models that are members of
// another object or come from a function.
constexpr BlockRow blockRows[] = {
    {"Player", in<g_PlayerMode>},
    {"PlayerGeneral", in<g_GeneralMode>},
    {"PlayerArmy", in<g_ArmyMode>},
    {"PlayerArmyUnit", in<g_ArmyUnitMode>},
    {"PlayerBuild", in<g_PlayerBuildMode>},
    {"PlayerItem", in<g_BagMode>},
    {"PlayerEquipment", in<g_EquipmentlMode>},
    {"PlayerEquipMaster", in<g_MasterEquipMode>},
    {"PlayerTalent", in<g_MasterTalentMode>},
    {"PlayerMasterSkill", in<g_MasterSkillMode>},
    {"PlayerCoordinate", in<g_MapCollectMode>},
    {"PlayerSoldierInjured", in<g_PlayerSoldierInjuredMode>},
    {"PlayerPub", in<g_PlayerPubMode>},
    {"PlayerScience", in<g_ScienceMode>},
    {"PlayerSoldier", in<g_SoldierMode>},
    {"PlayerTrap", in<g_TrapMode>},
    {"Guild", in<g_AllianceMode>},
    {"GuildScience", []() -> BlockModel* { return &g_AllianceMode->techs; }},
    {"GuildShop", []() -> BlockModel* { return &AllianceShop::stock(); }},
    {"PlayerMission", in<g_TaskMode>},
    {"ChatBlackList", []() -> BlockModel* { return &g_chatData->blackList; }},
    {"PlayerShop", in<g_playerShop>},
    {"PlayerMarket", in<g_shopMarketData>},
    {"PlayerBuff", in<g_BuffMode>},
    {"PlayerGeneralBuff", in<g_BuffMode>},
    {"PlayerBuffTemp", in<g_BuffMode>},
    {"PlayerOnlineAward", in<g_limitRewardData>},
    {"PlayerHelp", in<g_PlayerHelpMode>},
    {"PlayerTarget", in<g_actSevenDayTarget>},
    {"PlayerSignAward", in<g_actSign>},
    {"PlayerMill", in<g_millData>},
    {"PlayerGrowth", in<g_playerGrownFundData>},
    {"GuildBoard", in<g_allianceCommentData>},
    {"PlayerInfo", in<g_playerInfoData>},
    {"PlayerLotteryInfo", []() -> BlockModel* { return &g_zhuanPanData->board; }},
    {"PlayerDrawCard", []() -> BlockModel* { return &g_zhuanPanData->cards; }},
    {"PkPlayerInfo", in<g_expeditionData>},
    {"PlayerNewbieActivityLogin", []() -> BlockModel* { return &g_activityData->newbieLogin; }},
    {"PlayerNewbieActivityCharge", []() -> BlockModel* { return &g_activityData->newbieCharge; }},
    {"PlayerNewbieActivityConsume", []() -> BlockModel* { return &g_activityData->newbieConsume; }},
    {"CrossPlayer", inWar<War::guild, &WarState::player>},
    {"CrossPlayerSoldier", inWar<War::guild, &WarState::soldiers>},
    {"CrossPlayerGeneral", inWar<War::guild, &WarState::generals>},
    {"CrossPlayerArmy", inWar<War::guild, &WarState::armies>},
    {"CrossPlayerArmyUnit", inWar<War::guild, &WarState::units>},
    {"CrossGuild", inWar<War::guild, &WarState::side>},
    {"CrossPlayerMasterskill", inWar<War::guild, &WarState::masterSkills>},
    {"CityBattlePlayer", inWar<War::city, &WarState::player>},
    {"CityBattlePlayerSoldier", inWar<War::city, &WarState::soldiers>},
    {"CityBattlePlayerGeneral", inWar<War::city, &WarState::generals>},
    {"CityBattlePlayerArmy", inWar<War::city, &WarState::armies>},
    {"CityBattlePlayerArmyUnit", inWar<War::city, &WarState::units>},
    {"CityBattleCamp", inWar<War::city, &WarState::side>},
    {"CityBattlePlayerMasterskill", inWar<War::city, &WarState::masterSkills>},
    {"PlayerCitybattleDonate", in<g_playerDonateMode>},
};

// Blocks with the player's possessions and purchases.
std::vector<std::string> belongings() {
    // Each name needs a row in blockRows, or its block would be requested and then ignored. Player
    // must stay in the list, because takePlayer refuses an answer without it.
    return {
        "Player",
        "PlayerBuild",
        "PlayerMission",
        "PlayerArmyUnit",
        "PlayerItem",
        "PlayerSoldier",
        "PlayerArmy",
        "PlayerHelp",
        "PlayerOnlineAward",
        "PlayerInfo",
        "PlayerSignAward",
        "PlayerTarget",
        "PlayerMasterSkill",
        "PlayerTalent",
        "PlayerEquipMaster",
        "PlayerMill",
        "PlayerSoldierInjured",
        "PlayerGrowth",
        "PlayerGeneral",
        "PlayerScience",
        "PlayerEquipment",
        "PlayerNewbieActivityLogin",
        "PlayerNewbieActivityCharge",
        "PlayerNewbieActivityConsume",
        "PlayerShop",
    };
}

// The gifts in mails may have been taken. The mail store itself only requests mails that it lacks.
void refetchGifts() {
    // The ids of system mails that have items not yet taken. It is run before and after the fetch
    // to see whether anything changed.
    const auto unclaimed = [] {
        std::set<long long> letters;
        for (const MailEntryPtr& entry : g_MailMode->getListData(viewType::System))
            if (!entry->mail.item.empty() && entry->mail.read_flag < ReadFlag::taken) letters.insert(entry->mail.id);
        return letters;
    };
    const std::set<long long> before = unclaimed();
    if (before.empty()) return;
    // Holds a copy of the old ids, because it runs after this function has returned. The list is
    // only announced as changed if the two sets differ.
    const auto compare = [unclaimed, before](MailMode::Fetched) {
        if (unclaimed() != before) g_MailMode->listChanged(viewType::System);
    };
    // The set is sorted, so its first id is the oldest unclaimed mail. One less is passed so that
    // this mail is fetched too: with 40 and 52 unclaimed, the request asks for mails newer than
    // 39.
    g_MailMode->RequestData_Async(viewType::System, MailMode::newer, *before.begin() - 1, compare, Busy::quiet);
}

// Blocks that an order with a lost answer may have changed. They include the blocks of the features that the player has
// visited.
std::vector<std::string> doubtedBlocks() {
    // Starts with the fixed list and adds optional blocks only if their models hold data, since a
    // model without data has nothing outdated to replace.
    std::vector<std::string> names = belongings();
    const auto addHeld = [&](const auto&... models) {
        ((models.held() ? names.push_back(models.blockName()) : void()), ...);
    };
    addHeld(*g_TrapMode, *g_PlayerPubMode, *g_shopMarketData, *g_expeditionData, *g_playerDonateMode, *g_MapCollectMode,
            g_chatData->blackList);
    // Guild techs and stock only count while the player is in a guild, which the held record shows
    // by an id above 0.
    if (const auto& guild = g_AllianceMode->held(); guild && guild->id > 0)
        addHeld(g_AllianceMode->techs, AllianceShop::stock());
    return names;
}

// The same for features whose data has a method of its own.
void refetchDoubtedFeatures() {
    // Sends one quiet request for each model that holds data and skips the others. The empty
    // callback means that a failure isn't handled here.
    const auto refetchHeld = [](auto&... models) { ((models.held() ? models.request({}, Busy::quiet) : void()), ...); };
    refetchHeld(*g_AllianceMode, *g_BuffMode, *g_luckyDrawData, CityBattleMode::sciences());
    refetchGifts();
    g_MailMode->deleteAgain();
    // The player block of a war tells whether its state was loaded. The answer goes back through
    // blockRows, which has rows for both wars. If the request fails, the old blocks stay.
    for (const War war : {War::guild, War::city}) {
        if (!warState(war).player.held()) continue;
        const auto takeBlocks = [](const Reply& reply) {
            if (reply) g_requestManager->onRequestAutoUpdate(reply.data);
        };
        g_vhHttp->post("data/index", {{"name", warMode(war).blocks()}}, takeBlocks, Busy::quiet);
    }
    // The board shows that the lottery was loaded; take() receives the whole answer, not a single
    // block.
    if (g_zhuanPanData->board.held()) {
        const auto takeCards = [](const Reply& reply) {
            if (reply) g_zhuanPanData->take(reply.data);
        };
        g_vhHttp->post("Lottery/checkPlayerLotteryInfo", Json::object(), takeCards, Busy::quiet);
    }
}

// Resets all other data that belongs to one player.
// clang-format off
constexpr void (*forgetOthers[])() = {
    [] { g_activityData->forget(); },
    [] { g_allianceManorData->forget(); },
    [] { g_allianceMissionData->forget(); },
    [] { g_battleHallData->forget(); },
    [] { g_chatData->forget(); },
    [] { g_kingInfo->forget(); },
    [] { warState(War::guild).info.forget(); },
    [] { warState(War::city).info.forget(); },
    CityBattleMode::forget,
    [] { g_luckyDrawData->forget(); },
    [] { g_MailMode->forget(); },
    [] { g_playerGuildData->forget(); },
    [] { g_StudyMode->forget(); },
    [] { huangjinNpcData::model().forget(); },
    [] { timeLimitMatchData::model().forget(); },
};
// clang-format on

// The receivers of the parts of a batched answer, by method.
struct ComboRow {
    // In the form that normalised() returns: lower case and without a leading slash. Another
    // spelling would never match.
    std::string_view method;
    void (*take)(const Value& part);
};

// RequestCombo goes through these rows in order, so data/index blocks are stored before the parts
// of single features. The row for mail/getlist gets the mail type from MailMode, not from the
// part, so that type must still be the requested one when the answer arrives.
constexpr ComboRow comboRows[] = {
    {"data/index", [](const Value& part) { g_requestManager->onRequestAutoUpdate(part); }},
    {"guild/comboguildmemberinfo", [](const Value& part) { g_AllianceMode->SetAllAllianceData(part); }},
    {"lottery/checkplayerlotteryinfo", [](const Value& part) { g_zhuanPanData->take(part); }},
    {"limit_match/showlimitmatch", [](const Value& part) { timeLimitMatchData::model().SetData(part); }},
    {"mail/getlist", [](const Value& part) { g_MailMode->SetData(part, MailMode::getPreReqMailTypeWhenEnter()); }},
    {"mail/getunread", [](const Value& part) { g_MailMode->setUnreadInfo(part["mailCount"]); }},
    {"common/lastworldchatmsg", [](const Value& part) { g_chatData->setLastWorldChatItem(part); }},
    {"king/getinfo", [](const Value& part) { g_kingInfo->SetData(part["King"]); }},
    {"player/getbuff", [](const Value& part) { g_BuffMode->SetData(part["PlayerBuff"]); }},
};

// The server answers "/King/getInfo" as "king/getinfo".
std::string normalised(std::string_view method) {
    if (method.starts_with('/')) method.remove_prefix(1);
    std::string result(method);
    // The parameter is unsigned because tolower has undefined behaviour for negative values other
    // than EOF.
    std::ranges::transform(result, result.begin(), [](unsigned char c) { return std::tolower(c); });
    return result;
}

}  // namespace

// Follows the order of blockRows, not that of the answer. Blocks that are absent leave their
// models as they are, and names without a row are ignored.
void RequestManager::onRequestAutoUpdate(const Value& blocks) {
    for (const BlockRow& row : blockRows) {
        const Value block = blocks[row.block];
        if (!block.isBlock()) continue;
        // Storing comes before the notification, because followers read the model when they are
        // told. The name is a literal, so data() ends with a null character.
        host::guarded(row.block.data(), [&] {
            row.model()->SetData(block);
            row.model()->NotificationUpdateShow();
        });
    }
}

// The doubt goes first: its retry and any late answer then find their token expired and can't put
// the old player's data into the emptied models. A model with several rows is told to forget
// several times, so forget() must allow repeated calls.
void RequestManager::forgetPlayer() {
    doubt_.reset();
    for (const BlockRow& row : blockRows) row.model()->forget();
    for (const auto forget : forgetOthers) forget();
}

// Waits for the answer and stores its blocks before it returns, so callers can read the models at
// once. On failure the models stay unchanged.
bool RequestManager::RequestDataIndex(const std::vector<std::string>& names) {
    const Reply reply = g_vhHttp->ask("data/index", {{"name", names}});
    if (reply) onRequestAutoUpdate(reply.data);
    return reply.ok;
}

// Accepts an answer only if it has a Player block that isn't empty; otherwise nothing is stored
// and a doubt stays open.
bool RequestManager::takePlayer(const Reply& reply) {
    if (!reply || reply.data["Player"].size() == 0) return false;
    // Must come before the update. A follower that raises a new doubt while it is told would
    // otherwise be ignored by doubtState, or have its doubt cleared afterwards.
    doubt_.reset();
    onRequestAutoUpdate(reply.data);
    return true;
}

bool RequestManager::RequestPlayer() { return takePlayer(g_vhHttp->ask("data/index", {{"name", belongings()}})); }

// Shared by the background retry and settleDoubt. The features are fetched only after the blocks
// were accepted, as their choice depends on what the models hold. hasAsked_ is read and cleared in
// one step, so caughtUp is queued at most once for each time that settleDoubt set it.
bool RequestManager::takeTrueState(const Reply& reply) {
    if (!takePlayer(reply)) return false;
    refetchDoubtedFeatures();
    // A page whose own request always fails would otherwise raise new doubts without end.
    if (std::exchange(hasAsked_, false)) g_autoCallback->addVelaList([this] { caughtUp(); });
    return true;
}

// Starts the background fetch for an order with a lost answer. Further lost answers join the doubt
// that is already open, and without a held player there is no state to correct.
void RequestManager::doubtState() {
    if (doubt_ || !g_PlayerMode->held()) return;
    // Only the lifetime of this object matters; its value isn't read. The callbacks watch it
    // through host::Life and don't keep it alive.
    doubt_ = std::make_shared<char>();
    const auto fetch = [this](auto done) {
        // If the token is gone, done(true) ends the retries and the answer isn't looked at; the
        // order of the two operands ensures that. Otherwise the attempt counts as successful only
        // if the state was taken.
        const auto take = [this, done, life = host::Life(doubt_)](const Reply& reply) {
            done(life.expired() || takeTrueState(reply));
        };
        // The names are collected anew for each attempt, so features opened since the last one are
        // included.
        g_vhHttp->post("data/index", {{"name", doubtedBlocks()}}, take, Busy::quiet);
    };
    // Runs later, because the failed request may belong to a tap that is still being handled.
    g_autoCallback->addVelaList(
        [fetch, life = host::Life(doubt_)] { Retry::until(life, fetch, {}, {.first = 1, .longest = 30, .tries = 0}); });
}

// Settles an open doubt at once and waits for the server, but only while a touch is being handled.
// The result tells the caller whether nothing was in doubt, the state has just been replaced, or
// the server didn't give it.
RequestManager::Doubt RequestManager::settleDoubt() {
    if (!stage::director().touching()) return Doubt::none;
    // Set even without a doubt, so that a state taken later still leads to caughtUp.
    hasAsked_ = true;
    if (!doubt_) return Doubt::none;
    // Cancels the background retry, so its answer can't interfere with the one awaited here. It is
    // also needed for the failure case: doubtState does nothing while a token exists.
    doubt_.reset();
    if (takeTrueState(g_vhHttp->ask("data/index", {{"name", doubtedBlocks()}}))) return Doubt::overtaken;
    doubtState();
    return Doubt::serverAway;
}

// Sends several requests as one and waits. Methods are normalised on the way out, and the parts of
// the answer are found by the names in comboRows. They are handled in that table's order, whatever
// the order of the request; a part whose method has no row is ignored.
bool RequestManager::RequestCombo(const std::vector<Part>& parts) {
    Json combo = Json::array();
    for (const Part& part : parts) combo.push_back({{"url", normalised(part.url)}, {"field", part.field}});
    const Reply reply = g_vhHttp->ask("common/combo", {{"combo", combo}});
    for (const ComboRow& row : comboRows)
        if (const Value part = reply.data[row.method]) host::guarded(row.method.data(), [&] { row.take(part); });
    return reply.ok;
}
