#pragma once
#include <string>

#include "kit/ui.h"
#include "state/MailMode.h"

// The mail: letters, conversations, and reports of battles and scouts.
//
// - The server sends facts, and mailWords.h finds the words for them.
// - battleReport.h reads a battle, and reportRows.h shows it. The war hall's battle log uses both, too.
// - `MailMode` (src/state/) stores the mails of each category; MailHelper.h divides them into pages.

struct Mail;

// Writing a mail from any window.
namespace MailContentWritePop {
void open(const std::string& toNick);
void openToAlliance();  // to all members of the alliance
}  // namespace MailContentWritePop

// A scout or battle report that somebody has shared in the alliance's chat.
namespace MailSpyBattleReport {
void openShared(long long mailId);  // fetches the report first, and waits
}

// Lists the attackers of the city while the player was away.
namespace AttackedNotice {
void show();
}

namespace mailWindow {
void open();
}

// Helpers of the mail that other features use.
namespace MailHelper {
bool isKindOfAtk(MailType mailType);  // whether the owner of the mail attacked
bool isWin(const Mail& mail);
// Whether there was an attack that the player hasn't read about.
bool isAttackedWhenOffline();
std::string withGuild(const std::string& shortName, const std::string& name);  // "(函谷)燕云骑"
std::string elementName(long long elementId);                                  // "" for an unknown element
void loadResIcon(Node& target, int sprite);                                    // replaces the target's former icon
}  // namespace MailHelper
