#pragma once
#include <map>

#include "kit/BaseLayer.h"

// The card game: nine cards hide the rows of a chest. It replaces the board until the player quits.
class CardGame : public BaseWidget {
public:
    struct State {
        int chestId = 1;
        bool isStart = false;           // the cards are shuffled and can be opened
        std::map<int, int> drawData{};  // rows of the open cards, by position from 1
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
