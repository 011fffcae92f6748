#pragma once
#include <string>

#include "kit/ui.h"
#include "state/MailMode.h"

struct Mail;

// Writes a mail from anywhere in the game.
namespace MailContentWritePop {
void open(const std::string& toNick);
void openToAlliance();  // to all its members
}  // namespace MailContentWritePop

// A scout or battle report that somebody has shared in the alliance's chat.
namespace MailSpyBattleReport {
void openShared(long long mailId);  // asks for it first, and waits
}

// Lists who attacked the city while the player was away.
namespace AttackedNotice {
void show();
}

namespace mailWindow {
void open();
}

// What others use of the mail's own helpers.
namespace MailHelper {
bool isKindOfAtk(MailType mailType);  // its owner attacked
bool isWin(const Mail& mail);
bool isAttackedWhenOffline();                                                  // and nobody has read of it yet
std::string withGuild(const std::string& shortName, const std::string& name);  // "(函谷)燕云骑"
std::string elementName(long long elementId);                                  // "" for an unknown one
void loadResIcon(Node& target, int sprite);  // takes the place of whatever was in its target
}  // namespace MailHelper
