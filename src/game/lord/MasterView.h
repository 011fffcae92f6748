#pragma once

// The lord's own page: gear, talents, skills.
namespace MasterView {
void createLayer();
}
