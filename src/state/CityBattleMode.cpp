/*
 * Answers questions about the battle for cities between camps: its round and dates, the player's
 * sign-up, who holds which city, and the camp's science. The functions work on one shared State,
 * `m`, whose models hold the server's blocks. Each answer about the sign-up passes through
 * takeSignInfo, which keeps m->signUp current. GoToBattleWorld asks for the sign-up afresh and
 * then hands over to enterBattlefield, which runs its requests one after another before the player
 * is let in.
 */
#include "state/CityBattleMode.h"

#include "core/Consts.h"
#include "core/clock.h"
#include "core/localization.h"
#include "data/tables.h"
#include "host/clock.h"
#include "host/fresh.h"
#include "state/PlayerMode.h"
#include "state/ready.h"
#include "state/war/WarState.h"

namespace CityBattleMode {
namespace {

struct State {
    Model<FirstCityBattle> firstDate{"", "city_battle/getFirstCityBattleDate"};
    Model<CityRoundInfo> round{"", "City_Battle/getRoundInfo"};
    Dated<CityOccupation> occupation{"", "city_battle/occupyInfo"};
    Dated<std::vector<CityBattleRank>> ranking{"", "city_battle/getCityBattleRank"};
    Model<std::vector<CityBattleScience>> sciences{"CityBattleScience"};
    // Empty both before the first answer and when the player has no sign-up.
    std::optional<CitySignUp> signUp;
    bool askedAside = false;  // isInBattle() has asked for the sign-up
};
constinit host::Fresh<State> m;

constexpr const char* getSignInfo = "city_battle/getSignInfo";
constexpr double freshFor = 30;

// 0 stands for no camp and also for a player who could not be loaded; callers treat both alike.
int ownCamp() {
    const auto player = g_PlayerMode->GetData();
    return player ? player->camp_id : 0;
}

Json signFields(int cityId) { return {{"cityId", cityId}, {"campId", ownCamp()}}; }

std::optional<CitySignInfo> takeSignInfo(const Reply& reply) {
    // A failure leaves the known sign-up as it was, whereas an answer without one clears it.
    if (!reply) return {};
    auto info = reply.data.as<CitySignInfo>();
    if (info.player && info.player->city_id == 0) info.player.reset();  // an empty list means that there is no sign-up
    m->signUp = info.player;
    return info;
}

// The last steps onto the map, for a player who has a place in the battle.
void enterBattlefield(std::function<void()> enter, std::function<void(const char*)> refuse) {
    // The callbacks are written in reverse: report runs first, then askBattle, then admit. If a
    // request fails, the chain ends there and neither `enter` nor `refuse` is called.
    WarState& war = warState(War::city);
    const auto admit = [&war, enter, refuse](const Reply& reply) {
        if (reply) war.IsDoorMap() || war.CanEnterMeleeRound() ? enter() : refuse("city_battle_lose");
    };
    const auto askBattle = [&war, admit](const Reply& reply) {
        if (reply) war.info.request(admit, Busy::yes);
    };
    const auto report = [&war, askBattle](const Reply& reply) {
        if (!reply || !war.player.held()) return;
        // With status 1 the request to enter is left out, and the battle's info is asked for
        // directly.
        if (war.player.held()->status == 1) return askBattle(reply);
        g_vhHttp->post(war.mode.methods.enterBattlefield, Json::object(), askBattle, Busy::yes);
    };
    war.player.request(report, Busy::yes);
}

}  // namespace

template <class Block>
bool Dated<Block>::isStale() const {
    return !this->held() || host::clock::steady() > lastReqTime_ + freshFor;
}

template <class Block>
void Dated<Block>::rebuild(const Block&) {
    // The age counts from the moment a block is taken in, not from when it was asked for.
    lastReqTime_ = host::clock::steady();
}

// The members are defined in this source file, so each block type used with Dated needs a line
// here, or it will not link.
template class Dated<CityOccupation>;
template class Dated<std::vector<CityBattleRank>>;

Model<CityRoundInfo>& round() { return m->round; }
Dated<CityOccupation>& occupation() { return m->occupation; }
Dated<std::vector<CityBattleRank>>& ranking() { return m->ranking; }
Model<std::vector<CityBattleScience>>& sciences() { return m->sciences; }

void forget() {
    // The list names the base class because the models have different types. A model added to
    // State has to be added here too, or it outlives forget().
    for (BlockModel* model :
         std::initializer_list<BlockModel*>{&m->firstDate, &m->round, &m->occupation, &m->ranking, &m->sciences})
        model->forget();
    m->signUp.reset();
    m->askedAside = false;
}

// ---- the round

bool isOpen() { return ready(m->firstDate) && m->firstDate.held()->date <= g_clock->getCurServerTime(); }

std::optional<long long> GetOpenTime() {
    if (!ready(m->firstDate)) return {};
    return m->firstDate.held()->date;
}

int GetPrepareStatus() {
    const auto info = m->round.GetData();
    return info ? info->status : Consts::CityBattleStatus::NOT_START;
}

SignOverTime GetSignOverTime() {
    const int status = GetPrepareStatus();
    // The schedule is worked out in the server's local time, and adding now - local turns it back.
    // With now 1000, local 4600 and a close at 5000, the end is 1400.
    const long long now = g_clock->getCurServerTime(), local = g_clock->getCurServerTimeWithTimezone(now);
    const data::SignUp next = data::nextSignUp(local);
    // Once sign-up is open only its end is set; before that, only the two starts are.
    if (local >= next.open) return {.end = now + next.close - local, .status = status};
    return {.start = now + next.open - local, .lordsStart = now + next.lordsOpen - local, .status = status};
}

// A known end goes first. Otherwise there is a countdown only in the lords' phase, and it runs to
// `start`, when sign-up opens for the others.
std::optional<long long> SignOverTime::runsUntil() const {
    if (end) return end;
    const bool lordsSignUp = status == Consts::CityBattleStatus::SIGN_FIRST && g_clock->getCurServerTime() > lordsStart;
    return lordsSignUp ? start : std::nullopt;
}

// ---- the player's sign-up

std::optional<CitySignUp> GetSignData() {
    // Waits for the answer. Since an empty m->signUp can also mean that there is none, a player in
    // a camp but without a sign-up is asked about on each call.
    if (!m->signUp && ownCamp() != 0) takeSignInfo(g_vhHttp->ask(getSignInfo, signFields(firstCity)));
    return m->signUp;
}

void SetSignData(std::optional<CitySignUp> signUp) { m->signUp = signUp; }

void AsyncGetSignInfo(std::function<void(const std::optional<CitySignInfo>&)> done, int cityId, Busy busy) {
    // `done` is not called in this case, so a caller that depends on it has to check the camp
    // first, as GoToBattleWorld does.
    if (ownCamp() == 0) return m->signUp.reset();
    const auto take = [done = std::move(done)](const Reply& reply) {
        const auto info = takeSignInfo(reply);
        if (done) done(info);
    };
    g_vhHttp->post(getSignInfo, signFields(cityId), take, busy);
}

bool isSign() {
    const auto signUp = GetSignData();
    return signUp && signUp->status == CitySignUp::signedUp;
}

bool isInBattle() {
    const auto player = g_PlayerMode->held();
    // Never waits for the sign-up: the request runs aside, and a later call sees its result. The
    // exchange stands last so that the flag is raised only when a request really follows; after
    // that there is no second one until forget().
    if (!m->signUp && player && player->camp_id != 0 && isOpen() && !std::exchange(m->askedAside, true))
        AsyncGetSignInfo({});
    return m->signUp && m->signUp->status == CitySignUp::signedUp && ready(m->round) &&
           m->round.held()->status == Consts::CityBattleStatus::DOING;
}

void GoToBattleWorld(std::function<void()> enter, std::function<void(const char*)> refuse) {
    if (ownCamp() == 0) return refuse("city_battle_sign_nosign");
    const auto check = [enter, refuse](const std::optional<CitySignInfo>& info) {
        // If the request failed, neither callback runs. The same holds below for a status that is
        // neither notTaken nor signedUp.
        if (!info) return;
        if (!info->player) return refuse("city_battle_sign_nosign");
        if (info->player->status == CitySignUp::notTaken) return refuse("city_battle_sign_full");
        if (info->player->status == CitySignUp::signedUp) enterBattlefield(enter, refuse);
    };
    AsyncGetSignInfo(check, firstCity, Busy::yes);
}

// ---- the cities

int GetCityCamp(int cityId) {
    // 0 when no camp holds the city, and also when there is no list.
    if (const auto held = m->occupation.GetData())
        for (const CityOccupation::Camp& camp : held->camp_data)
            if (std::ranges::count(camp.city_ids, cityId)) return camp.camp_id;
    return 0;
}

bool GetCanSignCity(int cityId) {
    const data::Country_city_map* city = g_data->country_city_map.find(cityId);
    if (!city) return false;
    const int own = ownCamp();
    std::span<const int> cities;
    // Uses what is held and requests nothing; without a block `cities` stays empty. The span
    // points into that block, so the loop has to take each camp by reference: a copy would be gone
    // before canAttackCity reads it.
    if (const auto& held = m->occupation.held())
        for (const CityOccupation::Camp& camp : held->camp_data)
            if (camp.camp_id == own) cities = camp.city_ids;
    return data::canAttackCity(*city, own, cities);
}

std::string GetCanSignCityCondition(int cityId) {
    std::string names;
    if (const data::Country_city_map* city = g_data->country_city_map.find(cityId))
        for (const data::Country_city_map* beside : data::citiesBeside(*city))
            names += (names.empty() ? "" : "，") + g_tr(beside->ctiy_name);
    // For an unknown city or one without neighbours the brackets stay empty.
    return "【" + names + "】";
}

const data::Country_city_map* GetCityMapConfig(int camp) {
    // Camp 0 means none and must not match a city whose default_belong is 0.
    for (const data::Country_city_map& city : g_data->country_city_map)
        if (camp > 0 && city.default_belong == camp) return &city;
    return nullptr;
}

std::vector<const data::Shop*> GetShopConfig(int cityId) { return data::cityShop(cityId); }

// ---- the camp's science

CityBattleScience GetServerData(int scienceType) {
    // A science that the server has not listed comes back as an entry with just its type set, so
    // callers need no check for null.
    if (const auto all = m->sciences.GetData())
        for (const CityBattleScience& science : *all)
            if (science.science_type == scienceType) return science;
    return {scienceType};
}

void UpdateServerData(const CityBattleScience& science) {
    // Without a list nothing is stored, since a list of one entry would pass for the complete one.
    if (!m->sciences.held()) return;
    // Works on a copy, so readers who still hold the old list don't see it change under them.
    auto all = std::make_shared<std::vector<CityBattleScience>>(*m->sciences.held());
    // Removing the old entry first keeps one for each type; the new one goes to the end.
    std::erase_if(*all, [&](const CityBattleScience& old) { return old.science_type == science.science_type; });
    all->push_back(science);
    m->sciences.store(std::move(all));
    m->sciences.NotificationUpdateShow();
}

}  // namespace CityBattleMode
