#pragma once
#include <functional>

#include "data/values.h"

// The generals: their values and growth, how they are recruited, and how they become gods.
namespace data {

struct Gamble_general_soul {  // res/data/Gamble_general_soul.json
    int id{}, drop_id{};
};

// The source of a general's pieces: 0 none, 1 a monster (by id), 2 alliance shop, 3 strategy shop, 4 an activity (by
// id), 5 astrology, 6 meteors, 7 god armour.
struct PieceSource {
    int way{}, parameter{};
};

struct General {  // res/data/General.json
    int id{}, general_country{}, root_id{}, general_name{}, description{}, general_type{};
    int general_force{}, general_intelligence{}, general_governing{}, general_charm{}, general_political{};
    int general_quality{}, general_item_id{}, general_level_id{}, general_original_id{};
    int general_icon_min{}, general_icon{}, general_big_icon{}, skill_icon{};
    int max_soldier{};
    Ints general_skill;
    int general_combat_skill{}, general_duel_atk{}, general_duel_skill{}, general_duel_move{};
    int prop1{}, prop2{}, prop3{};
    int cost_gold{}, power{}, avaiable_level{}, piece_item_id{}, piece_required{}, priority{};
    std::vector<PieceSource> drop_show;
    Ints portrait_xy;
    std::string portrait_size;
    int sell_price{};
    std::vector<DropTriple> consume;
    int condition{}, general_intro{};
    int vela_res{}, vela_enemy_res{};
    std::string duel_hit_point;
    int duel_hero_max_sp{}, duel_hero_start_sp{}, duel_hero_restore_sp{};
    int weapon_type{}, soldier_type{};
    Ints general_talent_buff_id;
    std::string general_talent_value_client;
    int general_talent_description{}, general_battle_skill{}, general_item_soul{};
};

struct General_exp {  // res/data/General_exp.json
    int id{}, general_level{}, general_exp{};
};

struct General_star {  // res/data/General_star.json
    int id{}, general_original_id{}, star{};
    int general_force_growth{}, general_intelligence_growth{}, general_governing_growth{}, general_charm_growth{},
        general_political_growth{};
    std::vector<DropTriple> consume;
};

struct General_condition_type {  // res/data/general_condition_type.json
    int id{}, type{}, desc{}, para1{}, condition_icon{}, get_path{}, menu_1{}, menu_2{};
};

struct General_total_stars {  // res/data/general_total_stars.json
    int id{}, total_stars{}, drop_id{};
};

struct Legion {  // res/data/Legion.json
    int id{}, type{}, in_legion{};
};

struct Pub {  // res/data/Pub.json
    int id{};
    Ints first_drop, ordinary_drop, senior_drop;
    int time{};
    Ints gem_first_drop, gem_ordinary_drop, gem_senior_drop;
    int min{}, max{}, cost{};
};

struct General_recruit {  // res/data/General_recruit.json
    int id{};
};

struct Tables;
void indexGenerals(const Tables& tables);

inline constexpr int godQuality = 6;
inline constexpr int topStar = 15;

// Outside the tables a general is named by the original id. The ids in the tables also contain the level.
constexpr int generalConfigId(int originalId, int level = 1) { return originalId * 100 + level; }
constexpr int generalOriginalId(int configId) { return configId / 100; }

const General* generalByOriginalId(int originalId);
// The two forms of a general have the same root id. Null if that form doesn't exist.
const General* commonGeneral(int rootId);
const General* godGeneral(int rootId);
const General* generalByPiece(int itemId);
const General* generalBySoul(int itemId);

// Five star levels make one visible star: 1 to 4 stars for the levels 0 to 15.
constexpr int shownStars(int starLevel) { return starLevel / 5 + 1; }
// A god general has three slots for battle skills; slot n opens with star n + 1.
constexpr bool battleSkillOpen(int place, int starLevel) { return shownStars(starLevel) > place; }

int generalLevel(long long exp);
// Progress of the experience towards the next level, from 0 to 1; 1 at the top level.
double generalLevelShare(long long exp);

struct StarUpCost {
    std::optional<DropTriple> next;       // price of the next star level; empty at the top
    std::optional<DropTriple> next_star;  // price of all levels up to the next visible star
    std::optional<DropTriple> shown;      // the price to show; at the top that of the last level
};
StarUpCost starUpCost(int originalId, int starLevel);

// Whether a reward for the total of visible stars is reached and not yet claimed.
bool starRewardDue(int totalStars, const std::function<bool(int)>& claimed);

// The number that the condition requires: stars, generals, or the level of a building or research.
int conditionGoal(const General_condition_type& condition);

// Whether the tavern shows a general whom the player doesn't own. `owned` takes an original id.
bool tavernOffers(const General& general, int tavernLevel, const std::function<bool(int)>& owned);

struct PieceCount {
    const General* general{};
    int held{};
    bool complete() const { return held >= general->piece_required; }
};
// Sorts generals with all their pieces first, by priority; then the others by their share of pieces, then by priority.
void sortForTavern(std::vector<PieceCount>& generals);

}  // namespace data
