/*
 * Checks the JSON tables in res/data against the record types that load them, against each other
 * and against the expected shape of level ladders and ring menus. The tests share one cache,
 * reached through files(), which keeps parsed tables and sets of column values, so a lookup such
 * as "does this id exist" costs a hash search after the first use. References between tables are
 * not coded here but read from references.txt; each field listed there goes through checkField,
 * which picks the kind of check by the name of the target. Failures are mostly EXPECTs, so one run
 * reports many bad rows.
 */
#include <gtest/gtest.h>

#include <fstream>
#include <set>
#include <sstream>
#include <unordered_set>

#include "core/formula.h"
#include "data/value.h"
#include "programs/checkout.h"
#include "tests/data/fixture.h"

namespace tables_test {

// Tests of the game's own tables in res/data/.
using data::Value;

// Every number and text in a field, including nested lists and lists written as texts. With `member`, only that member
// of each entry.
void collect(std::vector<std::string>& into, const Value& field, std::optional<std::size_t> member) {
    if (field.isList()) {
        // A list whose first entry is no list is taken as a single entry, so the member is picked
        // here: with member 1, [1, 30101, 4] gives 30101, and [[1, 30101, 4], [2, 5, 1]] gives
        // 30101 and 5. The member is dropped for the inner call so that the picked value is
        // collected whole. The size test keeps an empty list from being indexed.
        if (member && field.size() > 0 && !field.at(0).isList()) return collect(into, field.at(*member), {});
        field.each([&](std::string_view, const Value& entry) { collect(into, entry, member); });
        return;
    }
    // Lists written as text are cut first at semicolons and then at commas, so "1,2;3" gives 1, 2
    // and 3. The member has no effect on them. An empty text adds nothing, while "1,,2" adds an
    // empty part that checkField skips later.
    std::istringstream parts(field.text());
    for (std::string commas; std::getline(parts, commas, ';');) {
        std::istringstream rest(commas);
        for (std::string part; std::getline(rest, part, ',');) into.push_back(part);
    }
}

// All table files as plain JSON, read once for all tests.
class Files {
public:
    const Value& operator[](const std::string& table) {
        // The empty entry is made before the file is read, so a table that is missing or doesn't
        // parse is remembered as an empty Value and not tried again. Map nodes don't move, so a
        // returned reference stays valid while other tables are loaded.
        auto [entry, isNew] = files_.try_emplace(table);
        if (!isNew) return entry->second;
        const auto text = host::files::readFile(checkout::res() + "/data/" + table + ".json");
        if (text) entry->second = Value::parse(*text).value_or(Value());
        return entry->second;
    }

