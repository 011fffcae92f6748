#pragma once
#include "tests/play/play.h"

// Every order that costs something is a row in one of the tables beside paid_once_test.cpp.
namespace paidOnce {

using Step = void (*)(Play&);

// `way` and `taps` are lists of words. A word is a control's name, "row/control" for a control inside a row, "box=text"
// to type a text, or "@1015" for the building at that place in the city. Questions are answered with yes.
struct Order {
    const char* method;    // in lower case
    const char* screen;    // name of a SCREEN, or null
    const char* way;       // controls from the screen to the order; used again when its window has closed
    const char* taps;      // controls that give the order
    Step prepare{};        // runs when the screen is open
    Step open{};           // replaces the screen when no taps lead there
    const char* told{};    // method that reloads data which no block contains
    bool eachTapCounts{};  // whether fast taps are meant to count one by one
};
void PrintTo(const Order& order, std::ostream* out);
std::string nameOf(const testing::TestParamInfo<Order>& info);

class PaidOnce : public testing::TestWithParam<Order> {};

}  // namespace paidOnce
