/*
 * Returns paths from the macros ROOT and ART; ROOT must be a string literal, since "/res" is
 * joined to it.
 */
#include "programs/checkout.h"

std::string checkout::root() { return ROOT; }
std::string checkout::res() { return ROOT "/res"; }
std::string checkout::art() { return ART; }
