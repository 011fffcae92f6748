#pragma once
#include <string>

// Writes a mail from anywhere in the game.
namespace MailContentWritePop {
void open(const std::string& toNick);
void openToAlliance();  // to all its members
}  // namespace MailContentWritePop
