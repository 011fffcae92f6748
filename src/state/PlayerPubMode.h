#pragma once
#include <array>

#include "core/vhHttpEx.h"
#include "state/model.h"

namespace data {
struct General;
}

// The tavern's offer.
struct PlayerPub {
    std::vector<int> generals;  // at most 3 rows of General
    long long next_free_time{};
    int pay_day_counter{};  // paid refreshes of today
};

class PlayerPubMode : public Model<PlayerPub> {
public:
    PlayerPubMode() : Model("PlayerPub") {}

    struct RecruitCap {
        int cap{}, base{};  // the limit with buffs, and without
    };
    RecruitCap getMaxGeneralToRecruit();  // how many generals the player may own; 0 without a tavern
    bool isHaveGeneralToRecuite();        // whether the bag holds all pieces of an offered general

    int getCurrentTotalStar();
    void checkHaveStarReward() { starsChanged_ = true; }  // call this when generals or claimed rewards have changed
    bool isHaveStarReward();                              // whether a reward for the total of stars can be claimed

    static const data::General* getGeneralInfoByPieceItemId(int itemId);
    static std::optional<int> getGodGeneralOriginalIdBySoulItemId(int itemId);

    // These functions wait for the server's answer.
    void reqBuyPrisoner(int generalId);
    void reqBuyGeneral(int generalId);
    Reply reqRefresh(int type);

private:
    std::array<unsigned, 3> recruitState_{};  // versions of buildings, generals and bag when the result was computed
    bool recruitable_ = false;
    bool starsChanged_ = true, starReward_ = false;
};

inline PlayerPubMode* g_PlayerPubMode = nullptr;