    // The content of a column; "Cost" stands for "Cost.id".
    const std::unordered_set<std::string>& column(const std::string& name) {
        // Without a dot the whole name is the table and "id" the field; "Equip.kind" would read
        // the field kind of Equip. The set is filled through operator[], which loads the table if
        // no test has asked for it yet.
        auto [entry, isNew] = columns_.try_emplace(name);
        if (!isNew) return entry->second;
        const auto dot = name.find('.');
        const std::string field = dot == std::string::npos ? "id" : name.substr(dot + 1);
        (*this)[name.substr(0, dot)].each(
            [&](std::string_view, const Value& row) { entry->second.insert(row[field].text()); });
        return entry->second;
    }

private:
    std::map<std::string, Value> files_;
    // The key is the name as it was asked for, so "Cost" and "Cost.id" are kept as two equal sets.
    std::map<std::string, std::unordered_set<std::string>> columns_;
};
Files& files() {
    static Files files;
    return files;
}

// Only whether a value comes out matters, not which one. The numbers are samples, and the same
// record stands behind v, v1, v2 and allSxVar, so a formula can read a general under each of those
// names.
bool formulaWorks(const std::string& text) {
    const formula::Record general{{"force", 90},    {"intelligence", 80}, {"political", 70}, {"governing", 60},
                                  {"charm", 50},    {"lv", 30},           {"skill_lv", 5},   {"hero_wu", 90},
                                  {"hero_zhi", 80}, {"hero_zheng", 70},   {"hero_tong", 60}, {"hero_mei", 50},
                                  {"hero_lv", 30}};
    return formula::value(text, {{"star", 3.0},
                                 {"lv", 5.0},
                                 {"distance", 100.0},
                                 {"v", general},
                                 {"v1", general},
                                 {"v2", general},
                                 {"allSxVar", general}})
        .has_value();
}

// A key counts as text if it is an id in the zhcn table or a key in one of the files in text/zhcn.
// The files are gathered into one set on the first call and not read again.
bool isText(const std::string& key) {
    static const std::unordered_set<std::string> keys = [] {
        std::unordered_set<std::string> keys;
        for (const auto& file : std::filesystem::directory_iterator(checkout::res() + "/text/zhcn"))
            Value::parse(*host::files::readFile(file.path()))->each([&](std::string_view key, const Value&) {
                keys.emplace(key);
            });
        return keys;
    }();
    return files().column("zhcn").contains(key) || keys.contains(key);
}

// The table for the id of a [type, id, ...], by its type; "" where it is an amount.
using Kinds = std::map<std::int64_t, std::string>;
// The outer names are targets that references.txt can use. The same type can mean different
// tables: 2 is an Item in a prize but Equipment in a forge entry. A forge entry [3, 1000, 0]
// passes without a lookup, because its second member is an amount.
const std::map<std::string, Kinds> kindsOf = {
    {"prize",
     {{1, "Item"},
      {2, "Item"},
      {3, "General"},
      {4, "Equipment"},
      {5, "Buff_temp"},
      {7, "Equip_master"},
      {8, "Soldier"}}},
    {"forge", {{1, "Item"}, {2, "Equipment"}, {3, ""}}},
};

// Takes a single entry or a list of entries nested to whatever depth, and calls itself until the
// first member is no longer a list. With the prize kinds, [3, 12, 1] requires the id 12 in
// General.
void checkKinds(const Value& entries, const Kinds& kinds, const std::string& place) {
    if (entries.at(0).isList()) {
        entries.each([&](std::string_view, const Value& entry) { checkKinds(entry, kinds, place); });
        return;
    }
    if (entries.size() == 0) return;
    const auto table = kinds.find(entries.at(0).integer());
    // This must be an ASSERT, since the next check reads through the iterator. It leaves only the
    // current call, so the other entries of a nested list are still checked.
    ASSERT_TRUE(table != kinds.end()) << place << ": " << entries.dump() << " is of no known type";
    EXPECT_TRUE(table->second.empty() || files().column(table->second).contains(entries.at(1).text()))
        << place << ": " << entries.dump() << " is no " << table->second;
}

// The special targets come first: a name in kindsOf, then "formula". Other targets are "text" or
// the name of a column, and each collected value must be found there.
void checkField(const Value& field, const std::string& target, std::optional<std::size_t> member,
                const std::string& place) {
    if (const auto kinds = kindsOf.find(target); kinds != kindsOf.end()) return checkKinds(field, kinds->second, place);
    // A formula is evaluated as one text, because collect would cut it apart at its commas. An
    // empty formula is allowed.
    if (target == "formula") {
        EXPECT_TRUE(field.text().empty() || formulaWorks(field.text())) << place << ": " << field.text();
        return;
    }
    std::vector<std::string> values;
    collect(values, field, member);
    for (const std::string& value : values) {
        // Empty parts, "0" and negative numbers stand for "no reference" and are not looked up.
        if (value.empty() || value == "0" || value.front() == '-') continue;
        EXPECT_TRUE(target == "text" ? isText(value) : files().column(target).contains(value))
            << place << ": there is no " << target << " " << value;
    }
}

TEST(Tables, FitTheirRecords) {
    // The capture has to begin before GameTables is made, because the messages looked for below
    // are written while the tables load.
    testing::internal::CaptureStderr();
    GameTables tables;
    std::istringstream log(testing::internal::GetCapturedStderr());
    // A message about a table names its file in data/.
    for (std::string line; std::getline(log, line);) EXPECT_EQ(line.find("data/"), std::string::npos) << line;
    // Compares the number of members in each JSON row with the number of fields of the record, so
    // a column added or removed on one side only shows up here. Names are not compared in this
    // loop.
    for (const data::AnyTable* table : tables->all) {
        files()[std::string(table->name())].each([&](std::string_view row, const Value& value) {
            EXPECT_EQ(value.size(), table->fields().size()) << table->name() << ", row " << row << " has other fields";
        });
    }
}

// With n rows, finding each id from 1 to n also proves that there are no gaps, duplicates or other
// ids. The order of the rows is not checked.
TEST(Tables, CountFromOneWhereReadersWalkByPosition) {
    for (const char* table :
         {"Master", "General_exp", "general_skill_levelup", "general_total_stars", "Library", "Growth_Level_reward",
          "Growth_Number_reward", "target", "act_newbie_sign", "act_newbie_recharge", "act_newbie_cost", "City_tips",
          "Loading_desc", "Faq_Guide", "Powerup_Guide", "King_gift"})
        for (std::size_t id = 1; id <= files()[table].size(); ++id)
            EXPECT_TRUE(files().column(table).contains(std::to_string(id))) << table << " has no row " << id;
}

// Each line of references.txt names a table, then targets ending in a colon, each followed by the
// fields that point to it. In "Shop text: title hint* Item: goods[1]", title and the fields
// starting with hint must be texts, and member 1 of each entry in goods must be an Item.
TEST(Tables, PointToRowsThatStand) {
    std::ifstream lines(checkout::root() + "/tests/data/references.txt");
    ASSERT_TRUE(lines);
    for (std::string line; std::getline(lines, line);) {
        std::istringstream words(line);
        std::string table, word, target;
        // Reading the table name is part of the condition, so blank lines are skipped together
        // with the comment lines.
        if (line.starts_with('#') || !(words >> table)) continue;
        while (words >> word) {
            // A target stays in force for the following fields until the next word with a colon,
            // and starts empty on each line.
            if (word.ends_with(':')) {
                target = word.substr(0, word.size() - 1);
                continue;
            }
            std::optional<std::size_t> member;
            // The index is the one character before the bracket, so "goods[1]" gives 1 and only
            // the digits 0 to 9 can be written.
            if (word.ends_with(']')) member = word[word.size() - 2] - '0';
            // Without a bracket or star the search gives npos, and substr then keeps the whole
            // word.
            const std::string name = word.substr(0, word.find_first_of("[*"));
            const bool family = word.ends_with('*');
            files()[table].each([&](std::string_view, const Value& row) {
                const std::string place = table + " " + row["id"].text() + ", ";
                if (!family) return checkField(row[name], target, member, place + name);
                row.each([&](std::string_view field, const Value& value) {
                    if (field.starts_with(name)) checkField(value, target, member, place + std::string(field));
                });
            });
        }
    }
}

TEST(Tables, GiveRingMenusWhatARingHolds) {
    // Each table with the largest number of buttons that one of its build_menu fields may hold.
    const std::pair<const char*, std::size_t> rings[] = {
        {"Build", 6}, {"Map_build_menu", 5}, {"Marching_troops_menu", 5}};
    for (const auto& [table, most] : rings) {
        files()[table].each([&](std::string_view, const Value& row) {
            row.each([&](std::string_view field, const Value& buttons) {
                if (!field.starts_with("build_menu")) return;
                EXPECT_LE(buttons.size(), most) << table << " " << row["id"].text() << ", " << field;
            });
        });
    }
}

// The amounts in a field, which is a number or a list of [kind, amount].
std::map<std::string, double> amounts(const Value& field) {
    if (!field.isList()) return {{"", field.number()}};
    std::map<std::string, double> amounts;
    field.each([&](std::string_view, const Value& entry) {
        // [type, id, amount] is filed under its id and [kind, amount] under its kind: [[1, 30101,
        // 4]] gives 30101 with 4, and [[1, 500], [2, 300]] gives 1 with 500 and 2 with 300. If a
        // kind comes twice, the later amount replaces the earlier.
        const bool triple = entry.size() > 2;
        amounts[triple ? entry.at(1).text() : entry.at(0).text()] = entry.at(triple ? 2 : 1).number();
    });
    return amounts;
}

// Walks each table in its own order and compares a row with the previous one of the same group, so
// the levels of a group must be stored in rising order. Equal amounts pass.
TEST(Tables, NeverGetCheaperOrWeakerWithTheLevel) {
    struct Ladder {
        const char* table;
        const char* kind;  // column whose value groups the levels of one thing; "" for the whole table
        std::vector<const char*> fields;
    };
    const Ladder ladders[] = {
        {"Build", "origin_build_id", {"construction_time", "cost", "gem_cost", "power", "storage_max"}},
        {"Science", "science_type_id", {"need_time", "cost", "gem_cost", "power", "max_buff_num"}},
        {"Talent", "talent_type_id", {"power", "max_buff_num"}},
        {"Soldier", "soldier_type", {"attack", "defense", "life", "cost", "train_time", "power", "gem_cost"}},
        {"Cost", "cost_id", {"cost_num"}},
        {"Master", "", {"exp", "power", "max_general", "max_warehouse"}},
        {"General_exp", "", {"general_exp"}},
        {"General_star", "general_original_id", {"consume"}},
        {"general_skill_levelup", "", {"general_skill_exp"}},
        {"Vip", "", {"vip_exp"}},
        {"Warehouse", "", {"gold", "grain", "wood", "iron", "stone"}},
    };
    for (const auto& [table, kind, fields] : ladders) {
        // Keyed by group and field, then by kind of amount. A kind seen for the first time is
        // compared with 0, and one that a later level no longer has is not noticed.
        std::map<std::pair<std::string, std::string>, std::map<std::string, double>> before;
        files()[table].each([&](std::string_view, const Value& row) {
            for (const char* field : fields) {
                EXPECT_TRUE(row.has(field)) << table << " has no " << field;
                auto& last = before[{row[kind].text(), field}];
                for (const auto& [what, amount] : amounts(row[field])) {
                    EXPECT_GE(amount, last[what]) << table << " " << row["id"].text() << ", " << field << " " << what;
                    // Stored even after a failure, so a single drop is reported once: in 100, 150,
                    // 140, 145 only 140 fails.
                    last[what] = amount;
                }
            }
        });
    }
}

}  // namespace tables_test
