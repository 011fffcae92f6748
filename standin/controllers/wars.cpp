// The controller "king": the war for the throne.
#include "data/tables.h"
#include "standin/controllers.h"
#include "standin/rules.h"

namespace standin {
namespace {

// Everybody gets the same made-up king; only the two times follow the clock.
void getInfo(Call& call) {
    call.data = {{"King",
                  {{"guild_id", 201},
                   {"guild_name", "河西盟"},
                   {"player_id", 1'003'000},
                   {"nick", "嬴疾"},
                   {"status", 0},
                   {"start_time", dateText(call.now, 5) + " 20:00:00"},
                   {"end_time", dateText(call.now, 5) + " 22:00:00"}}}};
}

void getScore(Call& call) {
    const Json& guild = call.player["Guild"];
    // The reference points into call.data, so the second entry lands in the answer too. The
    // player's alliance gets 3900 points, below the made-up 4200, and a player without an alliance
    // sees one entry.
    Json& points = call.data["GuildKingPoint"] = {{"201", {{"guild_name", "河西盟"}, {"point", 4200}}}};
    if (numberIn(guild, "id") > 0)
        points[guild["id"].dump()] = {{"guild_name", guild["name"]}, {"point", 3900}, {"guild_power", 14'600'000}};
}

}  // namespace

void addKing(Methods& methods) {
    methods["king/getinfo"] = getInfo;
    methods["king/getscore"] = getScore;
}

}  // namespace standin
