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
    // By camp, the number of sign-ups of each type; empty once the sign-up is over.
    std::optional<std::map<int, std::vector<int>>> signNum;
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

// The war of the three camps for the cities between them: the data that its windows get from the server and share. The
// battle itself is warState(War::city). The rules that need only the tables are in data/wars.h.
namespace CityBattleMode {

// A model that knows when its data is too old.
template <class Block>
class Dated : public Model<Block> {
public:
    using Model<Block>::Model;
    bool isStale() const;  // true without data, or if it is older than 30 seconds

private:
    void rebuild(const Block&) override;
    double lastReqTime_ = 0;
};

// Each model fetches with `GetData()` or `request(done, busy)`, and raises `changed` after each store.
Model<CityRoundInfo>& round();
Dated<CityOccupation>& occupation();
Dated<std::vector<CityBattleRank>>& ranking();
Model<std::vector<CityBattleScience>>& sciences();
void forget();  // called when another player logs in

// ---- the round
// Whether the first day of the war has come; false while that date isn't known. Never waits.
bool isOpen();
std::optional<long long> GetOpenTime();  // that first day
int GetPrepareStatus();                  // Consts::CityBattleStatus; NOT_START if the server doesn't send it

struct SignOverTime {
    std::optional<long long> start, end;  // start of the next general sign-up, or end of the running one
    long long lordsStart{};               // start of the lords' sign-up before it
    int status{};

    // End of the running sign-up. The lords' sign-up lasts until the general one starts. Empty if the server has opened
    // a sign-up outside its calendar.
    std::optional<long long> runsUntil() const;
};
SignOverTime GetSignOverTime();

// ---- the player's sign-up
constexpr int firstCity = 2001;
std::optional<CitySignUp> GetSignData();  // asks the server and waits if nothing is known
void SetSignData(std::optional<CitySignUp> signUp);
// `done` gets an empty value if the request failed. For a player without a camp there is no request, and `done` isn't
// called.
void AsyncGetSignInfo(std::function<void(const std::optional<CitySignInfo>&)> done, int cityId = firstCity,
                      Busy busy = Busy::no);
bool isSign();
// Whether the player is signed up and the battles run, as far as is known; requests missing data without waiting.
bool isInBattle();

// Requests everything that is needed to enter the battle map. Then `enter` runs if the player may enter; otherwise
// `refuse` gets the key of a text with the reason. If a request fails, neither runs.
void GoToBattleWorld(std::function<void()> enter, std::function<void(const char* why)> refuse);

// ---- the cities
int GetCityCamp(int cityId);  // camp that holds the city; 0 for none
bool GetCanSignCity(int cityId);
// Text that names the cities from which this one can be reached.
std::string GetCanSignCityCondition(int cityId);
const data::Country_city_map* GetCityMapConfig(int camp);  // the camp's capital
std::vector<const data::Shop*> GetShopConfig(int cityId);

// ---- the camp's science
CityBattleScience GetServerData(int scienceType);  // level 0 for a science that isn't learnt
void UpdateServerData(const CityBattleScience& science);

}  // namespace CityBattleMode
