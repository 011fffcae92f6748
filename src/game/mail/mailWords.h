#pragma once
#include "kit/ui.h"
#include "state/MailMode.h"

// The server sends what has happened; the words for it are the client's.
namespace mailWords {

// A mail in two lines, for its row.
struct Summary {
    std::string sender, title;
};
Summary summary(const Mail& mail, int category);

// A system mail or an alliance's notice, opened.
struct Letter {
    std::string heading, text;
};
Letter systemLetter(const Mail& mail);  // its heading is the sender, or the subject
Letter allianceLetter(const Mail& mail);

std::string placeText(const Value& data);  // "(X:3  Y:4)"
void showPortrait(Node& place, const Mail& mail, int category);
void showLock(Node& button, const Mail& mail);

}  // namespace mailWords
