#pragma once
#include <optional>
#include <string_view>

#include "data/Setting.h"
#include "data/values.h"

namespace data {

struct Starting {  // res/data/Starting.json
    int id{};
    std::string name, data;  // the rows 37 to 40 have their value in `name`
};

struct Error_code {  // res/data/error_code.json
    int id{};
    std::string zhcn, zhtw, en;
};

struct Android_Channel {  // res/data/Android_Channel.json
    int id{};
    std::string channel_id, channel_name;  // six digits, with leading zeros
};

struct Sensitive_word {  // res/data/sensitive_word.json
    int id{};
    std::string word;
    int type{};
};

// The value of a global setting; 0 if the table lacks it.
double setting(Setting which);

// The position of a resource type in the resource bars, from 1; empty for a type that they don't show.
std::optional<int> resourcePlace(int resourceType);

// The figures with which the home city shows that many soldiers of one kind: up to six, the largest first.
enum class SoldierFigure { large, middle, small };
std::vector<SoldierFigure> soldierFigures(int soldiers);

// Waiting time of a rally of type 1 to 4, in seconds.
int rallySeconds(int rallyType);

// The stamina that a march costs in addition to the server's own figure. `costKey` is the id of a setting; 0 costs
// nothing.
int marchStamina(int costKey);

// The stamina for finishing a march at once, `distance` tiles before its end.
int finishMarchStamina(double distance, bool cityBattle);

// The sprite id of the seal beside a city with that many jade seals; 0 for none.
int sealIcon(int seals);

// The two pictures of the home city's ground.
std::pair<int, int> groundImages(int hallLevel);

// The text of a server's error code in a language ("zhcn"); empty if the code or the language is unknown.
std::optional<std::string> errorText(int code, std::string_view language);

// The name of a download channel by its six-digit id; empty for an unknown one.
std::optional<std::string> channelName(std::string_view channelId);

}  // namespace data
