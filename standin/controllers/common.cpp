// The controllers "common" and "data": login, time, batched requests and the player's blocks.
#include "standin/alliances.h"
#include "standin/contests.h"
#include "standin/controllers.h"
#include "standin/jobs.h"
#include "standin/presence.h"
#include "standin/rules.h"

namespace standin {
namespace {

void ntpdate(Call& call) { call.data = {{"Time", call.now}, {"Time_Zone", zoneSeconds}}; }

void setOnlineTimestamp(Call& call) { call.player.hidden["online"] = call.now; }

void getValidCode(Call& call) {
    const std::string code = randomText(16);
    call.player.hidden["validCode"] = code;
    call.data = {{"valid_code", code}};
}

// Lets the player in. Another device that uses the account is logged out.
void checkPlayer(Call& call) {
    auto& hidden = call.player.hidden;
    if (!hidden.contains("validCode") || hidden["validCode"] != call.text("valid_code")) throw Refused{notLoggedIn};
    const std::string hash = randomText(32);
    const bool known = hidden.contains("entered");
    if (known) hidden["awaySince"] = lastSeen(call.player);
    hidden.erase("validCode");
    hidden.erase("inDuelUntil");
    returnArrows(call.player);
    dropUnfoughtDuel(call);
    hidden["uncalled"] = true;  // rallies that gather call the player once
    hidden["loginHash"] = hash;
    hidden["entered"] = call.now;
    call.data = {{"checkPlayer", known ? 1 : 0}, {"login_hashcode", hash}};
}

// Whether the player has answered the operators' questions.
void getPlayerQuestion(Call& call) { call.data = {{"questionnaire", 0}}; }

void combo(Call& call) {
    call.data = Json::object();
    for (const Json& part : call.fields.value("combo", Json::array())) {
        const std::string url = lowered(part.value("url", ""));
        call.data[url] = call.world.run(url, part.value("field", Json::object()), call);
    }
}

// Blocks by name. A block that the player doesn't have yet is an empty list.
void index(Call& call) {
    call.data = Json::object();
    for (const Json& name : call.fields.value("name", Json::array())) {
        const std::string block = name.get<std::string>();
        if (block == "PlayerMill") settleMill(call);  // the mill works on between requests
        call.data[block] = call.player.blocks.value(block, Json::array());
    }
}

}  // namespace

void addCommon(Methods& methods) {
    methods["common/ntpdate"] = ntpdate;
    methods["common/setOnlineTimestamp"] = setOnlineTimestamp;
    methods["common/getValidCode"] = getValidCode;
    methods["common/checkPlayer"] = checkPlayer;
    methods["common/getPlayerQuestion"] = getPlayerQuestion;
    methods["common/combo"] = combo;
}

void addData(Methods& methods) { methods["data/index"] = index; }

}  // namespace standin
