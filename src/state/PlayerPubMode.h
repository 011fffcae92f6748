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
        int cap{}, base{};  // with and without buffs
    };
    RecruitCap getMaxGeneralToRecruit();  // how many generals the player may own; 0 without a tavern
    bool isHaveGeneralToRecuite();        // the bag holds all the pieces of a general whom the tavern offers

    int getCurrentTotalStar();
    void checkHaveStarReward() { starsChanged_ = true; }  // generals or claims have changed
    bool isHaveStarReward();                              // a reward for the total of stars can be claimed

    static const data::General* getGeneralInfoByPieceItemId(int itemId);
    static std::optional<int> getGodGeneralOriginalIdBySoulItemId(int itemId);

    // These wait.
    void reqBuyPrisoner(int generalId);
    void reqBuyGeneral(int generalId);
    Reply reqRefresh(int type);

private:
    std::array<unsigned, 3> recruitState_{};  // of buildings, generals and bag, when the answer was found
    bool recruitable_ = false;
    bool starsChanged_ = true, starReward_ = false;
};

inline PlayerPubMode* g_PlayerPubMode = nullptr;
