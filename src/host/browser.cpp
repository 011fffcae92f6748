#include "host/browser.h"

#include <SDL.h>

#include "host/log.h"

namespace host {
namespace {
std::function<bool(const std::string&)>& played() {
    static std::function<bool(const std::string&)> browser;
    return browser;
}
}  // namespace

bool openInBrowser(const std::string& address) {
    // The system would open files and start programs for other kinds of address.
    if (!address.starts_with("http://") && !address.starts_with("https://")) return false;
    if (played()) return played()(address);
    if (SDL_OpenURL(address.c_str()) == 0) return true;
    warn("no browser: ", SDL_GetError());
    return false;
}

void playBrowser(std::function<bool(const std::string&)> browser) { played() = std::move(browser); }

}  // namespace host
