#pragma once
#include "stage/node.h"
#include "state/Account.h"

// The notice that a server is under maintenance.
namespace MaintainAlertLayer {
stage::NodePtr create(std::string_view text);
void show(const ServerListEntry& server);  // shows the server's own message if it has one
std::string textOf(const ServerListEntry& server);
}  // namespace MaintainAlertLayer
