#pragma once
#include <algorithm>
#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

namespace data {

// A read-only table of records, walked in ascending order of id.
template <class Row>
class Table {
public:
    explicit Table(std::string_view name) : name_(name) {}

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
    std::string_view name() const { return name_; }

    // Takes the rows, puts them in order and keeps the last of two with one id.
    void assign(std::vector<Row> rows) {
        std::ranges::stable_sort(rows, {}, &Row::id);
        auto out = rows.begin();
        for (auto in = rows.begin(); in != rows.end(); ++in) {
            if (out != rows.begin() && std::prev(out)->id == in->id) *std::prev(out) = std::move(*in);
            else if (out != in) *out++ = std::move(*in);
            else ++out;
        }
        rows.erase(out, rows.end());
        rows_ = std::move(rows);
    }

private:
    std::string name_;
    std::vector<Row> rows_;
};

}  // namespace data
