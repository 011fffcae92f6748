#pragma once
#include <map>

#include "kit/BaseLayer.h"

// Nine cards over the rows of a chest. It stands in the place of the board until the player quits it.
class CardGame : public BaseWidget {
public:
    struct State {
        int chestId = 1;
        bool isStart = false;           // they are shuffled
        std::map<int, int> drawData{};  // by position, from 1: the row that an open card shows
    };
    CardGame(State state, std::function<void()> quit);

private:
    Node& card(int position) const;
    void showCard(int position);
    void changeBtn();
    void restartPai();
    void shuffle();
    void touchFanPai(int position);
    void pay(int position, int cost);
    void reveal(int position, int row, int times);
    void itemFly(const std::string& icon, Vec2 from, int times);
    void gamQuit();

    State state_;
    const std::function<void()> quit_;
};
