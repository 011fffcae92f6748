#pragma once
#include <functional>
#include <string>

namespace host {

// Hands a web address ("http://..." or "https://...") to the system's browser. False when it took none.
bool openInBrowser(const std::string& address);

// Tests hear the addresses instead; nothing: the real browser again.
void playBrowser(std::function<bool(const std::string& address)> browser);

}  // namespace host
