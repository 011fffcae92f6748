#pragma once
#include "standin/server.h"

// Jobs that take time: upgrades, training, healing, research, a general's studies.
namespace standin {

// The record that holds a job, and the names of the fields with its start and its end.
struct Job {
    Json& record;
    const char *begins, *ends;
};
inline Job upgradeOf(Json& building) { return {building, "build_begin_time", "build_finish_time"}; }
inline Job workOf(Json& building) { return {building, "work_begin_time", "work_finish_time"}; }
// The record is that of a science or a general.
inline Job studyOf(Json& record) { return {record, "start_time", "end_time"}; }

void start(const Call& call, const Job& job, double seconds);
std::int64_t secondsLeft(const Call& call, const Job& job);  // refuses when the job doesn't run
void shorten(const Call& call, const Job& job, std::int64_t seconds);
// Shortens a job by the items that the request names, or ends it for gems. `items` is the kind of items that serve such
// a job (Consts::UseItemType).
void hurry(Call& call, const Job& job, int items);

enum BuildingStatus { idle = 1, raising, working };

// The work of a building beside its own growth: soldiers, traps, the wounded, research.
void beginWork(const Call& call, Json& building, double seconds, Json content);
Json endWork(Json& building);                       // returns the work's content
Json finishWork(const Call& call, Json& building);  // like endWork, but refuses while the work isn't done

// Finishes what the mill has made by now and begins the next product.
void settleMill(Call& call);

}  // namespace standin
