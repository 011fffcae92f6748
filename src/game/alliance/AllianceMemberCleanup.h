#pragma once
#include <functional>

// Lets the leader expel idle members all at once.
namespace AllianceMemberCleanup {
void open(std::function<void()> closed = {});
}
