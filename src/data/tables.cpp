/*
 * Fills the configuration tables from their JSON files and publishes them through g_data.
 * loadTables() notes path and time of each file, and builds a whole new set of tables if anything
 * differs from the last load. For each file the rows are sorted by id and then read field by
 * field, with faults logged along the way. The indexes come last, since they are built from the
 * finished rows.
 */
#include "data/tables.h"

#include <map>

#include "data/value.h"
#include "host/files.h"
#include "host/log.h"

// Null until loadTables() has run or a test has set it.
data::Tables* g_data = nullptr;

namespace data {
namespace {
using host::files::Path;

// The path of each table file, and the time of its last change.
using Sources = std::map<std::string_view, std::pair<Path, std::filesystem::file_time_type>>;

std::string fileOf(std::string_view table) { return "data/" + std::string(table) + ".json"; }

// The keys are views of the names passed to the tables' constructors. Those are string literals,
// so the result may outlive the Tables that it was made from.
Sources sources(const Tables& tables) {
    Sources found;
    for (const AnyTable* table : tables.all) {
        std::error_code ignored;
        // A table without a file gets no entry, so a file that appears or vanishes later also
        // counts as a change.
        if (const auto path = host::files::find(fileOf(table->name())))
            found[table->name()] = {*path, std::filesystem::last_write_time(*path, ignored)};
    }
    return found;
}

// Logs the faults in a table's file. Only the first few, since one mistake in a tool spoils every row.
class Faults {
public:
    explicit Faults(const AnyTable& table) : file_(fileOf(table.name())) {}
    ~Faults() {
        // With 8 faults, five are logged singly and this line reports 3 more. The object must
        // therefore live until the last row is read.
        if (count_ > shown) host::warn(file_, ": ", count_ - shown, " more faulty rows");
    }
    void add(std::size_t row, const std::string& what) {
        if (++count_ <= shown) host::warn(file_, ", row ", row, ": ", what);
    }

private:
    static constexpr std::size_t shown = 5;
    std::string file_;
    std::size_t count_ = 0;
};

struct Source {
    std::int64_t id;
    // Kept because sorting loses the position that the log messages name.
    std::size_t row;  // counted from 1, as in the file
    Element element;
};

// The rows that have an id, by ascending id. If two have the same id, the later one is used.
std::vector<Source> ordered(const Value& file, Faults& faults) {
    std::vector<Source> rows;
    std::size_t row = 0;
    file.each([&](std::string_view, const Value& value) {
        ++row;
        std::int64_t id = 0;
        // The id must also fit an int, as the records store it in one.
        if (readInteger(id, value["id"].element()) && std::in_range<int>(id))
            rows.push_back({id, row, value.element()});
        else
            faults.add(row, "no id");
    });
    // Must be stable: rows with the same id stay in file order, so the last one in the file wins
    // below. If rows 2 and 5 share an id, row 5 is used and the log names both.
    std::ranges::stable_sort(rows, {}, &Source::id);
    std::vector<Source> unique;
    for (const Source& source : rows) {
        if (unique.empty() || unique.back().id != source.id) {
            unique.push_back(source);
            continue;
        }
        faults.add(source.row, "the id " + std::to_string(source.id) + " stands in row " +
                                   std::to_string(unique.back().row) + " already");
        unique.back() = source;
    }
    return unique;
}

void load(AnyTable& table, const Path& path) {
    // This reason stands if the file gives no text at all, since nothing is parsed then.
    std::string why = "it can't be read";
    const auto text = host::files::readFile(path);
    const auto file = text ? Value::parse(*text, &why) : std::nullopt;
    if (!file || !file->isList()) {
        host::error(fileOf(table.name()), ": ", file ? "it is no list" : why);
        return;
    }
    Faults faults(table);
    const auto rows = ordered(*file, faults);
    // The rows go in by ascending id, on which the binary search in Table::find() depends.
    table.renew(rows.size());
    for (std::size_t i = 0; i < rows.size(); ++i) {
        std::string fault;
        // A row with a fault stays in the table with whatever could be read.
        readFields(table.at(i), table.fields(), rows[i].element, &fault);
        if (!fault.empty()) faults.add(rows[i].row, fault);
    }
}

void load(Tables& tables, const Sources& sources) {
    std::string missing;
    for (AnyTable* table : tables.all) {
        const auto source = sources.find(table->name());
        if (source != sources.end())
            load(*table, source->second.first);
        else
            missing.append(" ").append(table->name());
    }
    if (!missing.empty()) host::warn("Tables without a file stay empty:", missing);
}
}  // namespace

Tables::Tables() = default;
Tables::~Tables() = default;

void makeIndexes(const Tables& tables) {
    indexBuffs(tables);
    indexBuildings(tables);
    indexResearch(tables);
    indexItems(tables);
    indexTips(tables);
    indexWars(tables);
    indexGenerals(tables);
    indexSkills(tables);
}

void loadTables() {
    static std::unique_ptr<Tables> loaded;
    static Sources from;
    // Made even if nothing has changed, because its list of tables tells sources() which files to
    // look for.
    auto fresh = std::make_unique<Tables>();
    const Sources now = sources(*fresh);
    if (!loaded || now != from) {
        load(*fresh, now);
        // Destroys the previous tables, so row pointers taken from them become invalid here. Until
        // g_data is set below, it points to the destroyed tables too.
        loaded = std::move(fresh);
        from = now;
    }
    g_data = loaded.get();
    // Runs for unchanged tables as well, so the indexes refer to the loaded tables again even if
    // makeIndexes() was called for others in between.
    makeIndexes(*g_data);
}

}  // namespace data
