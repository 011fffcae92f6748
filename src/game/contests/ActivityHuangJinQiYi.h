#pragma once

// The rebels who march at the alliance's fortress.
namespace ActivityHuangJinQiYi {
void show();
}
