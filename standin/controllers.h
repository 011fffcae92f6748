#pragma once
#include "standin/server.h"

// Each controller of the game server adds its methods; server.cpp calls them all.
namespace standin {

void addActivity(Methods& methods);
void addArmy(Methods& methods);
void addAward(Methods& methods);
void addBuild(Methods& methods);
void addChat(Methods& methods);
void addCommon(Methods& methods);
void addCross(Methods& methods);
void addData(Methods& methods);
void addGeneral(Methods& methods);
void addGuild(Methods& methods);
void addItems(Methods& methods);
void addKing(Methods& methods);
void addLookouts(Methods& methods);
void addLottery(Methods& methods);
void addMail(Methods& methods);
void addMap(Methods& methods);
void addMarket(Methods& methods);
void addMaster(Methods& methods);
void addMill(Methods& methods);
void addMission(Methods& methods);
void addOrders(Methods& methods);
void addPk(Methods& methods);
void addPlayer(Methods& methods);
void addPlayerHelp(Methods& methods);
void addPub(Methods& methods);
void addScience(Methods& methods);
void addSoldier(Methods& methods);
void addSpeedUps(Methods& methods);
void addTrap(Methods& methods);
void addWall(Methods& methods);

// Says something on a channel to everybody who hears it.
void say(World& world, Player& speaker, const std::string& channel, Json item, std::int64_t now);

// Two alliances invite a player who has none, once.
void inviteIntoAlliance(World& world, Player& player);

}  // namespace standin
