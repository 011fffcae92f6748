// The methods of a running battle: looking at it, and the player's orders.
#include "data/tables.h"
#include "standin/marches.h"
#include "standin/rules.h"
#include "standin/siege/schedule.h"

namespace standin::siege {
namespace {

// Answers the requests that players make during a battle. addOrders enters every method in the
// table, either for both wars or for one, in a wrapper that finds the battle and passes it on with
// the call. The methods read their arguments from the call, put the answer into its data, and
// throw Refused to turn a request down. Requests about a march name it by the id of its current
// stretch, which askedMarch looks up and ownMarch also checks for ownership. The rules of marching
// themselves are kept in order and turnBack.
int field(const Call& call, const char* name) { return static_cast<int>(call.number(name)); }

void enterBattlefield(Call& call, Battle& battle) {
    if (battle.status == StatusType::STATUS_FINISH) throw Refused{noFight};
    // A time of 0 means that the battle hasn't begun. The first to enter starts it, and later
    // entries change nothing here.
    if (battle.now == 0) begin(battle, call.now);
}

void info(Call& call, Battle& battle) { call.data = battleInfo(battle); }

// Tells a player who comes back to the field which foe has moved their camp meanwhile.
void tellWhoSentHimBack(Battle& battle, Time now) {
    Fighter& own = battle.player();
    // The name is cleared even if the test below then ends the method, so a player who was
    // watching isn't told later.
    const std::string by = std::exchange(own.sentBackBy, "");
    if (by.empty() || now <= battle.watchedAt + awayAfter) return;
    battle.tell("skill_10111", {{"fromNick", by}, {"toNick", own.nick}});
    battle.news.back().fighter = own.id;
}

void showBlockNQueue(Call& call, Battle& battle) {
    // Has to run before watchedAt is set to now, or the player would never seem to have been away.
    tellWhoSentHimBack(battle, call.now);
    battle.watchedAt = call.now;
    call.data = wholeMap(battle);
}

void getAllPlayerList(Call& call, Battle& battle) {
    for (const Fighter& one : battle.fighters)
        if (battle.isCalled(one))
            call.data[std::to_string(one.side)].push_back(
                {{"nick", one.nick}, {"avatar_id", one.avatar}, {"level", one.level}, {"guild_id", one.side}});
}

void changeLocation(Call& call, Battle& battle) {
    if (battle.now == 0 || battle.status == StatusType::STATUS_FINISH) throw Refused{noFight};
    const WarMode::Methods& methods = battle.mode().methods;
    // Each round has its own request, and the name of the field with the place comes from that
    // request's settings.
    const auto& asked = battle.isSecondRound() ? methods.meleeChangeLocation : methods.siegeChangeLocation;
    moveHome(battle, battle.player(), field(call, asked.field));
}

// Free once the wait is over. Before that it costs gems.
void reviveNow(Call& call, Battle& battle) {
    Fighter& own = battle.player();
    if (!own.dead) throw Refused{nothingRuns};
    const data::WarSettings& settings = battle.mode().settings();
    // With a death at 100 and a wait of 60, a call at 130 pays for 30 seconds, unless reviveTime
    // has already come.
    const Time left = own.deadAt + settings.defenderRevive - call.now;
    if (call.now < reviveTime(battle, own) && left > 0)
        pay(call, Consts::AllCurrencyType::Gem, data::revivePrice(settings, static_cast<int>(left)));
    revive(battle, own);
}

// ---- marches

March& askedMarch(Call& call, Battle& battle) {
    // Every new stretch changes the id, so a request made with the id from before a turn or an
    // arrival is refused.
    const auto march = std::ranges::find(battle.marches, call.number("queueId"), &March::id);
    if (march == battle.marches.end()) throw Refused{nothingRuns};
    return *march;
}

March& ownMarch(Call& call, Battle& battle, bool staying) {
    March& march = askedMarch(call, battle);
    // Another player's march gets the same refusal as one that doesn't exist.
    if (march.fighter != battle.player().id || (march.stretch == March::staying) != staying) throw Refused{nothingRuns};
    return march;
}

void getGotoTime(Call& call, Battle& battle) {
    // All armies set out from the same home, so each gets the same time.
    for (const Army& army : battle.player().armies)
        call.data["time"][std::to_string(army.id)] = marchTime(battle.player(), field(call, "x"), field(call, "y"));
}

void gogogo(Call& call, Battle& battle) {
    Fighter& own = battle.player();
    // Only the player's own armies are searched, so nobody can send another's. The remaining
    // checks are made in order.
    const auto army = std::ranges::find(own.armies, call.number("armyId"), &Army::id);
    if (army == own.armies.end()) throw Refused{badRequest};
    order(battle, own, *army, field(call, "x"), field(call, "y"));
}

void queueBattleRet(Call& call, Battle& battle) {
    const long long id = call.number("queueId");
    const bool underWay = std::ranges::count(battle.marches, id, &March::id) > 0;
    // The result is filed under the id the march had before it arrived, so it is looked for first.
    // An id that has neither a result nor a march, such as one whose result was dropped, is
    // unknown.
    call.data = {{"battle", battle.results.contains(id) ? battle.results[id] : underWay ? notHandled : unknown}};
}

void callbackMoveQueue(Call& call, Battle& battle) {
    constexpr int orderToTurn = 21500;  // the item that calls an army back
    // An army already on its way home is refused here, before the item is taken.
    turnBack(battle, ownMarch(call, battle, false));
    takeItem(call, orderToTurn, 1);
}

void callbackStayQueue(Call& call, Battle& battle) { turnBack(battle, ownMarch(call, battle, true)); }

// The war's own item halves the rest of the way.
void acceQueue(Call& call, Battle& battle) {
    // This admits the way home as well as the way out, but not an army that stays.
    March& march = ownMarch(call, battle, false);
    const data::Quick_bug* goods = data::marchGoods(data::battleMarchSpeedUp);
    const data::Shop* good = goods && !goods->shop_id.empty() ? g_data->shop.find(goods->shop_id.front()) : nullptr;
    const Json sold = good ? triples({good->commodity_data}, 1) : Json::array();
    // Also reached if the goods or their shop row are missing, because the list is then empty.
    if (sold.empty()) throw Refused{noItem};
    const int item = sold[0][1];
    takeItem(call, item, 1);
    // With 15 seconds left, 7 are cut.
    const Time cut = (march.end - call.now) / 2;
    march.end -= cut;
    march.cuts.push_back({call.now, item, cut});
    // Only the version changes. The id stays, so the client can go on asking about the same march.
    march.version = ++battle.counter;
}

// ---- looking closer

Json unitsOf(const Army& army) {
    Json units = Json::array();
    for (const Unit& unit : army.units)
        units.push_back({{"general_id", unit.general},
                         {"general_star", unit.star},
                         {"soldier_id", unit.soldier},
                         {"soldier_num", unit.num}});
    return units;
}

void getQueueInfo(Call& call, Battle& battle) {
    // Unlike the orders, this works for any fighter's march.
    const March& march = askedMarch(call, battle);
    call.data["armyInfo"].push_back(
        {{"player_nick", battle.fighter(march.fighter)->nick}, {"army", unitsOf(armyOf(battle, march))}});
}

void spy(Call& call, Battle& battle) {
    const auto isThere = [&](const auto& thing) { return thing.x == field(call, "x") && thing.y == field(call, "y"); };
    // Buildings are searched before homes, and the first match ends the search.
    for (const Building& building : battle.buildings) {
        if (!isThere(building)) continue;
        const Fighter* holder = battle.holderOf(building);
        call.data = {
            {"nick", holder ? holder->nick : ""}, {"durability", building.durability}, {"battle_army", Json::array()}};
        for (const March* march : battle.crewOf(building))
            call.data["battle_army"].push_back(unitsOf(armyOf(battle, *march)));
        return;
    }
    for (const Fighter& one : battle.fighters) {
        if (!one.stands() || !isThere(one)) continue;
        call.data = {{"nick", one.nick}, {"durability", one.wall}, {"battle_army", Json::array()}};
        for (const Army& army : one.armies)
            if (!battle.marchOf(army)) call.data["battle_army"].push_back(unitsOf(army));
        // The key is left out of the answer when there is no reserve.
        if (one.reserve > 0) call.data["reserve_army"].push_back({{"soldier_id", anySoldier}, {"num", one.reserve}});
        return;
    }
    throw Refused{targetGone};
}

void useCatapult(Call& call, Battle& battle) { shoot(battle, battle.player(), field(call, "x"), field(call, "y")); }

void castSkill(Call& call, Battle& battle) {
    call.data = {{"notice", useSkill(battle, battle.player(), field(call, "skillId"))}};
}

// Adds a method that only one war has.
template <War war, void (*method)(Call&, Battle&)>
void only(Call& call) {
    // War and method are template arguments, so each use is a plain function of a Call that the
    // table can hold.
    withBattle(call, war, [&](Battle& battle) { method(call, battle); });
}

}  // namespace

void addOrders(Methods& methods) {
    addToBoth<enterBattlefield>(methods, "Cross/enterBattlefield");
    addToBoth<info>(methods, "Cross/battleInfo");
    addToBoth<showBlockNQueue>(methods, "Cross/showBlockNQueue");
    addToBoth<getGotoTime>(methods, "cross/getGotoTime");
    addToBoth<gogogo>(methods, "cross/gogogo");
    addToBoth<queueBattleRet>(methods, "cross/queueBattleRet");
    addToBoth<callbackMoveQueue>(methods, "cross/callbackMoveQueue");
    addToBoth<callbackStayQueue>(methods, "Cross/callbackStayQueue");
    // Keys in the table differ by case, so both spellings are entered.
    addToBoth<callbackStayQueue>(methods, "cross/callbackStayQueue");
    addToBoth<acceQueue>(methods, "cross/acceQueue");
    addToBoth<getQueueInfo>(methods, "cross/getQueueInfo");
    addToBoth<spy>(methods, "cross/spy");
    addToBoth<useCatapult>(methods, "Cross/useCatapult");
    addToBoth<castSkill>(methods, "Cross/useSkill");
    methods["Cross/getAllPlayerList"] = only<War::guild, getAllPlayerList>;
    methods["cross/changeLocation"] = only<War::guild, changeLocation>;
    methods["cross/revive"] = only<War::guild, reviveNow>;
    // One function serves both names, as changeLocation tells the rounds apart itself.
    methods["City_Battle/siegeChangeLocation"] = methods["City_Battle/meleeChangeLocation"] =
        only<War::city, changeLocation>;
    methods["City_Battle/siegeRevive"] = methods["City_Battle/meleeRevive"] = only<War::city, reviveNow>;
}

}  // namespace standin::siege
