#include "stage/armature_file.h"

#include <algorithm>
#include <map>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "host/files.h"
#include "host/log.h"
#include "stage/armature_release.h"
#include "stage/theme.h"

namespace stage {
namespace {

using Json = nlohmann::ordered_json;  // the first clip of a file is how it rests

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

constexpr std::string_view channelNames[] = {"place", "scale", "turn", "fade", "color", "lean"};

Ease easeOf(const std::string& name) {
    const auto* found = std::ranges::find(eases, name, [](const auto& row) { return row.name; });
    if (found == std::end(eases)) throw std::runtime_error("no easing \"" + name + '"');
    return found->ease;
}

Color colorOf(const Json& from, const char* name, Color otherwise) {
    return from.contains(name) ? theme::color(from.at(name).get<std::string>()) : otherwise;
}

// The numbers from `first` on; one number scales both ways, and a colour is three.
Pose::Value valueOf(const Json& list, std::size_t first, Pose::Channel channel) {
    if (channel == Pose::color) {
        const Color color = theme::color(list.at(first).get<std::string>());
        return {double(color.r), double(color.g), double(color.b)};
    }
    Pose::Value value{};
    std::size_t count = 0;
    while (count < 2 && first + count < list.size() && list[first + count].is_number()) {
        value[count] = list[first + count].get<double>();
        ++count;
    }
    if (count == 0) throw std::runtime_error("a number is missing");
    if (channel == Pose::scale && count == 1) value[1] = value[0];
    return value;
}

Box readBox(const Json& from) {
    if (from.is_string()) return theme::box(from.get<std::string>());
    Box box;
    box.top = colorOf(from, "fill", {0, 0, 0, 0});
    box.bottom = colorOf(from, "bottom", box.top);
    box.radius = from.value("radius", 0.0);
    box.border = from.value("border", 0.0);
    box.borderColor = colorOf(from, "borderColor", box.borderColor);
    box.shadow = from.value("shadow", 0.0);
    box.shadowColor = colorOf(from, "shadowColor", box.shadowColor);
    return box;
}

Part readPart(const ArmatureFile& file, const Json& from) {
    Part part;
    part.name = from.at("name");
    if (from.contains("parent")) {
        const auto parent = file.part(from["parent"].get<std::string>());
        if (!parent) throw std::runtime_error("its parent must stand before it");
        part.parent = *parent;
    }
    for (int channel = 0; channel < Pose::channels; ++channel)
        if (const auto rest = from.find(channelNames[channel]); rest != from.end())
            part.rest.values[channel] =
                valueOf(rest->is_array() ? *rest : Json::array({*rest}), 0, static_cast<Pose::Channel>(channel));
    if (from.contains("picture")) part.picture = picture(from["picture"].get<std::string>());
    if (part.picture) part.size = part.picture->size;
    if (from.contains("size")) part.size = {from["size"].at(0), from["size"].at(1)};
    if (from.contains("box")) part.box = readBox(from["box"]);
    part.text = from.value("text", "");
    part.style.font = from.value("font", "title");
    part.style.size = from.value("letters", 40.0);
    part.style.outline = from.value("outline", 0.0);
    part.style.outlineColor = colorOf(from, "outlineColor", part.style.outlineColor);
    part.light = from.value("light", false);
    return part;
}

Track readTrack(int part, Pose::Channel channel, const Json& keys) {
    Track track{part, channel, {}};
    for (const Json& key : keys) {
        const std::string way =
            key.back().is_string() && (channel != Pose::color || key.size() > 2) ? key.back() : "linear";
        const bool jump = way == "jump";
        track.keys.push_back({key.at(0), valueOf(key, 1, channel), jump ? nullptr : easeOf(way), jump});
    }
    if (track.keys.empty()) throw std::runtime_error("no key frame");
    if (!std::ranges::is_sorted(track.keys, {}, &KeyFrame::time)) throw std::runtime_error("its times go back");
    return track;
}

Clip readClip(const ArmatureFile& file, const std::string& name, const Json& from) {
    Clip clip;
    clip.name = name;
    clip.seconds = from.at("seconds");
    if (clip.seconds <= 0) throw std::runtime_error("its length must be above 0");
    clip.loop = from.value("loop", false);
    const auto partOf = [&](const std::string& part) {
        if (const auto number = file.part(part)) return *number;
        throw std::runtime_error("no part \"" + part + '"');
    };
    const Json parts = from.value("moves", Json::object()), events = from.value("events", Json::array());
    for (const auto& [part, moves] : parts.items())
        for (const auto& [channel, keys] : moves.items()) {
            const auto* known = std::ranges::find(channelNames, channel);
            if (known == std::end(channelNames))
                throw std::runtime_error("nothing of a part is called \"" + channel + '"');
            clip.tracks.push_back(readTrack(partOf(part), static_cast<Pose::Channel>(known - channelNames), keys));
        }
    for (const Json& event : events)
        clip.events.push_back({event.at(0), event.at(1), event.size() > 2 ? partOf(event[2]) : 0});
    std::ranges::stable_sort(clip.events, {}, &Clip::Event::time);
    return clip;
}

// Seen are the parts that this clip moves and what they hang on; those that none moves go with what they hang on.
std::vector<bool> seenParts(const ArmatureFile& file, const Clip& clip, const std::vector<Clip>& all) {
    std::vector<bool> seen(file.parts.size()), moved(file.parts.size());
    for (const Clip& other : all)
        for (const Track& track : other.tracks) moved[track.part] = true;
    for (const Track& track : clip.tracks) seen[track.part] = true;
    for (std::size_t part = seen.size(); part-- > 0;)
        if (const int parent = file.parts[part].parent; seen[part] && parent >= 0) seen[parent] = true;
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
    std::string at;
    try {
        const Json json = Json::parse(*text);
        auto file = std::make_shared<ArmatureFile>();
        for (const Json& part : json.at("parts")) {
            at = " part " + part.value("name", "without a name");
            file->parts.push_back(readPart(*file, part));
        }
        std::vector<Clip> clips;
        for (const auto& [name, clip] : json.at("clips").items()) {
            at = " clip " + name;
            clips.push_back(readClip(*file, name, clip));
        }
        for (Clip& clip : clips) clip.seen = seenParts(*file, clip, clips);
        for (Clip& clip : clips) file->clips.push_back(std::make_shared<Clip>(std::move(clip)));
        return file;
    } catch (const std::exception& fault) {
        host::error(path, at, ": ", fault.what());
        return nullptr;
    }
}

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

std::map<std::string, std::shared_ptr<const ArmatureFile>, std::less<>>& known() {
    static std::map<std::string, std::shared_ptr<const ArmatureFile>, std::less<>> all;
    return all;
}

}  // namespace

Pose::Value Track::at(double time) const {
    const auto next = std::ranges::upper_bound(keys, time, {}, &KeyFrame::time);
    if (next == keys.begin()) return next->value;
    const KeyFrame& last = *(next - 1);
    if (next == keys.end() || next->jump) return last.value;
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

std::optional<int> ArmatureFile::part(std::string_view name) const {
    const auto found = std::ranges::find(parts, name, [](const Part& part) { return std::string_view(part.name); });
    return found == parts.end() ? std::nullopt : std::optional(static_cast<int>(found - parts.begin()));
}

std::shared_ptr<const ArmatureFile> armatureFile(std::string_view name) {
    if (const auto found = known().find(name); found != known().end()) return found->second;
    auto file = readFile("anime/" + std::string(name) + ".json");
    if (!file) file = glow();
    return known().emplace(name, std::move(file)).first->second;
}

void releaseArmatureFile(std::string_view name) {
    if (const auto found = known().find(name); found != known().end()) known().erase(found);
}

void forgetArmatureFiles() { known().clear(); }

}  // namespace stage
