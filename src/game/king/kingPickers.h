#pragma once
#include <functional>

#include "game/king/kingReplies.h"

// How the court chooses people.
namespace king {

enum OfficeType { officer = 1, slave, gift };  // the first two are the kinds of posts

// What the king is about to hand out.
struct Bestowal {
    OfficeType kind;
    int id;  // row of King_appoint or of King_gift
    Jobs jobs;
    std::function<void()> done;
};

std::string titleOf(int post);                   // "" for none
long long timeLeft(const Jobs& jobs, int post);  // until its holder may be replaced or moved

void openPicker(Bestowal bestowal);  // first an alliance, then one of its members
void openKingChooser();

}  // namespace king
