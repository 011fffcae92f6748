// The controller "science": research in the institute.
#include "core/Consts.h"
#include "data/tables.h"
#include "standin/bonuses.h"
#include "standin/controllers.h"
#include "standin/rules.h"

namespace standin {
namespace {

constexpr int Gem = Consts::AllCurrencyType::Gem;
enum Means { resources = 1, gems, items };

// A kind's record; its science_id is 0 until the first level is learnt.
Json* recordOf(Call& call, long long kind) {
    for (Json& record : call.change("PlayerScience")) {
        const long long id =
            numberIn(record, "science_id") ? numberIn(record, "science_id") : numberIn(record, "next_id");
        if (id / 100 == kind) return &record;
    }
    return nullptr;
}

int levelLearnt(Call& call, int kind) {
    const Json* record = recordOf(call, kind);
    return record ? static_cast<int>(numberIn(*record, "science_id") % 100) : 0;
}

void learn(Call& call, Json& record) {
    record["science_id"] = record["next_id"];
    const data::Science* row = g_data->science.find(numberIn(record, "science_id"));
    record["next_id"] = row ? row->next_science : 0;
    record["status"] = record["end_time"] = 0;
    if (row) grant(call, *row);
    if (Json* institute = findBy(call.change("PlayerBuild"), "origin_build_id", 10)) {
        (*institute)["status"] = 1;
        (*institute)["work_content"] = Json::array();
        (*institute)["work_begin_time"] = (*institute)["work_finish_time"] = (*institute)["need_help"] = 0;
    }
}

void begin(Call& call) {
    const int kind = static_cast<int>(call.number("scienceTypeId"));
    const data::Science* next = data::scienceAt(kind, levelLearnt(call, kind) + 1);
    if (!next) throw Refused{topResearch};
    Json* institute = findBy(call.change("PlayerBuild"), "origin_build_id", 10);
    if (!institute || numberIn(*institute, "build_level") < next->build_level) throw Refused{researchMissing};
    if ((*institute)["status"] != 1) throw Refused{alreadyResearching};
    for (const int id : data::conditionsOf(*next))
        if (!data::isLearnt(id, [&](int other) { return levelLearnt(call, other); })) throw Refused{researchMissing};

    const bool atOnce = call.number("type") == gems;
    if (atOnce)
        pay(call, Gem, data::instantGems(*next));
    else
        for (const data::Pair& cost : next->cost)
            pay(call, cost.type, data::scienceCost(cost.value, buff(call.player, "research_cost_reduce").value));

    Json* record = recordOf(call, kind);
    if (!record) record = &call.player["PlayerScience"].emplace_back(Json{{"id", kind}, {"science_id", 0}});
    (*record)["next_id"] = next->id;
    if (atOnce) return learn(call, *record);
    const std::int64_t end = call.now + data::scienceSeconds(*next, buff(call.player, "science_research_speed").value);
    record->update({{"status", 1}, {"start_time", call.now}, {"end_time", end}});
    institute->update({{"status", 3},
                       {"work_begin_time", call.now},
                       {"work_finish_time", end},
                       {"work_content", next->id},
                       {"need_help", numberIn(call.player["Guild"], "id") > 0 ? 3 : 0}});
}

void accelerate(Call& call) {
    Json* record = recordOf(call, call.number("scienceTypeId"));
    if (!record || numberIn(*record, "status") == 0) throw Refused{nothingRuns};
    std::int64_t left = numberIn(*record, "end_time") - call.now;
    if (call.number("type") == items) {
        left -= useSpeedUps(call, Consts::UseItemType::Study);
    } else {
        pay(call, Gem, gemsFor(left));
        left = 0;
    }
    if (left <= 0) {
        learn(call, *record);
        call.data = *record;
        return;
    }
    (*record)["end_time"] = call.now + left;
    call.data = *record;
    if (Json* institute = findBy(call.change("PlayerBuild"), "origin_build_id", 10))
        (*institute)["work_finish_time"] = call.now + left;
}

void finish(Call& call) {
    for (Json& record : call.change("PlayerScience"))
        if (numberIn(record, "status") > 0 && numberIn(record, "end_time") <= call.now) learn(call, record);
}

}  // namespace

void addScience(Methods& methods) {
    methods["science/begin"] = begin;
    methods["science/accelerate"] = accelerate;
    methods["science/finish"] = finish;
}

}  // namespace standin
