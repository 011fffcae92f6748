#pragma once

struct Mail;

// A scout or battle report that somebody has shared in the alliance's chat.
namespace MailSpyBattleReport {
void open(const Mail& mailData);
void openShared(long long mailId);  // asks for it first, and waits
}  // namespace MailSpyBattleReport
