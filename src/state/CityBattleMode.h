#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "state/model.h"

namespace data {
struct Country_city_map;
struct Shop;
}  // namespace data

struct FirstCityBattle {
    long long date{};
};

struct CityRoundInfo {
    int status = -1;  // Consts::CityBattleStatus
};

struct CitySignUp {
    enum { priority = 1, arrow, normal };
    enum { signedUp = 1, notTaken };
    int city_id{}, sign_type{}, status{};
};

// The answer to a sign-up, to its change, and to the question how it stands.
struct CitySignInfo {
    std::optional<CitySignUp> player;
    std::optional<std::map<int, std::vector<int>>> signNum;  // by camp, a count for each type; nothing once it is over
};

struct CityOccupation {
    struct Camp {
        int camp_id{};
        std::vector<int> city_ids;
        int city_number{};
        long long camp_score{};
    };
    struct Battle {
        int city_id{};
        long long start_time{};
        int win_camp{};
    };
    std::vector<Camp> camp_data;  // a camp may be missing
    std::vector<Battle> cityBattle_data;
    int remain_round{};
};

struct CityBattleRank {
    int camp_id{}, rank{}, server_id{};
    std::string guild_name, nick;
    long long score{};
};

struct CityBattleScience {
    int science_type{}, science_level{};
    long long science_exp{};
};

// The war of the three camps over the cities between them: what its windows learn from the server and share. The battle
// itself is warState(War::city); the rules that need only the tables stand in data/wars.h.
namespace CityBattleMode {

// A model that knows when its answer has grown old.
template <class Block>
class Dated : public Model<Block> {
public:
    using Model<Block>::Model;
    bool isStale() const;  // none is held, or it came more than 30 seconds ago

private:
    void rebuild(const Block&) override;
    double lastReqTime_ = 0;
};

// Each fetches with `GetData()` or `request(done, busy)`, and tells of news with `changed`.
Model<CityRoundInfo>& round();
Dated<CityOccupation>& occupation();
Dated<std::vector<CityBattleRank>>& ranking();
Model<std::vector<CityBattleScience>>& sciences();
void forget();  // another player logs in

// ---- the round
bool isOpen();                           // its first day has come. Never waits: false until that date is known
std::optional<long long> GetOpenTime();  // that day
int GetPrepareStatus();                  // Consts::CityBattleStatus; NOT_START where the server doesn't say

struct SignOverTime {
    std::optional<long long> start, end;  // start of the next general sign-up, or end of the one that runs
    long long lordsStart{};               // start of the lords' sign-up before it
    int status{};

    // End of the sign-up that runs: the lords' sign-up lasts until the general one starts. None when the server has
    // opened a sign-up outside its calendar.
    std::optional<long long> runsUntil() const;
};
SignOverTime GetSignOverTime();

// ---- the player's sign-up
constexpr int firstCity = 2001;
std::optional<CitySignUp> GetSignData();  // asks and waits while nothing is known
void SetSignData(std::optional<CitySignUp> signUp);
// `done` hears nothing where the request failed. A player without a camp asks nobody and is not called back.
void AsyncGetSignInfo(std::function<void(const std::optional<CitySignInfo>&)> done, int cityId = firstCity,
                      Busy busy = Busy::no);
bool isSign();
bool isInBattle();  // he is signed up and the battles run, as far as is known; asks aside, never waits

// Asks all that the way onto the battle map needs. `enter` runs when he may go, `refuse` with a text's key when he may
// not, and neither when a request fails.
void GoToBattleWorld(std::function<void()> enter, std::function<void(const char* why)> refuse);

// ---- the cities
int GetCityCamp(int cityId);  // who holds it; 0 nobody
bool GetCanSignCity(int cityId);
std::string GetCanSignCityCondition(int cityId);           // the cities from which it can be reached
const data::Country_city_map* GetCityMapConfig(int camp);  // its capital
std::vector<const data::Shop*> GetShopConfig(int cityId);

// ---- the camp's science
CityBattleScience GetServerData(int scienceType);  // level 0 for one that isn't learnt
void UpdateServerData(const CityBattleScience& science);

}  // namespace CityBattleMode
