#pragma once
#include "game/activity/ActivityPage.h"
#include "game/activity/replies.h"
#include "stage/armature.h"

// The big wheel with ten prizes. It is turned once or ten times, and chests reward the number of turns.
class WheelView : public ActivityPage {
public:
    WheelView();

private:
    void fetch();
    void showWheel(std::int64_t end);
    void showProgress(const activity::Progress& progress);
    void showChest(Node& chest, int threshold, const activity::Progress& progress);
    void claim(int threshold);

    void play(int times);
    void spin(int times, const Value& result);
    void endSpin(int times);
    void onExit() override;

    std::optional<activity::Wheel> settings_;
    stage::Armature* lights_;
    Node* mask_ = nullptr;
    activity::Drops won_;  // prizes of the running spin
    bool inAction_ = false;
};
