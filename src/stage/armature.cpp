/*
 * Plays clips on a tree of part nodes built from an armature file. play picks a clip, puts the
 * parts at rest and makes sure that one endless action runs. In each frame the action calls step,
 * which moves the clock, raises the events that are due and sets the pose from the clip's tracks.
 * Handlers may change the clip in between, so step goes on only while tell and tellEvents return
 * true.
 */
#include "stage/armature.h"

#include <cmath>

#include "host/log.h"
#include "stage/director.h"
#include "stage/layout_controls.h"

namespace stage {
namespace {

constexpr double framesPerSecond = 60;

// A part draws around its middle, which is also the origin of the nodes attached to it.
class PartNode : public Node {
public:
    explicit PartNode(std::shared_ptr<const Part> part) : part_(std::move(part)) {
        setName(part_->name);
        if (part_->light) setShader(lightProgram);
        if (!part_->text.empty()) text_ = layOut(lookedUp(part_->text), part_->style, 0, Align::center);
    }

    // Shows another node instead of the part's own picture.
    void dress(NodePtr look) {
        // The former look may have been given to another parent meanwhile, and then it must not be
        // removed from there.
        if (dress_ && dress_->parent() == this) dress_->remove();
        dress_ = look;
        add(std::move(look));
    }

protected:
    void draw(Canvas& canvas) override {
        if (dress_) return;
        const Size size = part_->size;
        const Rect place{-size.width / 2, -size.height / 2, size.width, size.height};
        if (part_->box) canvas.box(*part_->box, place);
        if (part_->picture) canvas.picture(part_->picture, place);
        if (!text_.glyphs.empty()) canvas.text(text_, part_->style, {-text_.size.width / 2, -text_.size.height / 2});
    }
    NodePtr copy() const override { return std::make_shared<PartNode>(part_); }

private:
    std::shared_ptr<const Part> part_;
    TextBlock text_;
    NodePtr dress_;
};

// Each channel reads only the numbers it needs from value. fade goes from 0 to 1, so 0.5 becomes
// an opacity of 128, while color is already given from 0 to 255.
void put(Node& node, Pose::Channel channel, const Pose::Value& value) {
    const auto byte = [](double part) { return static_cast<std::uint8_t>(std::clamp(std::lround(part), 0l, 255l)); };
    switch (channel) {
        case Pose::place:
            return node.setPosition(value[0], value[1]);
        case Pose::scale:
            return node.setScale(value[0], value[1]);
        case Pose::turn:
            return node.setRotation(value[0]);
        case Pose::fade:
            return node.setOpacity(byte(value[0] * 255));
        case Pose::color:
            return node.setColor({byte(value[0]), byte(value[1]), byte(value[2])});
        case Pose::lean:
            return node.setSkew(0, value[0]);
        case Pose::channels:
            break;
    }
}

// This is an action and no timer, so that figures move on while the game waits.
struct ClipCourse : ActionKind {
    struct Run : ActionRun {
        explicit Run(const std::function<void(double)>& work) : work(work) {}
        double step(Node&, double seconds) override {
            work(seconds);
            // Never ends by itself, so the same run serves the clips that are played later.
            return -1;
        }
        const std::function<void(double)>& work;
    };
    explicit ClipCourse(std::function<void(double)> work) : work(std::move(work)) {}
    std::unique_ptr<ActionRun> begin() const override { return std::make_unique<Run>(work); }
    std::function<void(double)> work;
};

int frameAt(double time) { return static_cast<int>(std::lround(time * framesPerSecond)); }

}  // namespace

Armature::Armature(std::string_view name) : Armature(armatureFile(name)) {
    setName(name);
    gatherParts();
    // Shows the opening pose of the first clip before anything is played.
    rest(file_->clips.empty() ? Clip{} : *file_->clips.front());
}

// Parts that a copy has brought along are used as they are, the others are made.
void Armature::gatherParts() {
    for (const Part& part : file_->parts) {
        // parent is an index into the parts gathered so far, so the file must list a parent before
        // its children.
        Node& above = part.parent < 0 ? *this : *parts_[static_cast<std::size_t>(part.parent)];
        Node* node = above.child(part.name);
        // This pointer shares the ownership of the whole file but points to one part in it, so the
        // part lives as long as its node.
        if (!node) node = above.add(std::make_shared<PartNode>(std::shared_ptr<const Part>(file_, &part)));
        parts_.push_back(node->shared_from_this());
    }
}

// Hands over only the file. The parts are gathered at the first call of play, showFrame or part,
// which can then find copied children by name.
NodePtr Armature::copy() const { return std::shared_ptr<Armature>(new Armature(file_)); }

double Armature::seconds(std::string_view clip) const {
    const auto found = file_->clip(clip);
    return found ? found->seconds : 0;
}

void Armature::onFrameEvent(FrameHandler handler, std::vector<std::string> awaited) {
    frameEvent_ = kept(std::move(handler));
    awaited_ = std::move(awaited);
}

// ---- playing

// Screens wait for the end of a clip, and some for an event within it. So a missing clip takes a second and raises all
// events.
Clip Armature::standIn(std::string_view name) const {
    Clip clip;
    clip.name = name;
    if (!file_->clips.empty()) {
        host::warnOnce("the animation \"" + this->name() + "\" has no clip \"" + clip.name + '"');
    } else {
        clip.tracks = {
            {0, Pose::scale, {{0, {0.4, 0.4}, nullptr, false}, {1, {1.6, 1.6}, sineOut, false}}},
            {0, Pose::fade, {{0, {0}, nullptr, false}, {0.3, {1}, nullptr, false}, {1, {0}, sineIn, false}}}};
    }
    // Places the events in their awaited order before the end: two come at 0.25 s and 0.5 s. When
    // none is awaited, one without a name comes at 0.5 s.
    for (std::size_t i = 0; i < std::max<std::size_t>(awaited_.size(), 1); ++i)
        clip.events.push_back({(i + 1.0) / (awaited_.size() + 2.0), awaited_.empty() ? "" : awaited_[i], 0});
    return clip;
}

void Armature::play(std::string_view name, int loop) {
    if (parts_.empty()) gatherParts();
    clip_ = file_->clip(name);
    if (!clip_) clip_ = std::make_shared<Clip>(standIn(name));
    // asWritten follows the clip's own setting, once plays it a single time, and other values
    // loop.
    loops_ = loop == asWritten ? clip_->loop : loop != once;
    time_ = 0;
    nextEvent_ = 0;
    begun_ = ended_ = false;
    moving_ = true;
    // Tells a handler's caller that play was called meanwhile, even if it was for the same clip.
    ++plays_;
    rest(*clip_);
    // A second run beside the first would move the clock twice in each frame.
    if (!isRunning(timer_)) timer_ = run(std::make_shared<ClipCourse>([this](double seconds) { step(seconds); }));
}

void Armature::showFrame(int frame) {
    if (parts_.empty()) gatherParts();
    if (!clip_ && !file_->clips.empty()) clip_ = file_->clips.front();
    moving_ = false;
    if (!clip_) return;
    time_ = std::clamp(frame / framesPerSecond, 0.0, clip_->seconds);
    // Events up to and including this time count as passed, so a jump doesn't raise them.
    nextEvent_ = static_cast<std::size_t>(std::ranges::upper_bound(clip_->events, time_, {}, &Clip::Event::time) -
                                          clip_->events.begin());
    // The tracks may move only some of the parts; without this the others would keep what an
    // earlier clip did to them.
    rest(*clip_);
    pose(*clip_, time_);
}

// Handlers may play another clip or remove the armature. Then no more events of this clip are raised.
void Armature::step(double seconds) {
    if (!moving_) return;
    if (director().onlyLiving() && (movement_ || frameEvent_)) return;  // a handler of the game waits for events
    // The start is told in the first step and not in play, so a handler that is set right after
    // play still hears it.
    if (!std::exchange(begun_, true) && !tell(Movement::start)) return;
    time_ += seconds * speed_;
    // Comes before the pose: if a handler has begun another clip, the old one must not be laid
    // over it.
    if (!tellEvents()) return;
    if (time_ < clip_->seconds) return pose(*clip_, time_);
    if (loops_) {
        // The time past the end counts for the next pass: a clip of 1 s at 1.05 s goes on at 0.05
        // s. The events up to there are raised after loopComplete.
        time_ = std::fmod(time_, clip_->seconds);
        nextEvent_ = 0;
        pose(*clip_, time_);
        if (tell(Movement::loopComplete)) tellEvents();
        return;
    }
    time_ = clip_->seconds;
    // The state is settled before the handler hears of the end, so a play called by it isn't
    // undone here.
    moving_ = false;
    ended_ = true;
    pose(*clip_, time_);
    tell(Movement::complete);
}

bool Armature::tell(Movement movement) {
    const int play = plays_;
    if (const auto handler = movement_)  // it may replace itself
        host::guarded("movement", [&] { (*handler)(movement, std::string(clip_->name)); });
    return play == plays_ && running();
}

bool Armature::tellEvents() {
    const int play = plays_;
    // Holds on to the clip, because a handler may call play and replace clip_ while event still
    // refers into the old one.
    const auto clip = clip_;
    while (nextEvent_ < clip->events.size() && clip->events[nextEvent_].time <= time_) {
        // Counts on before the handler is called, since a play within it sets nextEvent_ back to
        // 0.
        const Clip::Event& event = clip->events[nextEvent_++];
        const auto handler = frameEvent_;
        if (!handler) continue;
        Node& part = parts_.empty() ? *this : *parts_[static_cast<std::size_t>(event.part)];
        host::guarded("frame event", [&] { (*handler)(part, event.name, frameAt(event.time), frameAt(time_)); });
        if (play != plays_ || !running()) return false;
    }
    return true;
}

// Applied when the clip begins. Parts that it doesn't move stay like this until the next clip.
void Armature::rest(const Clip& clip) {
    for (std::size_t i = 0; i < parts_.size(); ++i) {
        for (int channel = 0; channel < Pose::channels; ++channel)
            put(*parts_[i], static_cast<Pose::Channel>(channel), file_->parts[i].rest.values[channel]);
        // Must follow the rest values, which set the opacity too. An empty list hides no part, and
        // a fade track can still bring a hidden one back.
        if (!clip.seen.empty() && !clip.seen[i]) parts_[i]->setOpacity(0);
    }
    pose(clip, 0);
}

void Armature::pose(const Clip& clip, double time) {
    for (const Track& track : clip.tracks)
        put(*parts_[static_cast<std::size_t>(track.part)], track.channel, track.at(time));
}

// ---- parts

Node& Armature::part(std::string_view name) {
    if (parts_.empty()) gatherParts();
    // Asks the file first, then the children, where a replacement made by an earlier call is found
    // again. So a missing part is made only once for a name.
    if (const auto number = file_->part(name)) return *parts_[static_cast<std::size_t>(*number)];
    if (Node* made = child(name)) return *made;
    host::warnOnce("the animation \"" + this->name() + "\" has no part \"" + std::string(name) + '"');
    return *make<PartNode>(std::make_shared<Part>(Part{.name = std::string(name)}));
}

void Armature::dress(std::string_view name, NodePtr look) {
    dynamic_cast<PartNode&>(part(name)).dress(std::move(look));
}

}  // namespace stage
