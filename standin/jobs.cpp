/*
 * Keeps timed jobs as a start and an end time inside the player's own records, so a job runs for
 * as long as its end lies after call.now. Speed-ups and gems only move that end. A building's work
 * also has a status and a content, which endWork() hands out as it clears the building.
 */
#include "standin/jobs.h"

#include "standin/rules.h"

namespace standin {

void start(const Call& call, const Job& job, double seconds) {
    job.record[job.begins] = call.now;
    job.record[job.ends] = call.now + static_cast<std::int64_t>(seconds);
}

std::int64_t secondsLeft(const Call& call, const Job& job) {
    const std::int64_t left = numberIn(job.record, job.ends) - call.now;
    if (left <= 0) throw Refused{nothingRuns};
    return left;
}

void shorten(const Call& call, const Job& job, std::int64_t seconds) {
    const std::int64_t left = secondsLeft(call, job) - seconds;
    // The client takes a job for done once its last second has passed.
    job.record[job.ends] = call.now + (left > 0 ? left : -1);
}

void hurry(Call& call, const Job& job, int items) {
    // Asking for the time left first refuses a job that doesn't run before any item or gem is
    // spent.
    const std::int64_t left = secondsLeft(call, job);
    if (call.fields.contains("itemList")) return shorten(call, job, useSpeedUps(call, items));
    pay(call, Consts::AllCurrencyType::Gem, gemsFor(left));
    shorten(call, job, left);
}

void beginWork(const Call& call, Json& building, double seconds, Json content) {
    building["status"] = int(working);
    building["work_content"] = std::move(content);
    start(call, workOf(building), seconds);
}

// The exchange leaves an empty list behind, so the same content can't be collected twice.
Json endWork(Json& building) {
    building["status"] = int(idle);
    building["work_begin_time"] = building["work_finish_time"] = building["need_help"] = 0;
    return std::exchange(building["work_content"], Json::array());
}

Json finishWork(const Call& call, Json& building) {
    if (numberIn(building, "status") != working || numberIn(building, "work_finish_time") > call.now)
        throw Refused{notDone};
    return endWork(building);
}

}  // namespace standin
