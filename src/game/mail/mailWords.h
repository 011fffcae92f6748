#pragma once
#include "kit/ui.h"
#include "state/MailMode.h"

// The texts of mails. The server sends facts, and the client finds the words.
namespace mailWords {

// The two lines of a mail's row.
struct Summary {
    std::string sender, title;
};
Summary summary(const Mail& mail, int category);

// An opened system mail or alliance notice.
struct Letter {
    std::string heading, text;
};
Letter systemLetter(const Mail& mail);  // the heading is the sender, or the title of a reward
Letter allianceLetter(const Mail& mail);

std::string placeText(const Value& data);  // "(X:3  Y:4)"
void showPortrait(Node& place, const Mail& mail, int category);
void showLock(Node& button, const Mail& mail);

}  // namespace mailWords
