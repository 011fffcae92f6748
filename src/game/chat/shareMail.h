#pragma once
#include "state/MailMode.h"

namespace ChatMode {

// Puts a link to a report into the alliance's chat; `callback` follows when the server has taken it. A battle log
// (`isHistroy`) comes as a mail with the log's `id`, whose `data` is its `detail`.
void shareMailToGuild(const Mail& mailData, bool isHistroy, std::function<void()> callback = {});

}  // namespace ChatMode
