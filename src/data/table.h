#pragma once
#include <algorithm>
#include <cstddef>
#include <string_view>
#include <vector>

#include "data/record.h"

namespace data {

// What the loader knows of a table, whatever its rows are.
class AnyTable {
public:
    AnyTable(std::vector<AnyTable*>& all, std::string_view name) : name_(name) { all.push_back(this); }
    AnyTable(const AnyTable&) = delete;
    AnyTable& operator=(const AnyTable&) = delete;
    virtual ~AnyTable() = default;

    std::string_view name() const { return name_; }
    virtual Fields fields() const = 0;
    // Begins anew with that many empty rows, to be filled in ascending order of id; gives each row's place.
    virtual std::vector<void*> renew(std::size_t rows) = 0;

private:
    std::string_view name_;
};

// A read-only table of records, walked in ascending order of id.
template <class Row>
class Table : public AnyTable {
public:
    using AnyTable::AnyTable;

    // The record of that id, or nothing.
    const Row* find(long long id) const {
        // Most tables count up from their first id, so the row usually stands where the id says.
        if (rows_.empty()) return nullptr;
        const long long guess = id - rows_.front().id;
        if (guess >= 0 && guess < static_cast<long long>(rows_.size()) && rows_[guess].id == id) return &rows_[guess];
        auto it = std::ranges::lower_bound(rows_, id, {}, [](const Row& r) { return static_cast<long long>(r.id); });
        return it != rows_.end() && it->id == id ? &*it : nullptr;
    }

    auto begin() const { return rows_.begin(); }
    auto end() const { return rows_.end(); }
    std::size_t size() const { return rows_.size(); }
    bool empty() const { return rows_.empty(); }
    const Row& back() const { return rows_.back(); }

    // Takes the rows and puts them in order; their ids differ. For tests: the game's tables come from files.
    void assign(std::vector<Row> rows) {
        rows_ = std::move(rows);
        std::ranges::sort(rows_, {}, &Row::id);
    }

    Fields fields() const override { return fieldsOf<Row>(); }
    std::vector<void*> renew(std::size_t rows) override {
        rows_ = std::vector<Row>(rows);
        std::vector<void*> places;
        for (Row& row : rows_) places.push_back(&row);
        return places;
    }

private:
    std::vector<Row> rows_;
};

}  // namespace data
