#pragma once
#include <array>

#include "core/vhHttpEx.h"
#include "state/model.h"

namespace data {
struct General;
}

// The generals that the tavern offers.
struct PlayerPub {
    std::vector<int> generals;  // at most 3 ids of General
    long long next_free_time{};
    int pay_day_counter{};  // number of paid refreshes today
};

class PlayerPubMode : public Model<PlayerPub> {
public:
    PlayerPubMode() : Model("PlayerPub") {}

    struct RecruitCap {
        int cap{}, base{};  // the limit with buffs, and without
    };
    RecruitCap getMaxGeneralToRecruit();  // number of generals that the player may own; 0 without a tavern
    bool isHaveGeneralToRecuite();        // whether the bag holds all pieces of a general that the tavern offers

    int getCurrentTotalStar();
    void checkHaveStarReward() { starsChanged_ = true; }  // call this when generals or claims have changed
    bool isHaveStarReward();                              // whether a reward for the total of stars can be claimed

    static const data::General* getGeneralInfoByPieceItemId(int itemId);
    static std::optional<int> getGodGeneralOriginalIdBySoulItemId(int itemId);

    // These functions wait for the server.
    void reqBuyPrisoner(int generalId);
    void reqBuyGeneral(int generalId);
    Reply reqRefresh(int type);

private:
    // Versions of buildings, generals and bag for which the answer was computed.
    std::array<unsigned, 3> recruitState_{};
    bool recruitable_ = false;
    bool starsChanged_ = true, starReward_ = false;
};

inline PlayerPubMode* g_PlayerPubMode = nullptr;
