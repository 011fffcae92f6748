#pragma once
#include <span>

#include "standin/siege/schedule.h"

// Results of the wars: rewards, the cities' output and shops, the camp's science, titles.
namespace standin::siege {

void mailRewards(Call& call, War war, const Json& line);  // `line` is a line of the round's history
Json matchHistory(Player& player);                        // past rounds of the guild war, newest first
bool holdsCity(Player& player, long long city);           // whether the player's camp holds it
Json weeklyTask(Player& player);                          // of the player's alliance
void beginHunt(Player& player);                           // begins a new week's task
void rewardHunt(Call& call);                              // once, when enough robbers have been beaten
long long seasonLength();                                 // in rounds of the city battle
bool endsSeason(const Json& round);                       // whether this round is the season's last
std::span<const Json> seasonOf(const Json& round);        // battles of the present season
std::map<long long, int> campScores(const Json& round);   // points of each camp in that season
long long scoreOf(const Player& player);                  // the player's own score in that season
// Ends the season. Rewards that the player hasn't taken follow by mail.
void endSeason(Call& call);
std::vector<Json> campLords(long long camp, std::size_t most);  // the camp's strongest lords first
std::vector<Json> rankingOf(const Player& player, long long camp);

void addSpoils(Methods& methods);

}  // namespace standin::siege
