#pragma once
#include "data/values.h"

namespace data {

struct Starting {  // res/data/Starting.json
    int id{};
    std::string name, data;
};

struct Error_code {  // res/data/error_code.json
    int id{};
    std::string zhcn, zhtw, en;
};

struct Android_Channel {  // res/data/Android_Channel.json
    int id{};
    std::string channel_id, channel_name;
};

struct Sensitive_word {  // res/data/sensitive_word.json
    int id{};
    std::string word;
    int type{};
};

}  // namespace data
