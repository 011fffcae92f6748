#pragma once

// What the lord's tax skill brought in.
struct Tax {
    double food{}, gold{}, iron{}, stone{}, wood{};
};

// Goes to the home city, where every building of a taxed resource sends its share to the counter.
namespace taxEffect {
void show(const Tax& tax);
}
