#pragma once
#include "state/model.h"

// The board game, from "PlayerLotteryInfo".
struct PlayerLotteryInfo {
    long long id{}, player_id{};
    int free_times{}, current_position{};
    long long last_date{}, coin_num{}, jade_num{}, draw_card_id{}, create_time{};
};

// The card game that the board leads to, from "PlayerDrawCard".
struct PlayerDrawCard {
    long long id{}, player_id{};
    int chest_type_id = 1;
    int is_start{};          // 1: a round is running
    std::string card_order;  // JSON text, a list of card ids
    Value open_order;
    std::map<int, int> data;  // open cards by position: ids of the chest table
    int status{};
    long long create_time{};
};

class ZhuanPanData {
public:
    Model<PlayerLotteryInfo> board{"PlayerLotteryInfo", "Lottery/checkPlayerLotteryInfo"};
    Model<PlayerDrawCard> cards{"PlayerDrawCard", "Lottery/checkPlayerLotteryInfo"};

    void take(const Value& reply);  // takes both blocks
    bool RequestData();
    void RequestAsyData(Answered done = {});
    std::shared_ptr<const PlayerLotteryInfo> GetZhuanPanData();
    std::shared_ptr<const PlayerDrawCard> GetFanPaiData();

private:
    Patience patience_;
};

inline ZhuanPanData* g_zhuanPanData = nullptr;
