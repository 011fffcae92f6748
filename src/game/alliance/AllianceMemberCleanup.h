#pragma once

// Lets the leader expel idle members all at once.
namespace AllianceMemberCleanup {
void open();
}
