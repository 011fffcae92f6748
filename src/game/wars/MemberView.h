#pragma once

struct CrossBasicInfo;

// Who fights for the alliance in the guild war; a manager chooses. What it learns goes into g_activityData.
namespace MemberView {
void open(const CrossBasicInfo& info);
}
