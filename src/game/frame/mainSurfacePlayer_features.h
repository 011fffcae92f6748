#pragma once
#include <span>
#include <vector>

#include "kit/OverlayPart.h"

// The buttons of the top bar that open the game's features. The map, the player's level and the running events decide
// which of them are visible. The visible ones stand in rows of five, from right to left.
class FeatureButtons {
public:
    explicit FeatureButtons(OverlayNode& bar);

    void show();  // updates which buttons are visible. Uses only data that is there, and never waits for the server
    void hideSign();
    void updateCrossIcon();
    void showActivityBtnEffect(bool isShow);

private:
    struct Feature;
    struct Button {
        const Feature* feature;
        Node* node;
        Node* glow = nullptr;
    };
    static std::span<const Feature> all();

    Button& button(std::string_view name);
    void glow(Button& button, bool isShow);
    void follow();
    void updateOnlineReward();
    void countDown(long long end);
    void btnSort();

    OverlayNode& bar_;
    std::vector<Button> buttons_;
    stage::Vec2 anchor_;  // position of the first button
    int countdown_ = 0;
};
