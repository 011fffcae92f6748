// What a new account begins with.
#include "standin/server.h"

namespace standin {

// Builds the lord's own block. The millions of the id give the server and the rest gives the name:
// id 3000045 yields server 3, the code C3000045 and the nick 主公45. An id below 1000000 belongs to
// server 0. Both creation and level-up time start at `now`.
void makeNewPlayer(Player& player, std::int64_t now) {
    player["Player"] = {
        {"id", player.id},
        {"server_id", player.id / 1'000'000},
        {"user_code", "C" + std::to_string(player.id)},
        {"nick", "主公" + std::to_string(player.id % 1'000'000)},
        {"avatar_id", 1},
        {"camp_id", 0},
        {"create_time", now},
        {"levelup_time", now},
        {"level", 1},
        {"current_exp", 0},
        {"next_exp", 100},
        {"power", 100},
        {"vip_level", 0},
        {"gold", 20000},
        {"food", 20000},
        {"wood", 20000},
        {"stone", 5000},
        {"iron", 5000},
        {"silver", 1000},
        {"rmb_gem", 0},
        {"gift_gem", 500},
        {"move", 100},
        {"move_max", 100},
        {"move_in_time", 0},
        {"x", 618},
        {"y", 618},
        {"is_in_map", 1},
        {"army_num", 1},
    };
}

}  // namespace standin
