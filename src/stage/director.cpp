/*
 * Advances the running scene frame by frame and releases what has left it. A step moves the
 * actions and timers of the nodes in busy_, closes the holes that finished nodes left there, and
 * then empties gone_. A listed node keeps its index in busy_ as `place`, and changes to the list
 * must keep the two in agreement.
 */
#include "stage/director.h"

#include "stage/inside.h"
#include "stage/running.h"

namespace stage {

Director& director() {
    static Director& one = *new Director;  // never destroyed, because nodes that outlive main() still report to it
    return one;
}

// ---- the scene

void Director::replaceScene(NodePtr scene) {
    if (scene && scene->parent_) scene->detach();
    // scene_ changes first, so callbacks of the leaving scene already find the new one.
    const NodePtr before = std::exchange(scene_, scene);
    if (before == scene) return;
    if (before) {
        before->startExit();
        before->exit();
        before->cleanup();
        gone_.push_back({before, nullptr, 0, 0});
    }
    if (!scene || scene_ != scene) return;  // the leaving scene may have set yet another one
    scene->cleaned_ = false;
    scene->enter();
    scene->finishEnter();
}

// ---- time

void Director::step(double seconds) {
    if (inside_) return;
    const Inside inside(*this);
    waited_ = 0;
    ++unseen_;
    cancelLostTouches();
    if (!paused_) {
        seconds = std::exchange(skipNext_, false) ? 0 : std::max(0.0, seconds);
        time_ += seconds;
        ++frame_;
        // The count is fixed beforehand, so nodes that callbacks append wait for the next step.
        // Nodes that leave only become null, so the indices hold.
        for (std::size_t i = 0, count = busy_.size(); i < count; ++i)
            if (busy_[i]) advance(*busy_[i], seconds);
        closeHoles();
    }
    shown_ = shown_ && scene_;
    if (shown_)
        letGo(true);
    else
        stand();
}

void Director::live(double seconds) {
    if (paused_) return;
    time_ += seconds;
    waited_ += seconds;
    onlyLiving_ = true;
    // A node with an entry still running, such as the one that waits, has `now` >= 0 and is left
    // out.
    for (Node* node : busy_)
        if (node && node->work_->now < 0) advance(*node, seconds);
    onlyLiving_ = false;
    countNoTimeForNextStep();  // the waiting callback has shown that time already
}

void Director::advance(Node& node, double seconds) {
    double scale = 1;
    for (const Node* above = &node; above; above = above->parent_) scale *= above->timeScale_;
    if (scale <= 0) return;

    seconds *= scale;
    auto& work = *node.work_;
    for (std::size_t i = 0; i < work.entries.size() && node.running_; ++i) {
        auto& entry = work.entries[i];
        if (entry.begun == frame_ || entry.stopped || (onlyLiving_ && !entry.action)) continue;
        work.now = static_cast<int>(i);
        // If the step yields no value, `left` stays 0 and the entry ends. A negative result keeps
        // it going.
        double left = 0;
        host::guarded("action", [&] { left = entry.run->step(node, seconds); });
        // Looked up again, because the callback may have added entries and so moved them in
        // memory.
        if (left >= 0) work.entries[i].stopped = true;
    }
    work.now = -1;
    if (onlyLiving_) return;  // objects released by callbacks may call the game again at their end
    work.sweep();
    if (work.entries.empty()) unlist(node);
}

void Director::list(Node& node) {
    auto& place = node.work_->place;
    if (place != Node::Running::unlisted) return;
    place = busy_.size();
    busy_.push_back(&node);
}

void Director::unlist(Node& node) {
    if (!node.work_ || node.work_->place == Node::Running::unlisted) return;
    busy_[std::exchange(node.work_->place, Node::Running::unlisted)] = nullptr;
    holes_ = true;
}

void Director::closeHoles() {
    if (!std::exchange(holes_, false)) return;
    std::erase(busy_, nullptr);
    for (std::size_t i = 0; i < busy_.size(); ++i) busy_[i]->work_->place = i;
}

void Director::letGo(bool keep) {
    while (!gone_.empty()) {
        // Releasing nodes may fill gone_ again, so the list is taken out first and the loop runs
        // until nothing new has come.
        auto going = std::exchange(gone_, {});
        for (Gone& gone : going) {
            // The node was detached, but no pointer has kept it.
            if (gone.node.use_count() == 1 && !gone.node->parent_) gone.node->cleanup();
            if (keep) left_.push_back(std::move(gone));
            gone.node.reset();
        }
    }
}

}  // namespace stage
