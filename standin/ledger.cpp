/*
 * While notes are on, keeps the state each entry had before it was first reached for, so that
 * hasChanged can compare and undo restore it.
 */
#include "standin/ledger.h"

#include <algorithm>

namespace standin {

void Ledger::note(const std::string& name) {
    // Only the first note counts: a second would record an already changed entry.
    if (!noting_ || before_.contains(name)) return;
    const auto found = entries_.find(name);
    before_.emplace(name, found == entries_.end() ? std::nullopt : std::optional(*found));
}

bool Ledger::hasChanged() const {
    return std::ranges::any_of(before_, [this](const auto& entry) {
        const auto& [name, was] = entry;
        const auto is = entries_.find(name);
        return is == entries_.end() ? was.has_value() : !was || *is != *was;
    });
}

void Ledger::undo() {
    for (auto& [name, was] : before_)
        if (was)
            entries_[name] = std::move(*was);
        else
            entries_.erase(name);
    before_.clear();
}

}  // namespace standin
