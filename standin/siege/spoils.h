#pragma once
#include <span>

#include "standin/siege/schedule.h"

// What the wars bring: rewards, the cities' output and shops, the camp's science, titles.
namespace standin::siege {

void mailRewards(Call& call, War war, const Json& line);        // of the history
Json matchHistory(Player& player);                              // the guild war's past rounds, newest first
bool holdsCity(Player& player, long long city);                 // his camp does
Json weeklyTask(Player& player);                                // of his alliance
void beginHunt(Player& player);                                 // the task of a new week
void rewardHunt(Call& call);                                    // once, when a robber was beaten and none is missing
long long seasonLength();                                       // in rounds of the city battle
bool endsSeason(const Json& round);                             // it is the last one
std::span<const Json> seasonOf(const Json& round);              // the battles of the season that runs
std::map<long long, int> campScores(const Json& round);         // in that season
long long scoreOf(const Player& player);                        // his own in it
void endSeason(Call& call);                                     // what he hasn't taken of its rewards follows by mail
std::vector<Json> campLords(long long camp, std::size_t most);  // who fights for it, the best first
std::vector<Json> rankingOf(const Player& player, long long camp);

void addSpoils(Methods& methods);

}  // namespace standin::siege
