#pragma once
#include <algorithm>
#include <cstddef>
#include <memory>
#include <string_view>
#include <vector>

#include "data/record.h"

namespace data {

// The functions that the loader needs for the rows of a table. They are made in records/, so that the many tables don't
// cost compile time elsewhere.
struct Rows {
    Fields fields;
    std::size_t size;                                  // of one row, in bytes
    std::shared_ptr<void> (*make)(std::size_t count);  // makes empty rows, one behind the other
};
template <class Row>
Rows rowsOf();

class AnyTable {
public:
    AnyTable(const AnyTable&) = delete;
    AnyTable& operator=(const AnyTable&) = delete;

    std::string_view name() const { return name_; }
    std::size_t size() const { return size_; }
    bool empty() const { return size_ == 0; }
    Fields fields() const { return kind_().fields; }

    // Replaces all rows by that many empty ones. Read each in ascending order of id through at().
    void renew(std::size_t rows) { keep(kind_().make(rows), rows); }
    void* at(std::size_t index) { return static_cast<char*>(rows_.get()) + index * kind_().size; }

protected:
    AnyTable(std::vector<AnyTable*>& all, std::string_view name, Rows (*kind)()) : name_(name), kind_(kind) {
        all.push_back(this);
    }
    void keep(std::shared_ptr<void> rows, std::size_t size) {
        rows_ = std::move(rows);
        size_ = size;
    }
    const void* first() const { return rows_.get(); }

private:
    std::string_view name_;
    Rows (*kind_)();
    std::shared_ptr<void> rows_;
    std::size_t size_ = 0;
};

// A read-only table of records, ordered by id.
template <class Row>
class Table : public AnyTable {
public:
    Table(std::vector<AnyTable*>& all, std::string_view name) : AnyTable(all, name, rowsOf<Row>) {}

    // The record with that id, or null.
    const Row* find(long long id) const {
        // The ids of most tables are consecutive, so the row usually stands at the position given by its id.
        if (empty()) return nullptr;
        const long long guess = id - begin()->id;
        if (guess >= 0 && guess < end() - begin() && begin()[guess].id == id) return begin() + guess;
        const Row* row = std::lower_bound(begin(), end(), id, [](const Row& r, long long id) { return r.id < id; });
        return row != end() && row->id == id ? row : nullptr;
    }

    const Row* begin() const { return static_cast<const Row*>(first()); }
    const Row* end() const { return begin() + size(); }
    const Row& back() const { return end()[-1]; }

    // Takes rows and orders them by id; all ids must differ. For tests, since the game's tables come from files.
    void assign(std::vector<Row> rows) {
        std::ranges::sort(rows, {}, &Row::id);
        const auto kept = std::make_shared<std::vector<Row>>(std::move(rows));
        keep(std::shared_ptr<void>(kept, kept->data()), kept->size());
    }
};

}  // namespace data
