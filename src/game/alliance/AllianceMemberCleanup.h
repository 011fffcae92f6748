#pragma once
#include <functional>

// Lets the leader expel idle members together.
namespace AllianceMemberCleanup {
void open(std::function<void()> closed = {});
}
