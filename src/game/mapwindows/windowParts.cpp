#include "game/mapwindows/windowParts.h"

#include "core/Consts.h"
#include "core/clock.h"
#include "data/generals.h"
#include "doors/world.h"
#include "host/log.h"
#include "state/GeneralMode.h"

void windowParts::putIcon(Node& place, const NodePtr& icon) {
    place.removeChildren();
    icon->setScale(place.height() / icon->height());
    icon->setPosition(place.width() / 2, place.height() / 2);
    place.add(icon);
}

std::shared_ptr<DropItemView> windowParts::generalIcon(int generalId) {
    const data::General* general = GeneralMode::GetBasicInfo(generalId, 1);
    if (!general) {
        host::warnOnce("an army is led by the unknown general " + std::to_string(generalId));
        return nullptr;
    }
    auto icon = std::make_shared<DropItemView>(Consts::DropType::General, general->id, 1);
    icon->setCountEnabled(false);
    return icon;
}

double windowParts::percentPassed(long long begin, long long end) {
    if (end <= begin) return 100;
    return 100.0 * static_cast<double>(g_clock->getCurServerTime() - begin) / static_cast<double>(end - begin);
}

void windowParts::goToTile(Tile tile) {
    ArmyMap& map = currentMap();
    map.closeSmallMenu();
    map.closeInputMenu();
    map.changeBigTileIndex_Manual(tile, true);
}
