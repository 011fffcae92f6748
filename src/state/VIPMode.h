#pragma once

namespace VIPMode {

long long getVipLeftTime();  // seconds until VIP ends; 0 or less when it isn't active

}  // namespace VIPMode
