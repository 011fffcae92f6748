#pragma once

// The older tavern: three generals at a time, for gold.
namespace GeneralRecruitLayer {
void open(int buildId);  // the tavern's row of Build at its level
}
