// What other modules call already and a later feature will bring. Each function gives the answer that means "nothing
// there", and is named once in the log; only what a player's tap opens says so on the screen. Each feature has a
// section, its includes too, so that taking one out touches no other.
#include "core/localization.h"
#include "host/log.h"
#include "kit/airBox.h"

namespace {

[[maybe_unused]] void missing(const char* what) { host::warnOnce(std::string("not built yet: ") + what); }

// What a player's tap was to open.
[[maybe_unused]] void notOpenYet(const char* what) {
    missing(what);
    g_airBox->show(g_tr("notOpenYet"));
}

[[maybe_unused]] stage::NodePtr noScreen(const char* what) {
    missing(what);
    return nullptr;
}

}  // namespace

