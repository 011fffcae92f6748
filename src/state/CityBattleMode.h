#pragma once

struct FirstCityBattle {
    long long date{};
};

// The war of the three camps over the cities between them.
namespace CityBattleMode {

bool isOpen();  // its first day has come. Never waits: false until that date is known

}
