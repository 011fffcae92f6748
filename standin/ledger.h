#pragma once
#include <nlohmann/json.hpp>

#include <map>
#include <optional>
#include <string>

namespace standin {

using Json = nlohmann::json;

// A Json object that can undo changes. Read it like any Json object. To change an entry, reach for it by its name: the
// ledger then remembers the entry as it was.
class Ledger {
public:
    Ledger() = default;
    Ledger(Json entries) : entries_(std::move(entries)) {}

    Json& operator[](const std::string& name) {
        note(name);
        return entries_[name];
    }
    auto find(const std::string& name) {
        note(name);
        return entries_.find(name);
    }
    auto end() { return entries_.end(); }
    void erase(const std::string& name) {
        note(name);
        entries_.erase(name);
    }

    operator const Json&() const { return entries_; }
    friend void to_json(Json& copy, const Ledger& ledger) { copy = ledger.entries_; }
    bool operator==(const Ledger& other) const { return entries_ == other.entries_; }
    bool contains(const std::string& name) const { return entries_.contains(name); }
    const Json& operator[](const std::string& name) const { return entries_[name]; }
    const Json& at(const std::string& name) const { return entries_.at(name); }
    auto find(const std::string& name) const { return entries_.find(name); }
    auto begin() const { return entries_.begin(); }
    auto end() const { return entries_.end(); }
    auto items() const { return entries_.items(); }
    template <class Value>
    auto value(const std::string& name, Value otherwise) const {
        return entries_.value(name, std::move(otherwise));
    }

    void takeNotes(bool on) {
        noting_ = on;
        before_.clear();
    }
    bool hasChanged() const;
    void undo();

private:
    void note(const std::string& name);

    Json entries_ = Json::object();
    bool noting_ = false;
    std::map<std::string, std::optional<Json>> before_;  // nothing: the entry didn't exist
};

}  // namespace standin
