#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "stage/armature_file.h"
#include "stage/node.h"

namespace stage {

enum class Movement { start, complete, loopComplete };

// A figure or an effect of moving parts, from "anime/NAME.json". Its position is its middle; scaling it by -1 mirrors
// it. Without a readable file it is a plain glow of one second, whatever clip is played, with all its events.
class Armature : public Node {
public:
    enum Loop { asWritten = -1, once, looped };

    explicit Armature(std::string_view name);

    // From the clip's beginning, also while it is playing already. The start is told with the next step.
    void play(std::string_view clip, int loop = asWritten);
    void showFrame(int frame);  // of the clip played last, or of the first one; stands still there
    void pause() { moving_ = false; }
    void resume() { moving_ = clip_ && !ended_; }
    void setSpeed(double speed) { speed_ = speed; }

    bool hasClip(std::string_view clip) const { return file_->clip(clip) != nullptr; }
    double seconds(std::string_view clip) const;                   // its length at speed 1; 0 when there is none
    std::string clip() const { return clip_ ? clip_->name : ""; }  // what was played last
    bool playing() const { return moving_; }

    void onMovement(std::function<void(Movement, const std::string& clip)> handler) { movement_ = std::move(handler); }
    // `set` is the frame at which the event stands in the file, `now` the one being shown, at 60 a second. `awaited`
    // are names that somebody waits for: they come even when the file is missing.
    using FrameHandler = std::function<void(Node& part, const std::string& event, int set, int now)>;
    void onFrameEvent(FrameHandler handler, std::vector<std::string> awaited = {});

    // A part by name, to hide it or to attach something to its middle. One that the file lacks is made, empty.
    Node& part(std::string_view name);
    bool hasPart(std::string_view name) const { return file_->part(name).has_value(); }
    // Shows this instead of what the part itself shows; it moves with the part.
    void dress(std::string_view part, NodePtr look);

protected:
    NodePtr copy() const override;

private:
    explicit Armature(std::shared_ptr<const ArmatureFile> file) : file_(std::move(file)) {}
    void gatherParts();
    void step(double seconds);
    bool tell(Movement movement);
    bool tellEvents();
    void rest(const Clip& clip);
    void pose(const Clip& clip, double time);
    Clip standIn(std::string_view name) const;

    std::shared_ptr<const ArmatureFile> file_;
    std::vector<NodePtr> parts_;  // in the file's order
    std::shared_ptr<const Clip> clip_;
    double time_ = 0, speed_ = 1;
    std::size_t nextEvent_ = 0;
    int plays_ = 0, timer_ = 0;
    bool moving_ = false, begun_ = false, ended_ = false, loops_ = false;
    std::function<void(Movement, const std::string&)> movement_;
    FrameHandler frameEvent_;
    std::vector<std::string> awaited_;
};

}  // namespace stage
