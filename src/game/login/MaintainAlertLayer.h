#pragma once
#include "stage/node.h"
#include "state/Account.h"

// Why a server under maintenance can't be entered.
namespace MaintainAlertLayer {
stage::NodePtr create(std::string_view text);
void show(const ServerListEntry& server);  // on the ui root, in the server's own words where it has some
std::string textOf(const ServerListEntry& server);
}  // namespace MaintainAlertLayer
