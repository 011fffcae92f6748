#pragma once
#include "host/http.h"
#include "standin/server.h"

// The stand-in's answer to a request, in the form of the network.
host::http::Played answer(standin::World& world, const host::http::Post& post);
