#pragma once

// The player's mails.
namespace MailBaseLayer {
void open();
}
