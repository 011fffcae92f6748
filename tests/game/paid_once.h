#pragma once
#include "tests/play/play.h"

// Every order that costs something is a row in one of the tables beside paid_once_test.cpp.
namespace paidOnce {

using Step = void (*)(Play&);

// `way` and `taps` are words: a control's name; "row/control", one inside another; "box=text", typed; "@1015", the
// building at that place of the city. Questions are answered with yes.
struct Order {
    const char* method;    // in lower case
    const char* screen;    // of the gallery, or none
    const char* way;       // from there to the order; gone again when its window has closed
    const char* taps;      // those that give it
    Step prepare{};        // once the screen shows
    Step open{};           // the way's first stretch, where no tap leads there
    const char* told{};    // the method that tells the page what no block does
    bool eachTapCounts{};  // it is meant to be tapped fast
};
void PrintTo(const Order& order, std::ostream* out);
std::string nameOf(const testing::TestParamInfo<Order>& info);

class PaidOnce : public testing::TestWithParam<Order> {};

}  // namespace paidOnce
