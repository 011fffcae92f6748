#pragma once
#include "host/http.h"
#include "standin/server.h"

// What the stand-in says to a request, as the network brings it.
host::http::Played answer(standin::World& world, const host::http::Post& post);
