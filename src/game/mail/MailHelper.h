#pragma once

namespace MailHelper {
bool isAttackedWhenOffline();  // reports of it have come that nobody has read
}
