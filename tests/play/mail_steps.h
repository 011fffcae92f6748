#pragma once
#include "game/mail/MailBaseLayer.h"
#include "game/mail/MailListItem.h"
#include "tests/play/play.h"

// Steps in the mail window that its tests and pictures share.
namespace mailSteps {

inline ListView& list(Play& play) { return dynamic_cast<ListView&>(*play.find("ListView_mails")); }
inline MailListItem& row(Play& play, int index) { return dynamic_cast<MailListItem&>(*list(play).rows().at(index)); }

inline void open(Play& play, int category) {
    MailBaseLayer::openAt(category);
    play.wait(0.3);
}

// Drags a list far beyond its end and releases it.
inline void pull(Play& play, ListView& list, bool down) {
    list.setPlace(down ? list.topPlace() : list.bottomPlace());
    const Vec2 from = list.toWorld({list.width() / 2, list.height() / 2});
    stage::director().touchBegin(0, from);
    for (int step = 1; step <= 10; ++step) stage::director().touchMove(0, from + Vec2{0, (down ? -90.0 : 90.0) * step});
    play.wait(0.2);
    stage::director().touchEnd(0, from + Vec2{0, down ? -900.0 : 900.0});
    play.wait(1.5);
}

inline void tapIn(Play& play, Node& row, const char* control) {
    const Node& target = row.get(control);
    play.tapAt(target.toWorld({target.width() / 2, target.height() / 2})).wait(0.1);
}

// Turns pages until a mail of that type is listed, and opens it.
inline void read(Play& play, int category, MailType type) {
    open(play, category);
    for (int index = 0;; ++index) {
        if (index == list(play).count()) pull(play, list(play), false);
        if (row(play, index).mail().type != type) continue;
        list(play).showRow(index);
        return tapIn(play, row(play, index), "open");
    }
}

}  // namespace mailSteps
