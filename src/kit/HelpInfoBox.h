#pragma once
#include <optional>
#include <string_view>

// A page of explanations that a tap beside it closes.
namespace HelpInfoBox {

void show(int helpId);  // a row of Help_type
// Any text with markup; without a title of its own it is headed like every other notice.
void showForStr(std::string_view text, std::optional<std::string_view> title = {});

}  // namespace HelpInfoBox
