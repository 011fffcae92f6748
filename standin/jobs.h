#pragma once
#include "standin/server.h"

// Jobs that take their time: upgrades, training, healing, research, a general's studies.
namespace standin {

// The record that a job stands in, and the fields of its beginning and its end there.
struct Job {
    Json& record;
    const char *begins, *ends;
};
inline Job upgradeOf(Json& building) { return {building, "build_begin_time", "build_finish_time"}; }
inline Job workOf(Json& building) { return {building, "work_begin_time", "work_finish_time"}; }
inline Job studyOf(Json& record) { return {record, "start_time", "end_time"}; }  // of a science or a general

void start(const Call& call, const Job& job, double seconds);
std::int64_t secondsLeft(const Call& call, const Job& job);  // refuses when it doesn't run
void shorten(const Call& call, const Job& job, std::int64_t seconds);
// For the items that the request names, or to its end for gems. `items`: what serves such a job (Consts::UseItemType).
void hurry(Call& call, const Job& job, int items);

enum BuildingStatus { idle = 1, raising, working };

// What a building works at beside its own growth: soldiers, traps, the wounded, research.
void beginWork(const Call& call, Json& building, double seconds, Json content);
Json endWork(Json& building);                       // gives its content
Json finishWork(const Call& call, Json& building);  // the same; refuses before its time

void settleMill(Call& call);  // what it has made by now; the next product has begun

}  // namespace standin
