// The controller "science": research in the institute.
#include "core/Consts.h"
#include "data/tables.h"
#include "standin/bonuses.h"
#include "standin/controllers.h"
#include "standin/jobs.h"
#include "standin/rules.h"

namespace standin {
namespace {

// The result is null when the player has no institute, so callers test it before they write
// through it.
Json* instituteOf(Call& call) { return findBy(call.change("PlayerBuild"), "origin_build_id", 10); }

// The record of a kind of research. Its science_id is 0 until the first level is finished.
Json* recordOf(Call& call, long long kind) {
    for (Json& record : call.change("PlayerScience")) {
        // An id is the kind times 100 plus the level: 1203 is level 3 of kind 12. While science_id
        // is 0, next_id has to tell the kind, or a first research in progress would not be found.
        const long long id =
            numberIn(record, "science_id") ? numberIn(record, "science_id") : numberIn(record, "next_id");
        if (id / 100 == kind) return &record;
    }
    return nullptr;
}

// A kind without a record counts as level 0, so beginScience then looks for level 1.
int levelLearnt(Call& call, int kind) {
    const Json* record = recordOf(call, kind);
    return record ? static_cast<int>(numberIn(*record, "science_id") % 100) : 0;
}

void learn(Call& call, Json& record) {
    // The finished level must be taken from next_id before that field moves on to the following
    // level. If the table has no such row, next_id becomes 0 and nothing is granted.
    record["science_id"] = record["next_id"];
    const data::Science* row = g_data->science.find(numberIn(record, "science_id"));
    record["next_id"] = row ? row->next_science : 0;
    record["status"] = record["end_time"] = 0;
    if (row) grant(call, *row);
    // Research occupies the institute, so finishing it also frees the building.
    if (Json* institute = instituteOf(call)) endWork(*institute);
}

void finishScience(Call& call) {
    // The status test is needed because learn leaves end_time at 0, which would otherwise count as
    // long past. Research still running is left alone without a refusal.
    for (Json& record : call.change("PlayerScience"))
        if (numberIn(record, "status") > 0 && numberIn(record, "end_time") <= call.now) learn(call, record);
}

void beginScience(Call& call) {
    const int kind = static_cast<int>(call.number("scienceTypeId"));
    // No row for the next level means that the kind is fully researched.
    const data::Science* next = data::scienceAt(kind, levelLearnt(call, kind) + 1);
    if (!next) throw Refused{topResearch};
    Json* institute = instituteOf(call);
    if (!institute || numberIn(*institute, "build_level") < next->build_level) throw Refused{researchMissing};
    // An institute being raised is told apart from one busy in another way, so that each case gets
    // its own refusal. These tests and the conditions below come before any payment.
    if (numberIn(*institute, "status") == raising) throw Refused{alreadyRaising};
    if (numberIn(*institute, "status") != idle) throw Refused{alreadyResearching};
    for (const int id : data::conditionsOf(*next))
        if (!data::isLearnt(id, [&](int other) { return levelLearnt(call, other); })) throw Refused{researchMissing};

    constexpr int forGems = 2;
    const bool atOnce = call.number("type") == forGems;
    if (atOnce)
        pay(call, Consts::AllCurrencyType::Gem, data::instantGems(*next));
    else
        for (const data::Pair& cost : next->cost)
            pay(call, cost.type, data::scienceCost(cost.value, buff(call.player, "research_cost_reduce").value));

    Json* record = recordOf(call, kind);
    // A first research has no record yet. It starts with science_id 0, which stands for no
    // finished level.
    if (!record) record = &call.player["PlayerScience"].emplace_back(Json{{"id", kind}, {"science_id", 0}});
    (*record)["next_id"] = next->id;
    if (atOnce) return learn(call, *record);
    (*record)["status"] = 1;
    const int seconds = data::scienceSeconds(*next, buff(call.player, "science_research_speed").value);
    // The record and the institute get the same duration. finishScience goes by the end_time of
    // the record, not by the building.
    start(call, studyOf(*record), seconds);
    beginWork(call, *institute, seconds, next->id);
    (*institute)["need_help"] =
        numberIn(call.player["Guild"], "id") > 0 ? m_BuildNeedHelpType::research : m_BuildNeedHelpType();
}

void accelerateScience(Call& call) {
    Json* record = recordOf(call, call.number("scienceTypeId"));
    if (!record) throw Refused{nothingRuns};
    hurry(call, studyOf(*record), Consts::UseItemType::Study);
    // The building keeps its own finish time, which would stay at the old value without this copy.
    // It is copied before finishScience, because learn resets end_time to 0.
    if (Json* institute = instituteOf(call)) (*institute)["work_finish_time"] = (*record)["end_time"];
    // Completes the research at once if the shortened time is already over, so the answer shows
    // the learnt level.
    finishScience(call);
    call.data = *record;
}

}  // namespace

void addScience(Methods& methods) {
    methods["Science/begin"] = beginScience;
    methods["Science/accelerate"] = methods["science/accelerate"] = accelerateScience;
    methods["Science/finish"] = finishScience;
}

}  // namespace standin
