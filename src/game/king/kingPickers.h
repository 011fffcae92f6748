#pragma once
#include <functional>

#include "game/king/kingReplies.h"

// The windows in which the king chooses people for posts and gifts, and an alliance's leader chooses the king.
namespace king {

enum OfficeType { officer = 1, slave, gift };  // `officer` and `slave` are the values of King_appoint::type

// The post or gift that the king is about to give.
struct Bestowal {
    OfficeType kind;
    int id;  // row of King_appoint or of King_gift
    Jobs jobs;
    std::function<void()> done;
};

std::string titleOf(int post);                   // empty without a post
long long timeLeft(const Jobs& jobs, int post);  // seconds until the holder may be replaced or moved

void openPicker(Bestowal bestowal);  // chooses an alliance, then one of its members
void openKingChooser();

}  // namespace king
