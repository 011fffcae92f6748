#pragma once
#include "data/values.h"
#include "state/model.h"

// A day of the sign-in calendar, an entry of "PlayerSignAward".
struct SignAward {
    long long id{};
    std::vector<data::DropTriple> award_item;
    int status{};  // 1: signed
    long long get_award_time{};
};

class ActSign : public Model<std::vector<SignAward>> {
public:
    ActSign() : Model("PlayerSignAward") {}
};

inline ActSign* g_actSign = nullptr;
