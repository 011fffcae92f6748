/*
 * Turns an animation's JSON into a shared, read-only ArmatureFile and caches it by name.
 * armatureFile() looks in the cache and otherwise lets readFile() read the parts first and then
 * the clips, since tracks and events refer to parts by index. A fault in either rejects the whole
 * file: the helpers throw, readFile() logs the reason and returns null, and a plain glow is cached
 * in its place. Afterwards Track::at() gives the value of a track at a moment of its clip.
 */
#include "stage/armature_file.h"

#include <simdjson.h>

#include <algorithm>
#include <map>
#include <stdexcept>

#include "host/files.h"
#include "host/log.h"
#include "stage/armature_release.h"
#include "stage/theme.h"

namespace stage {
namespace {

// Reading a missing value, or one of another type, throws.
using Json = simdjson::dom::element;
using List = simdjson::dom::array;
// In their written order, because the first clip of a file says how the figure rests.
using Members = simdjson::dom::object;

// Gives nothing for an absent key, and also when `of` is no object, because simdjson reports both
// as an error code. A key written with null counts as found.
std::optional<Json> member(Json of, std::string_view name) {
    Json found;
    return of[name].get(found) ? std::nullopt : std::optional(found);
}

// The fallback serves only an absent key. A value of the wrong type throws from value(), so a
// mistyped entry rejects the file instead of turning into the default.
template <class T>
T valueOr(Json of, std::string_view name, T otherwise) {
    const auto found = member(of, name);
    return found ? found->get<T>().value() : otherwise;
}

// The view points into the parser's document or at `otherwise`, so a caller must copy the text if
// it is to outlive the parser.
std::string_view textOr(Json of, std::string_view name, std::string_view otherwise) {
    return valueOr(of, name, otherwise);
}

// "moves" and "events" are optional.
template <class Whole, class Work>
void forEach(Json of, std::string_view name, Work work) {
    if (const auto found = member(of, name))
        for (const auto one : Whole(*found)) work(one);
}

// Builds a message such as: no part "ring".
std::runtime_error unknown(const char* what, std::string_view name) {
    return std::runtime_error(what + (" \"" + std::string(name)) + '"');
}

// A null function means that Track::at() uses the fraction as it is. "jump" has no row, because
// readTrack() handles it before it would ask easeOf().
constexpr struct {
    std::string_view name;
    Ease ease;
} eases[] = {
    {"linear", nullptr},
    {"backIn", backIn},
    {"backOut", backOut},
    {"backInOut", backInOut},
    {"bounceIn", bounceIn},
    {"bounceOut", bounceOut},
    {"elasticIn", elasticIn},
    {"elasticOut", elasticOut},
    {"exponentialIn", exponentialIn},
    {"exponentialOut", exponentialOut},
    {"exponentialInOut", exponentialInOut},
    {"sineIn", sineIn},
    {"sineOut", sineOut},
    {"sineInOut", sineInOut},
};

// Must keep the order of Pose::Channel, since an index here is cast to a channel: "turn" stands at
// 2, as Pose::turn does.
constexpr std::string_view channelNames[] = {"place", "scale", "turn", "fade", "color", "lean"};

Ease easeOf(std::string_view name) {
    const auto* found = std::ranges::find(eases, name, [](const auto& row) { return row.name; });
    if (found == std::end(eases)) throw unknown("no easing", name);
    return found->ease;
}

Color colorOf(Json from, const char* name, Color otherwise) {
    const auto found = member(from, name);
    return found ? theme::color(*found) : otherwise;
}

// A single number scales both ways, and a colour has three numbers.
Pose::Value valueOf(Json first, std::optional<Json> second, Pose::Channel channel) {
    if (channel == Pose::color) {
        const Color color = theme::color(first);
        return {double(color.r), double(color.g), double(color.b)};
    }
    if (!first.is_number()) throw std::runtime_error("a number is missing");
    // In a key frame the second element may be the easing's name. For the scale key [1.5, 2,
    // "sineOut"] it is no number, so 2 gives {2, 2}; for a place the same key gives {2, 0}.
    if (second && second->is_number()) return {double(first), double(*second)};
    return {double(first), channel == Pose::scale ? double(first) : 0};
}

// Returns the elements of a list from `first` on.
Pose::Value valueOf(List list, std::size_t first, Pose::Channel channel) {
    if (first >= list.size()) throw std::runtime_error("a number is missing");
    const auto second = first + 1 < list.size() ? std::optional(list.at(first + 1).value()) : std::nullopt;
    return valueOf(list.at(first).value(), second, channel);
}

Box readBox(Json from) {
    if (from.is_string()) return theme::box(from);
    Box box;
    box.top = colorOf(from, "fill", {0, 0, 0, 0});
    // Falls back to the colour just read, so "fill" alone gives an even box. The top must
    // therefore be read first.
    box.bottom = colorOf(from, "bottom", box.top);
    box.radius = valueOr(from, "radius", 0.0);
    box.border = valueOr(from, "border", 0.0);
    box.borderColor = colorOf(from, "borderColor", box.borderColor);
    box.shadow = valueOr(from, "shadow", 0.0);
    box.shadowColor = colorOf(from, "shadowColor", box.shadowColor);
    return box;
}

Part readPart(const ArmatureFile& file, Json from) {
    Part part;
    part.name = std::string_view(from["name"]);
    if (const auto name = member(from, "parent")) {
        // `file` holds only the parts read so far, so a parent's index is always below that of its
        // child. seenParts() relies on this, and it rules out circles.
        const auto parent = file.part(*name);
        if (!parent) throw std::runtime_error("its parent must stand before it");
        part.parent = *parent;
    }
    for (int i = 0; i < Pose::channels; ++i)
        if (const auto rest = member(from, channelNames[i])) {
            const auto channel = static_cast<Pose::Channel>(i);
            part.rest.values[i] =
                rest->is_array() ? valueOf(List(*rest), 0, channel) : valueOf(*rest, std::nullopt, channel);
        }
    if (const auto path = member(from, "picture")) part.picture = picture(*path);
    // The picture's own size is the default, and a written "size" replaces it in the next step.
    if (part.picture) part.size = part.picture->size;
    if (const auto size = member(from, "size")) part.size = {double(size->at(0)), double(size->at(1))};
    if (const auto box = member(from, "box")) part.box = readBox(*box);
    part.text = textOr(from, "text", "");
    part.style.font = textOr(from, "font", "title");
    part.style.size = valueOr(from, "letters", 40.0);
    part.style.outline = valueOr(from, "outline", 0.0);
    part.style.outlineColor = colorOf(from, "outlineColor", part.style.outlineColor);
    part.light = valueOr(from, "light", false);
    return part;
}

Track readTrack(int part, Pose::Channel channel, List keys) {
    Track track{part, channel, {}};
    track.keys.reserve(keys.size());
    for (const List key : keys) {
        const Json last = key.at(key.size() - 1);
        // A colour can be a string itself, so the last string of a colour key is an easing only
        // after a third element: [1.5, "#ffffff"] is linear, [1.5, "#ffffff", "sineOut"] is eased.
        const std::string_view way =
            last.is_string() && (channel != Pose::color || key.size() > 2) ? std::string_view(last) : "linear";
        const bool jump = way == "jump";
        track.keys.push_back({double(key.at(0)), valueOf(key, 1, channel), jump ? nullptr : easeOf(way), jump});
    }
    // Track::at() reads the first key without a check and searches by time, so a track needs at
    // least one key and times in ascending order. Equal times are allowed.
    if (track.keys.empty()) throw std::runtime_error("no key frame");
    if (!std::ranges::is_sorted(track.keys, {}, &KeyFrame::time)) throw std::runtime_error("its times go back");
    return track;
}

Clip readClip(const ArmatureFile& file, std::string_view name, Json from) {
    Clip clip;
    clip.name = name;
    clip.seconds = double(from["seconds"]);
    if (clip.seconds <= 0) throw std::runtime_error("its length must be above 0");
    clip.loop = valueOr(from, "loop", false);
    // Turns a part's name into its index, or throws and so rejects the file.
    const auto partOf = [&](std::string_view part) {
        if (const auto number = file.part(part)) return *number;
        throw unknown("no part", part);
    };
    forEach<Members>(from, "moves", [&](simdjson::dom::key_value_pair moves) {
        for (const auto [channel, keys] : Members(moves.value)) {
            const auto* known = std::ranges::find(channelNames, channel);
            if (known == std::end(channelNames)) throw unknown("nothing of a part is called", channel);
            clip.tracks.push_back(readTrack(partOf(moves.key), static_cast<Pose::Channel>(known - channelNames), keys));
        }
    });
    forEach<List>(from, "events", [&](List event) {
        const std::string_view what = event.at(1);
        // An event that names no part belongs to the first one, index 0.
        clip.events.push_back({double(event.at(0)), std::string(what), event.size() > 2 ? partOf(event.at(2)) : 0});
    });
    // Puts events into the order that Clip promises. Those with the same time stay as they were
    // written.
    std::ranges::stable_sort(clip.events, {}, &Clip::Event::time);
    return clip;
}

// A clip shows the parts that it moves, and the parts that carry them. A part that no clip moves is shown with its
// carrier.
std::vector<bool> seenParts(const ArmatureFile& file, const Clip& clip, const std::vector<Clip>& all) {
    // `moved` covers the tracks of all clips, so this can only run once the last clip is read.
    std::vector<bool> seen(file.parts.size()), moved(file.parts.size());
    for (const Clip& other : all)
        for (const Track& track : other.tracks) moved[track.part] = true;
    for (const Track& track : clip.tracks) seen[track.part] = true;
    // Runs backwards because parents stand before their children: a mark climbs a whole chain in
    // one pass. If only the hand of body, arm, hand is moved, the arm is marked next and then the
    // body.
    for (std::size_t part = seen.size(); part-- > 0;)
        if (const int parent = file.parts[part].parent; seen[part] && parent >= 0) seen[parent] = true;
    // Runs forwards, so that the carrier is settled before the parts on it. An unmoved part
    // without a parent is shown in every clip.
    for (std::size_t part = 0; part < seen.size(); ++part)
        if (const int parent = file.parts[part].parent; !moved[part] && (parent < 0 || seen[parent])) seen[part] = true;
    return seen;
}

std::shared_ptr<const ArmatureFile> readFile(const std::string& path) {
    const auto text = host::files::read(path);
    if (!text) {
        host::warnOnce("no animation " + path);
        return nullptr;
    }
    // Lives outside the try block so that the handler can name the part or clip begun last.
    std::string at;
    try {
        // Owns the parsed document. The elements and string views taken from it end with it, so
        // parts and clips keep strings of their own.
        simdjson::dom::parser parser;
        const Json json = parser.parse(*text);
        auto file = std::make_shared<ArmatureFile>();
        for (const Json part : List(json["parts"])) {
            at.assign(" part ").append(textOr(part, "name", "without a name"));
            file->parts.push_back(readPart(*file, part));
        }
        std::vector<Clip> clips;
        for (const auto [name, clip] : Members(json["clips"])) {
            at.assign(" clip ").append(name);
            clips.push_back(readClip(*file, name, clip));
        }
        // Needs a loop of its own: moving a clip out empties its tracks, which seenParts() still
        // reads for the other clips.
        for (Clip& clip : clips) clip.seen = seenParts(*file, clip, clips);
        for (Clip& clip : clips) file->clips.push_back(std::make_shared<Clip>(std::move(clip)));
        return file;
    } catch (const std::exception& fault) {
        host::error(path, at, ": ", fault.what());
        return nullptr;
    }
}

// The fill is transparent, so only the box's shadow has a colour. A radius of 40 on a side of 80
// makes it round.
std::shared_ptr<const ArmatureFile> glow() {
    auto file = std::make_shared<ArmatureFile>();
    Part part;
    part.name = "glow";
    part.size = {80, 80};
    part.box = Box{
        .top = {0, 0, 0, 0}, .bottom = {0, 0, 0, 0}, .radius = 40, .shadow = 40, .shadowColor = {231, 198, 122, 170}};
    part.light = true;
    file->parts.push_back(part);
    return file;
}

// std::less<> lets find() take a string_view without building a string.
std::map<std::string, std::shared_ptr<const ArmatureFile>, std::less<>>& known() {
    static std::map<std::string, std::shared_ptr<const ArmatureFile>, std::less<>> all;
    return all;
}

}  // namespace

// Holds the first value before the first key and the last value after the last key. Between the
// fade keys [0, 1] and [1.5, 0], time 0.75 gives a way of 0.5 and the value 1 + (0 - 1) * 0.5 =
// 0.5.
Pose::Value Track::at(double time) const {
    const auto next = std::ranges::upper_bound(keys, time, {}, &KeyFrame::time);
    if (next == keys.begin()) return next->value;
    const KeyFrame& last = *(next - 1);
    if (next == keys.end() || next->jump) return last.value;
    // upper_bound gives last.time <= time < next->time, so the divisor is above 0 even when keys
    // share a time. The eased way isn't limited to 0 to 1.
    double way = (time - last.time) / (next->time - last.time);
    if (next->ease) way = next->ease(way);
    Pose::Value value;
    for (std::size_t i = 0; i < value.size(); ++i) value[i] = last.value[i] + (next->value[i] - last.value[i]) * way;
    return value;
}

std::shared_ptr<const Clip> ArmatureFile::clip(std::string_view name) const {
    const auto found = std::ranges::find(clips, name, [](const auto& clip) { return std::string_view(clip->name); });
    return found == clips.end() ? nullptr : *found;
}

// The index is the one that Part::parent, Track::part and Clip::seen use. Of two parts with the
// same name the first is found.
std::optional<int> ArmatureFile::part(std::string_view name) const {
    const auto found = std::ranges::find(parts, name, [](const Part& part) { return std::string_view(part.name); });
    return found == parts.end() ? std::nullopt : std::optional(static_cast<int>(found - parts.begin()));
}

std::shared_ptr<const ArmatureFile> armatureFile(std::string_view name) {
    if (const auto found = known().find(name); found != known().end()) return found->second;
    auto file = readFile("anime/" + std::string(name) + ".json");
    // The glow is cached like a real file, so a failed file isn't tried again until its entry is
    // removed.
    if (!file) file = glow();
    return known().emplace(name, std::move(file)).first->second;
}

// Drops only the cache's reference. Holders of the old content keep it, and the next
// armatureFile() call makes a separate object. A name that isn't cached is ignored.
void releaseArmatureFile(std::string_view name) {
    if (const auto found = known().find(name); found != known().end()) known().erase(found);
}

void forgetArmatureFiles() { known().clear(); }

}  // namespace stage
