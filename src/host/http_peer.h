#pragma once
#include "host/http.h"

// For what uses the network beside the posts: the peer that playNetwork has put in its place.
namespace host::http {

bool hasPeer();
Played askPeer(const Post& post);

}  // namespace host::http
