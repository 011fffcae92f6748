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

// A figure or an effect made of moving parts, read from "anime/NAME.json". Its position is its middle, and a scale of
// -1 mirrors it. Without a readable file it shows a plain glow of one second for every clip, with all events.
class Armature : public Node {
public:
    enum Loop { asWritten = -1, once, looped };

    explicit Armature(std::string_view name);

    // Plays a clip from its beginning, even if it is playing already. The start event comes with the next step.
    void play(std::string_view clip, int loop = asWritten);
    void showFrame(int frame);  // frame of the last played clip, or of the first one; stands still there
    void pause() { moving_ = false; }
    void resume() { moving_ = clip_ && !ended_; }
    void setSpeed(double speed) { speed_ = speed; }

    bool hasClip(std::string_view clip) const { return file_->clip(clip) != nullptr; }
    double seconds(std::string_view clip) const;                   // length of a clip at speed 1; 0 for an unknown clip
    std::string clip() const { return clip_ ? clip_->name : ""; }  // name of the last played clip
    bool playing() const { return moving_; }

    // A handler may keep a count of its own, play another clip, replace itself or remove the armature. An empty one
    // takes the last one away.
    using MovementHandler = std::function<void(Movement, const std::string& clip)>;
    void onMovement(MovementHandler handler) { movement_ = kept(std::move(handler)); }
    // `set` is the frame at which the event stands in the file, `now` the frame on the screen, both at 60 frames a
    // second. `awaited` lists events that the caller waits for: they come even when the file is missing.
    using FrameHandler = std::function<void(Node& part, const std::string& event, int set, int now)>;
    void onFrameEvent(FrameHandler handler, std::vector<std::string> awaited = {});

    // Returns a part by name, to hide it or to attach something to its middle. A part that the file lacks is made,
    // empty.
    Node& part(std::string_view name);
    bool hasPart(std::string_view name) const { return file_->part(name).has_value(); }
    // Replaces the picture of a part by this node, which then moves with the part.
    void dress(std::string_view part, NodePtr look);

protected:
    NodePtr copy() const override;

private:
    explicit Armature(std::shared_ptr<const ArmatureFile> file) : file_(std::move(file)) {}
    template <class Handler>
    static std::shared_ptr<Handler> kept(Handler handler) {
        return handler ? std::make_shared<Handler>(std::move(handler)) : nullptr;
    }
    void gatherParts();
    void step(double seconds);
    bool tell(Movement movement);
    bool tellEvents();
    void rest(const Clip& clip);
    void pose(const Clip& clip, double time);
    Clip standIn(std::string_view name) const;

    std::shared_ptr<const ArmatureFile> file_;
    std::vector<NodePtr> parts_;  // in the order of the file
    std::shared_ptr<const Clip> clip_;
    double time_ = 0, speed_ = 1;
    std::size_t nextEvent_ = 0;
    int plays_ = 0, timer_ = 0;
    bool moving_ = false, begun_ = false, ended_ = false, loops_ = false;
    // Both are null without a handler.
    std::shared_ptr<MovementHandler> movement_;
    std::shared_ptr<FrameHandler> frameEvent_;
    std::vector<std::string> awaited_;
};

}  // namespace stage
