#pragma once
#include "state/model.h"

// The board game, "PlayerLotteryInfo".
struct PlayerLotteryInfo {
    long long id{}, player_id{};
    int free_times{}, current_position{};
    long long last_date{}, coin_num{}, jade_num{}, draw_card_id{}, create_time{};
};

// The card game that the board leads to, "PlayerDrawCard".
struct PlayerDrawCard {
    long long id{}, player_id{};
    int chest_type_id = 1;
    int is_start{};          // 1: a round runs
    std::string card_order;  // JSON text, a list of card ids
    Value open_order;
    std::map<int, int> data;  // open cards: rows of the chest table, by position
    int status{};
    long long create_time{};
};

class ZhuanPanData {
public:
    Model<PlayerLotteryInfo> board{"PlayerLotteryInfo", "Lottery/checkPlayerLotteryInfo"};
    Model<PlayerDrawCard> cards{"PlayerDrawCard", "Lottery/checkPlayerLotteryInfo"};

    void take(const Value& reply);  // stores both blocks
    bool RequestData();
    void RequestAsyData(Answered done = {});
    std::shared_ptr<const PlayerLotteryInfo> GetZhuanPanData();
    std::shared_ptr<const PlayerDrawCard> GetFanPaiData();

private:
    Patience patience_;
};

inline ZhuanPanData* g_zhuanPanData = nullptr;
