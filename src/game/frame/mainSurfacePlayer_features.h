#pragma once
#include <span>
#include <vector>

#include "kit/OverlayPart.h"

// The top bar's buttons that open the game's features. Which of them show depends on the map, on the player's level and
// on what is going on; those that do stand in rows of five, from the right.
class FeatureButtons {
public:
    explicit FeatureButtons(OverlayNode& bar);

    void show();  // as things are now. It never waits for the server: what isn't known yet shows later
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
    stage::Vec2 anchor_;  // the first place
    int countdown_ = 0;
};
