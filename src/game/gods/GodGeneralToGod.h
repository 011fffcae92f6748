#pragma once
#include "game/gods/GodPage.h"

// The page of a god whom the player lacks: what he would bring, and the three conditions for turning into him.
class GodGeneralToGod : public GodPage {
public:
    using Turned = std::function<void(const data::General& common, const data::General& god)>;

    GodGeneralToGod(const Shrine& shrine, Turned turned);
    void updateInfo() override;

protected:
    void onStarToGod();

private:
    Node& showCondition(int number, bool met, const std::string& state, const std::string& name);
    void showThing(int number, const data::DropTriple& thing, bool met, const std::string& lack,
                   std::function<void()> leave);
    void showExtraCondition();
    void onTouchIcon3();

    Turned turned_;
};
