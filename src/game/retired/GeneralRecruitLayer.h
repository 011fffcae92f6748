#pragma once

// The older tavern, which offers three generals at a time for gold.
namespace GeneralRecruitLayer {
void open(int buildId);  // `buildId` is the tavern's row in the table Build
}
