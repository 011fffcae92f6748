#pragma once

// The windows that the top bar's buttons open.
namespace activity_signAward {  // the gifts for signing in day by day
void open();
}
namespace ActivityLimitedReward {  // the gift for staying online
void createLayer();
}
namespace ActivityJadeMainLayer {  // the hunt for the jade
void open();
}
namespace ActivityHuangJinQiYi {  // the rebels who march at the alliance's fortress
void show();
}
namespace strongholdFindView {  // where a stronghold can be taken
void open();
}
namespace RankView {  // the rankings of players and alliances
void open();
}
namespace CityMap {  // the war of the camps
void open();
}
