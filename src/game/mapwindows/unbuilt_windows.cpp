// Windows about the maps that later features will bring. A tap says so on the screen.
#include "core/localization.h"
#include "game/mapwindows/mapWindows.h"
#include "host/log.h"
#include "kit/airBox.h"

namespace {
// The name goes only into the log, to tell which window was asked for; the player reads the same
// text whatever was tapped. The functions below do nothing but call this, so none of them opens a
// window.
void notOpenYet(const char* what) {
    host::warnOnce(std::string("not built yet: ") + what);
    g_airBox->show(g_tr("notOpenYet"));
}
}  // namespace

void AllianceManorDescription::open(const BuildServerData&) { notOpenYet("AllianceManorDescription"); }
void AllianceManorLayer::open(int) { notOpenYet("AllianceManorLayer"); }
// Logs the same name as open, so the log does not tell which of the two was called.
void AllianceManorLayer::openToPlace(Tile) { notOpenYet("AllianceManorLayer"); }
void AllianceManorInfoLayer::open(int, const BuildServerData&) { notOpenYet("AllianceManorInfoLayer"); }
void AllianceManorResource::open(Page, const BuildServerData&) { notOpenYet("AllianceManorResource"); }
void AllianceMoveInvite::open(Tile) { notOpenYet("AllianceMoveInvite"); }
void kingInfoLayer::open() { notOpenYet("kingInfoLayer"); }
void kingEnthroneLayer::open() { notOpenYet("kingEnthroneLayer"); }
