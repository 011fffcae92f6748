#pragma once
#include "core/clock.h"
#include "standin/alliances.h"
#include "standin/records.h"
#include "state/map/mapRecords.h"
#include "tests/play/in_game.h"
#include "tests/play/not_found.h"

// Steps that the tests and pictures of the alliance share.
namespace allianceSteps {

// Gives the grown account another rank. As the leader it replaces the former one.
inline void giveRank(standin::Player& player, int rank) {
    if (rank == standin::leader) (*standin::findBy(player.hidden["members"], "rank", rank))["rank"] = standin::officer;
    player["PlayerGuild"]["rank"] = rank;
    player.hidden["members"][std::to_string(player.id)]["rank"] = rank;
}
inline PreparedWorld ofRank(int rank) {
    return aGrownPlayer([rank](standin::Player& player) { giveRank(player, rank); });
}

// Taps a control of that row after scrolling it into view.
inline Person& tapIn(Play& play, std::string_view row, std::string_view control) {
    Node* found = play.find(row);
    if (!found) throw NotFound("no row " + std::string(row));
    for (Node* above = found->parent(); above; above = above->parent())
        if (auto* list = dynamic_cast<ListView*>(above)) list->showRow(list->indexOf(found));
    const Node& target = found->get(control);
    return play.tapAt(target.toWorld({target.width() / 2, target.height() / 2})).wait(0.3);
}

inline Person& agree(Play& play) { return play.wait(0.4).tap("btn_ok2").wait(0.5); }

// Sends a request of another player to the stand-in, and returns the method's result.
inline standin::Json actAs(Play& play, standin::Player& who, const char* method, const standin::Json& fields) {
    standin::Call call{play.server, who, fields, g_clock->getCurServerTime()};
    return play.server.run(method, fields, call);
}

// Adds a finished building of that page beside the player's castle.
inline BuildServerData standing(Play& play, int page, int element) {
    const standin::Json& lord = play.player()["Player"];
    actAs(play, play.player(), "guild/createGuildBuild",
          {{"type", page}, {"resource", element / 100 - 2}, {"x", lord["x"].get<int>() + 2 * page}, {"y", lord["y"]}});
    standin::Json& building = play.player().hidden["territory"][std::to_string(page)].back();
    building["finish_time"] = 1;
    play.skip(2);
    return Value::parse(play.player().hidden["territory"][std::to_string(page)].back().dump())->as<BuildServerData>();
}

}  // namespace allianceSteps
