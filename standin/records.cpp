/*
 * Makes the records of buildings, generals, tasks and treasures, reads numbers out of such
 * records, and turns seconds into local dates, days and weeks. The makers begin with fixed
 * defaults and fill in what the tables know; a missing row doesn't stop them. numberIn is as
 * lenient, so that callers can compare fields without checking for them first. Times are shifted
 * by zoneSeconds before they are divided, which puts the border between days at local midnight.
 */
#include "standin/records.h"

#include <chrono>
#include <cmath>
#include <random>

#include "data/tables.h"

namespace standin {
namespace {

constexpr std::int64_t aDay = 86400;

// The hourly yield of a building in the outer fields; 0 for other buildings.
int hourlyOutput(const data::Build& build) {
    constexpr int field = 2;
    return build.build_type == field && !build.output.empty() ? build.output.front().value : 0;
}

}  // namespace

// Also serves finishUpgrade as the pattern of a building one level higher. A level that the table
// lacks gets the id kind * 1000 + level, as 12003 for kind 12 at level 3, and yields nothing.
Json buildingRecord(int id, int kind, int level, int place) {
    const data::Build* build = data::buildAt(kind, level);
    return {
        {"id", id},
        {"build_id", std::to_string(build ? build->id : kind * 1000 + level)},
        {"origin_build_id", kind},
        {"build_level", level},
        {"position", place},
        {"status", 1},
        {"queue_index", 0},
        {"build_begin_time", 0},
        {"build_finish_time", 0},
        {"work_begin_time", 0},
        {"work_finish_time", 0},
        {"work_content", Json::array()},
        {"general_id_1", 0},
        {"last_change_general_time", 0},
        {"need_help", 0},
        {"resource_start_time", 0},
        {"resource_in", build ? hourlyOutput(*build) : 0},
        {"ex_addition_end_time", 0},
    };
}

Json generalRecord(int id, int general, int level, int starLevel) {
    Json record = {
        {"id", id},
        {"general_id", general},
        {"exp", 0},
        {"lv", level},
        {"star_lv", starLevel},
        {"weapon_id", 0},
        {"armor_id", 0},
        {"horse_id", 0},
        {"zuoji_id", 0},
        {"skill_lv", 1},
        {"build_id", 0},
        {"army_id", 0},
        {"stay_start_time", 0},
        {"status", 0},
    };
    // The experience has to fit the level, since teach derives the level from the total.
    for (const data::General_exp& row : g_data->general_exp)
        if (row.general_level == level) record["exp"] = row.general_exp;
    // Without a row for this star level the rate fields are absent, and numberIn reads them as 0.
    for (const data::General_star& row : g_data->general_star) {
        if (row.general_original_id != general || row.star != starLevel) continue;
        record["force_rate"] = row.general_force_growth;
        record["intelligence_rate"] = row.general_intelligence_growth;
        record["governing_rate"] = row.general_governing_growth;
        record["charm_rate"] = row.general_charm_growth;
        record["political_rate"] = row.general_political_growth;
    }
    const data::General* config = data::generalByOriginalId(general);
    for (const char* place : {"1", "2", "3"}) {
        record[std::string("cross_skill_id_") + place] = 0;
        record[std::string("cross_skill_lv_") + place] = 0;
    }
    if (config && config->general_battle_skill > 0) {
        record["cross_skill_id_1"] = config->general_battle_skill;
        record["cross_skill_lv_1"] = 1;
    }
    // Each general has a weapon of their own from the beginning.
    if (config) record["weapon_id"] = config->general_item_id * 100;
    return record;
}

Json taskRecord(const Player& player, const data::Mission& row, const std::string& day) {
    // A main task starts with the goal 0; settleMissions raises it for tasks that count trained
    // soldiers.
    return {{"id", row.id},
            {"player_id", player.id},
            {"mission_type", row.mission_type},
            {"mission_id", row.id},
            {"current_mission_number", 0},
            {"max_mission_number", data::isMainTask(row.mission_type) ? 0 : row.mission_number},
            {"date_limit", day},
            {"status", 0},
            {"reward", ""},
            {"memo", ""}};
}

Json treasureRecord(long long id, const data::Equip_master& row, double luck) {
    Json rolled = Json::object();
    // Bonuses are cut to whole numbers and stored as text: a range of 10 to 20 with luck 0.25
    // gives 12.5 and so "12".
    for (const int skill : row.equip_skill_id)
        if (const data::Equip_skill* range = g_data->equip_skill.find(skill))
            rolled[std::to_string(skill)] = std::to_string(static_cast<int>(std::lerp(range->min, range->max, luck)));
    return {{"id", id}, {"equip_master_id", row.id}, {"status", 0}, {"position", -1}, {"equip_skill", rolled}};
}

// A missing field, null or text without leading digits gives 0, "12" gives 12, and a fraction is
// cut off.
long long numberIn(const Json& record, const char* field) {
    const auto found = record.find(field);
    if (found == record.end()) return 0;
    if (found->is_number()) return found->get<long long>();
    return found->is_string() ? std::atoll(found->get_ref<const std::string&>().c_str()) : 0;
}

// Rows without the field count as 0, so a search for 0 finds them. The pointer lasts until the
// list changes.
Json* findBy(Json& rows, const char* field, long long value) {
    for (Json& row : rows)
        if (numberIn(row, field) == value) return &row;
    return nullptr;
}

std::string randomText(int length) {
    static constexpr std::string_view letters = "abcdefghjkmnpqrstuvwxyz23456789";
    std::random_device random;
    std::string text;
    for (int i = 0; i < length; ++i) text += letters[random() % letters.size()];
    return text;
}

std::string dateText(std::int64_t now, int days) {
    using namespace std::chrono;
    // The days are added before the split into year, month and day, so month ends carry over: one
    // day after 2027-01-31 is 2027-02-01. The parameter hides the name days, hence
    // std::chrono::days in full.
    const year_month_day date{floor<std::chrono::days>(sys_seconds{seconds{now + zoneSeconds}}) +
                              std::chrono::days{days}};
    char text[32];
    std::snprintf(text, sizeof text, "%04d-%02u-%02u", int(date.year()), unsigned(date.month()), unsigned(date.day()));
    return text;
}

std::string timeText(std::int64_t time) {
    const std::int64_t local = time + zoneSeconds;
    char text[16];
    std::snprintf(text, sizeof text, " %02d:%02d:%02d", int(local / 3600 % 24), int(local / 60 % 60), int(local % 60));
    return dateText(time) + text;
}

// For 100000 and a zone of 8 hours, 128800 leaves 42400 seconds of the day, so midnight was at
// 57600. At midnight itself the result is `now`.
std::int64_t lastMidnight(std::int64_t now) { return now - (now + zoneSeconds) % aDay; }

std::int64_t weekNumber(std::int64_t now) {
    constexpr std::int64_t sinceMonday = 3 * aDay;  // the first day of the calendar was a Thursday
    // Counted from 0, day 3 was a Sunday and gives 6 / 7 = 0, while day 4, a Monday, gives 7 / 7 =
    // 1.
    return (now + zoneSeconds + sinceMonday) / (7 * aDay);
}

Json asTriples(const std::vector<data::DropTriple>& rewards) {
    Json list = Json::array();
    for (const data::DropTriple& reward : rewards) list.push_back({reward.type, reward.id, reward.num});
    return list;
}

Json triples(const std::vector<int>& drops, int level) { return asTriples(data::expandDrops(drops, level)); }

}  // namespace standin
