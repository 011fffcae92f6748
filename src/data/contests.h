#pragma once
#include <functional>
#include <string>
#include <vector>

#include "data/values.h"

// The time-limited match and the archery contest.
namespace data {

struct Shoot {  // res/data/Shoot.json
    int id{}, event_id{}, desc{}, min_value{}, max_value{};
    std::string value_times;
    int event_weight{}, value_type{};
};

struct Time_Limit_Match {  // res/data/Time_Limit_Match.json
    int id{};
    Ints match_type;
    int time{};
    Ints drop_id, rank_drop_id;
    int match_show{}, help_desc{};
};

struct Time_Limit_Match_Type {  // res/data/Time_Limit_Match_Type.json
    int id{}, type{};
    std::string name;
    double point{};
    int language_id{}, help_type{}, type_desc{}, match_show{};
};

struct Time_Limit_Match_Point_drop {  // res/data/Time_Limit_Match_Point_drop.json
    int id{};
    int type{};  // 1 a score in a stage, 2 a rank in a stage, 3 a rank in the whole match
    int min_point{}, max_point{}, drop{};
};

using MatchRewards = std::vector<const Time_Limit_Match_Point_drop*>;

// The row for a kind of stage, or null.
const Time_Limit_Match_Type* matchKind(int matchType);

// The stage's three score targets, lowest first.
MatchRewards scoreTargets(const Time_Limit_Match& match);

// The rewards for the target with that score, highest first.
MatchRewards scoreRewards(const Time_Limit_Match& match, int score);

// The rewards for ranks, first place first: of one stage, and of the whole match.
MatchRewards stageRankRewards(const Time_Limit_Match& match);
MatchRewards matchRankRewards();

// How far the bar over the three targets is filled, in percent.
double scoreBar(const Time_Limit_Match& match, double score);

// Rows of the archery table. Rows 3 to 5 are the winds, rows 11 to 27 the events that happen to a general.
enum : int {
    kAngleRow = 1,
    kPowerRow = 2,
    kFirstWind = 3,
    kLastWind = 5,
    kCampRows = 6,
    kFirstEvent = 11,
    kLastEvent = 27
};

// The angle or power at which a gauge was stopped. `part` is the position on the gauge, from 0 to 1.
int gaugeValue(int row, double part);

// Draws a whole number from `least` to `most`.
using Draw = std::function<int(int least, int most)>;

// A value from the row's range; 0 without the row.
int drawnValue(int row, const Draw& draw);

// The wind after a prayer; always differs from the wind before.
int otherWind(int wind, const Draw& draw);

}  // namespace data
