#pragma once

// The card of any alliance.
namespace AllianceInfoLayer {
void show(long long guildId);  // nothing for 0
}
