#pragma once
#include <string>

// Writes a mail.
namespace MailContentWritePop {
void open(const std::string& toNick);
}
