#pragma once
#include <array>

// When a map asks the server anew: on a rhythm, earlier where somebody wishes it, later while something would be
// disturbed. Wishes and blocks have levels, 1 the most urgent; a block holds back what is less urgent, and its own
// level for a part of the time. There is one of each at a level: the newest.
class MapPacing {
public:
    enum m_Lvs { one = 1, tow, three, four, five };
    struct m_Event_want {
        enum { moveView = tow, myQueueEnd = three };  // the view moved on; an own march has ended
    };
    struct m_Event_not {
        enum { aboutMyPlayAttack = tow };  // an attack is shown that concerns the player
    };

    MapPacing() { Reset(); }

    bool CheckNeedRequest() const;
    void RequestSecondsAfter(double sec, int lv);
    void CanNotRequestSecondsWithin(double sec, int lv_up, double weight = 0.618);
    void Reset();  // a request goes out

private:
    bool allowed(double now, int lv) const;

    struct Block {
        double below = -1, same = -1;  // how long less urgent levels and its own are held back
    };
    double lastRequest_ = 0;
    std::array<double, five + 1> wishes_{};  // when each is due
    std::array<Block, five + 1> blocks_{};
};
