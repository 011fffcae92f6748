#pragma once
#include "host/http.h"

// The peer of playNetwork(), for the other users of the network.
namespace host::http {

bool hasPeer();
Played askPeer(const Post& post);

}  // namespace host::http
