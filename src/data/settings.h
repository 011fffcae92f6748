#pragma once
#include <optional>
#include <string_view>

#include "data/Setting.h"
#include "data/values.h"

namespace data {

struct Starting {  // res/data/Starting.json
    int id{};
    std::string name, data;  // 37 to 40 hold their value in `name`
};

struct Error_code {  // res/data/error_code.json
    int id{};
    std::string zhcn, zhtw, en;
};

struct Android_Channel {  // res/data/Android_Channel.json
    int id{};
    std::string channel_id, channel_name;  // six digits, leading zeros kept
};

struct Sensitive_word {  // res/data/sensitive_word.json
    int id{};
    std::string word;
    int type{};
};

// The number of a global setting; 0 when the table lacks it.
double setting(Setting which);

// Where the resource bars show a resource type, counted from 1; nothing for a type that they don't show.
std::optional<int> resourcePlace(int resourceType);

// How the home city shows that many soldiers of one kind: up to six figures, the largest first.
enum class SoldierFigure { large, middle, small };
std::vector<SoldierFigure> soldierFigures(int soldiers);

// How long a rally of type 1 to 4 waits, in seconds.
int rallySeconds(int rallyType);

// The stamina that a march costs on top of the server's own figure; its key is the id of a setting, 0 costs nothing.
int marchStamina(int costKey);

// The stamina for finishing a march at once, `distance` tiles before its end.
int finishMarchStamina(double distance, bool cityBattle);

// The seal beside a city that holds so many jade seals: a sprite id; 0 when there is none.
int sealIcon(int seals);

// The two pictures of the home city's ground.
std::pair<int, int> groundImages(int hallLevel);

// What an error code of the server says in a language ("zhcn"); nothing when the code or the language is unknown.
std::optional<std::string> errorText(int code, std::string_view language);

// The download channel's name by its six-digit id; nothing when it is unknown.
std::optional<std::string> channelName(std::string_view channelId);

}  // namespace data
