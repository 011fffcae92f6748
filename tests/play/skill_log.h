#pragma once
#include "doors/warhall.h"
#include "stage/widgets/list_view.h"
#include "state/PlayerMode.h"
#include "tests/play/play.h"

// Opens a battle log in which gods of two attackers and of a defender used their skills. The player's god uses them in
// every way that has a sentence of its own. Returns the row of the report about it.
inline stage::Node& openLogOfSkills(Play& play) {
    standin::Json record = standin::Json::parse(R"({"id": 3, "type": "1", "is_win": "1", "detail": {"type": 1,
        "player1": {"nick": "燕云骑",
            "players": [{"nick": "燕云骑", "avatar": 1}, {"player_id": 2, "nick": "渭水老翁", "avatar": 5}],
            "godGeneralSkillArr": [
                {"gid": 10072, "para": 0.125, "oppGeneralInfo": {"gid": 10001, "pid": 3, "gid2": 10006, "pid2": 4, "flag": 1}},
                {"gid": 10072, "oppGeneralInfo": {"gid": 10001, "pid": 3, "flag": 0}},
                {"gid": 10109, "oppGeneralInfo": {"gid": 10001, "pid": 3, "flag": false}},
                {"gid": 10109, "para": 0.2, "oppGeneralInfo": {"gid": 10001, "pid": 3, "flag": true}},
                {"gid": 10106, "para": 0.3, "oppGeneralInfo": {"gid": 10006, "pid": 4}},
                {"gid": 10106, "para": 0.3, "oppGeneralInfo": {"gid": 0}},
                {"gid": 10109, "para": 0.2, "oppGeneralInfo": {}},
                {"gid": 10110, "para": 0.25, "num": 3},
                {"gid": 10098, "para": 400, "damage": 1234.9},
                {"gid": 10089, "para": 0.5, "allDead": true},
                {"gid": 10050, "para": 1500}]},
        "player2": {"nick": "桑间客",
            "players": [{"player_id": 3, "nick": "桑间客", "avatar": 7}, {"player_id": 4, "nick": "百分%s客"}],
            "godGeneralSkillArr": [{"pid": 3, "gid": 10006, "star": 3, "para": 0.1}]}}})");
    standin::Json& side = record["detail"]["player1"];
    side["players"][0]["player_id"] = play.player().id;
    for (standin::Json& skill : side["godGeneralSkillArr"]) skill.update({{"pid", play.player().id}, {"star", 6}});
    side["godGeneralSkillArr"].push_back({{"pid", 2}, {"gid", 10001}, {"star", 0}, {"para", 0.1}});
    play.server.answers["army/getbattlelogdetail"] = [record](standin::Call& call) {
        call.data["guildBattleLogDetail"] = record;
    };
    g_PlayerMode->GetData();
    BattleRecordInfoView::open(3);
    play.wait(1);

    constexpr int firstOfSkills = 4;  // rows above: sides, resources, losses and the heading
    auto& report = dynamic_cast<stage::ListView&>(*play.find("ListView_1"));
    report.showRow(firstOfSkills - 1);
    play.wait(0.1);
    return *report.row(firstOfSkills);
}
