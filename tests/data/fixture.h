#pragma once
#include "data/tables.h"
#include "host/files.h"
#include "programs/checkout.h"

// Replaces g_data by tables of the test during its lifetime:
//
//     OwnTables tables;
//     tables->cost.assign({{.id = 1, .cost_id = 2005}});
//     tables.ready();  // builds the indexes; needed if a rule searches by anything but the id
class OwnTables {
public:
    OwnTables() { g_data = &tables_; }
    ~OwnTables() {
        g_data = before_;
        if (before_)
            data::makeIndexes(*before_);
        else
            data::makeIndexes(data::Tables());
    }
    OwnTables(const OwnTables&) = delete;

    data::Tables* operator->() { return &tables_; }
    void ready() { data::makeIndexes(tables_); }

private:
    data::Tables* before_ = g_data;
    data::Tables tables_;
};

// The game's own tables.
struct GameTables {
    GameTables() {
        host::files::appendSearchPath(checkout::res());
        data::loadTables();
    }
    data::Tables* operator->() const { return g_data; }
};
