#pragma once
#include <array>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "stage/action.h"
#include "stage/canvas.h"

// Format of an animation's file:
//     {"parts": [{"name": "ring", "box": {"fill": "#e7c67a", "radius": 40}, "size": [80, 80], "light": true}, ...],
//      "clips": {"Animation1": {"seconds": 1.5, "loop": true,
//                               "moves": {"ring": {"scale": [[0, 0.2], [1.5, 2, "sineOut"]], "fade": [[0, 1], [1.5,
//                               0]]}}, "events": [[0.6, "hit", "ring"]]}}}
// A part shows a box, a picture or a text ("@key" as in layouts). A part that shows nothing serves as a joint for
// others. "parent" attaches it to another part. "place", "scale", "turn", "fade", "color" and "lean" (degrees by which
// its right side is raised) say how it looks at rest. A clip moves parts by key frames: time, value, and the easing on
// the way there. A part that only other clips move is hidden in this clip.
namespace stage {

struct Pose {
    enum Channel { place, scale, turn, fade, color, lean, channels };
    using Value = std::array<double, 3>;
    std::array<Value, channels> values{Value{}, Value{1, 1}, Value{}, Value{1}, Value{255, 255, 255}, Value{}};
};

struct Part {
    std::string name;
    int parent = -1;
    Pose rest;
    Size size;
    std::optional<Box> box;
    PicturePtr picture;
    std::string text;
    TextStyle style;
    bool light = false;  // adds its colour to the colours below it, as light does
};

struct KeyFrame {
    double time;
    Pose::Value value;
    Ease ease;
    bool jump;  // the previous value holds until this key frame
};

struct Track {
    int part;
    Pose::Channel channel;
    std::vector<KeyFrame> keys;
    Pose::Value at(double time) const;
};

struct Clip {
    struct Event {
        double time;
        std::string name;
        int part;
    };
    std::string name;
    double seconds = 1;
    bool loop = false;
    std::vector<Track> tracks;
    std::vector<Event> events;  // in the order of time
    std::vector<bool> seen;     // for each part, whether this clip shows it
};

struct ArmatureFile {
    std::vector<Part> parts;
    std::vector<std::shared_ptr<const Clip>> clips;

    std::shared_ptr<const Clip> clip(std::string_view name) const;
    std::optional<int> part(std::string_view name) const;
};

// Returns a file's content, which is read once and cached. Without a readable file it has one part, a glow, and no
// clip.
std::shared_ptr<const ArmatureFile> armatureFile(std::string_view name);
// Makes files be read again at their next use. Nodes on the stage keep what they have.
void forgetArmatureFiles();

}  // namespace stage
