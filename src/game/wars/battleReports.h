#pragma once

// How a round and a battle ended. Each opens once, however often it is asked for.

namespace GuildWarRoundChangeView {
void show();
}
namespace GuildWarInfoView {
void show();
}
namespace CityDoorReport {
void Show();
}
namespace CityBattleFinish {
void Show();
}
