// Windows of buildings that later features will bring. A tap says so on the screen.
#include "core/localization.h"
#include "game/activity/ActivityMainLayer.h"
#include "game/city/buildingWindows.h"
#include "game/smithy/SmithyBaseLayer.h"
#include "host/log.h"
#include "kit/airBox.h"

namespace {
// The name goes only to the log; the player gets the same localized text whichever window was
// asked for.
void notOpenYet(const char* what) {
    host::warnOnce(std::string("not built yet: ") + what);
    g_airBox->show(g_tr("notOpenYet"));
}
}  // namespace

void CollegeView::open() { notOpenYet("CollegeView"); }
void FightPrepare::show() { notOpenYet("FightPrepare"); }
void BattleHallView::open() { notOpenYet("BattleHallView"); }
void MillLayer::open() { notOpenYet("MillLayer"); }
void GodGeneralEnhance::open(int) { notOpenYet("GodGeneralEnhance"); }
void SmithyBaseLayer::open(Page) { notOpenYet("SmithyBaseLayer"); }
// The two queries answer false without a message, because code may ask them without a tap. Callers
// thus see no open activity and no tip to mark.
bool ActivityMainLayer::isAnyOpen(Type) { return false; }
bool ActivityMainLayer::checkIsHaveTip(Type) { return false; }
void ActivityMainLayer::showType(Type) { notOpenYet("ActivityMainLayer"); }
