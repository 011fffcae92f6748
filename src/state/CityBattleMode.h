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

// The answer to a sign-up, to a change of it, and to a question about it.
struct CitySignInfo {
    std::optional<CitySignUp> player;
    std::optional<std::map<int, std::vector<int>>> signNum;  // camp -> sign-ups of each type; none after the sign-up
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

// The server's data on the war of the three camps for the cities between them, shared by the windows of that war. The
// battle itself is in warState(War::city), and rules that need only the tables are in data/wars.h.
namespace CityBattleMode {

// A model that knows how old its data is.
template <class Block>
class Dated : public Model<Block> {
public:
    using Model<Block>::Model;
    bool isStale() const;  // true without data, or when it is older than 30 seconds

private:
    void rebuild(const Block&) override;
    double lastReqTime_ = 0;
};

// Each is fetched with `GetData()` or `request(done, busy)`, and raises `changed` when new data has come.
Model<CityRoundInfo>& round();
Dated<CityOccupation>& occupation();
Dated<std::vector<CityBattleRank>>& ranking();
Model<std::vector<CityBattleScience>>& sciences();
void forget();  // for the login of another player

// ---- the round
bool isOpen();  // whether the first battle's day has come. Never waits; false while it is unknown
std::optional<long long> GetOpenTime();  // the first battle's day
int GetPrepareStatus();                  // Consts::CityBattleStatus; NOT_START without an answer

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
std::optional<CitySignUp> GetSignData();  // waits for the server when nothing is known yet
void SetSignData(std::optional<CitySignUp> signUp);
// `done` gets an empty answer when the request fails. For a player without a camp nothing is asked and `done` isn't
// called.
void AsyncGetSignInfo(std::function<void(const std::optional<CitySignInfo>&)> done, int cityId = firstCity,
                      Busy busy = Busy::no);
bool isSign();
// Whether the player is signed up and the battles run. Never waits: answers from what is known, and asks the server in
// the background when that isn't enough.
bool isInBattle();

// Fetches everything that the battle map needs. Calls `enter` if the player may enter it, `refuse` with the key of a
// text if not, and neither if a request fails.
void GoToBattleWorld(std::function<void()> enter, std::function<void(const char* why)> refuse);

// ---- the cities
int GetCityCamp(int cityId);  // the camp that holds the city; 0 for none
bool GetCanSignCity(int cityId);
std::string GetCanSignCityCondition(int cityId);           // names of the cities from which it can be reached
const data::Country_city_map* GetCityMapConfig(int camp);  // the camp's capital
std::vector<const data::Shop*> GetShopConfig(int cityId);

// ---- the camp's science
CityBattleScience GetServerData(int scienceType);  // level 0 for a science that isn't learnt yet
void UpdateServerData(const CityBattleScience& science);

}  // namespace CityBattleMode
