#pragma once
#include <string>

namespace data {
struct Output_type;
struct Pair;
}  // namespace data

// The texts of a building's outputs.
namespace outputText {

double shownValue(const data::Pair& output);  // for allied armies with those that every player can take in
std::string format(const data::Output_type& type, double value);
std::string percent(double value);  // "2.5%"

}  // namespace outputText
