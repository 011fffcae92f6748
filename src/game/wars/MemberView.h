#pragma once

struct CrossBasicInfo;

// The members who fight for the alliance in the guild war. A manager can choose them. Replies are stored in
// g_activityData.
namespace MemberView {
void open(const CrossBasicInfo& info);
}
