#pragma once
#include <array>

// Decides when a map asks the server for news. It asks regularly, earlier after a wish, and later during a block, such
// as while a battle is shown. Wishes and blocks have levels; 1 is the most urgent. A block holds back all less urgent
// levels, and its own level for part of the time (`weight`). Each level has one wish and one block; a new one replaces
// the old.
class MapPacing {
public:
    enum m_Lvs { one = 1, tow, three, four, five };
    struct m_Event_want {
        enum { moveView = tow, myQueueEnd = three };  // the view has moved; one of the player's marches has ended
    };
    struct m_Event_not {
        enum { aboutMyPlayAttack = tow };  // a battle that concerns the player is shown
    };

    MapPacing() { Reset(); }

    bool CheckNeedRequest() const;
    void RequestSecondsAfter(double sec, int lv);
    void CanNotRequestSecondsWithin(double sec, int lv_up, double weight = 0.618);
    void Reset();  // call it when a request is sent; drops all wishes and blocks

private:
    bool allowed(double now, int lv) const;

    struct Block {
        double below = -1, same = -1;  // until when less urgent levels and its own are held back
    };
    double lastRequest_ = 0;
    std::array<double, five + 1> wishes_{};  // by level: when it is due
    std::array<Block, five + 1> blocks_{};
};
