#pragma once
#include <functional>
#include <string>

namespace host {

// Opens a web address ("http://..." or "https://...") in the system's browser. Returns false when there is none.
bool openInBrowser(const std::string& address);

// Replaces the browser in tests: the function gets the addresses. An empty function restores the browser.
void playBrowser(std::function<bool(const std::string& address)> browser);

}  // namespace host
