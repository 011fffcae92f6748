#pragma once
#include <string>

namespace data {
struct Output_type;
struct Pair;
}  // namespace data

// How what a building puts out reads.
namespace outputText {

double shownValue(const data::Pair& output);  // more allies can be taken in than the building itself offers
std::string format(const data::Output_type& type, double value);
std::string percent(double value);  // "2.5%"

}  // namespace outputText
