#pragma once
#include <optional>
#include <string_view>

// A page of explanations. A tap beside it closes it.
namespace HelpInfoBox {

void show(int helpId);  // id of a row of Help_type
// Shows a text with markup. Without a title it gets the usual one of notices.
void showForStr(std::string_view text, std::optional<std::string_view> title = {});

}  // namespace HelpInfoBox
