#pragma once
#include "data/values.h"

namespace data {

struct Starting {  // res/data/Starting.json
    int id{};
};

struct Error_code {  // res/data/error_code.json
    int id{};
};

struct Android_Channel {  // res/data/Android_Channel.json
    int id{};
};

struct Sensitive_word {  // res/data/sensitive_word.json
    int id{};
};

struct Zhcn {  // res/data/zhcn.json
    int id{};
};

struct Zhtw {  // res/data/zhtw.json
    int id{};
};

}  // namespace data
