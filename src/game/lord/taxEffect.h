#pragma once

// The resources that the lord's tax skill has brought.
struct Tax {
    double food{}, gold{}, iron{}, stone{}, wood{};
};

// Goes to the home city and lets the resources fly from their buildings to the counters.
namespace taxEffect {
void show(const Tax& tax);
}
