#pragma once
#include "standin/server.h"

namespace standin {

// What is told of a lord, of whom the map knows name and castle.
Json profileOf(Json lord, int hall);

}  // namespace standin
