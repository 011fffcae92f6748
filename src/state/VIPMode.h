#pragma once

namespace VIPMode {

long long getVipLeftTime();  // seconds for which VIP stays active; 0 or less: it isn't

}  // namespace VIPMode
