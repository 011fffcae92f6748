#pragma once
#include "game/gods/GodPage.h"

// The page of a god that the player doesn't own yet: its role and skill, and the three conditions for turning the
// common general into it.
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
