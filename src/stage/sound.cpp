#include "stage/sound.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <cmath>
#include <future>
#include <map>
#include <vector>

#include "host/clock.h"
#include "host/files.h"
#include "host/log.h"

namespace stage::sound {
namespace {

constexpr int channels = 32;

struct Free {
    void operator()(Mix_Chunk* chunk) const { Mix_FreeChunk(chunk); }
    void operator()(Mix_Music* music) const { Mix_FreeMusic(music); }
};
template <class Sound>
using Sounds = std::map<std::string, std::unique_ptr<Sound, Free>, std::less<>>;

struct State {
    bool open = false;
    bool silent = false;  // whether a dummy replaces a missing device
    Sounds<Mix_Chunk> effects;
    std::future<Sounds<Mix_Chunk>> coming;  // effects that are being read ahead
    Sounds<Mix_Music> musics;
    std::vector<std::uint8_t> samples;         // of the latest playSamples(), in the device's format
    std::unique_ptr<Mix_Chunk, Free> sampled;  // reads `samples`
    std::string music;                         // path of the latest music
    std::vector<int> handles;                  // the latest effect of each channel
    std::vector<double> begun;                 // when each of these began; -1 if it is repeated
    int lastHandle = 0;
    double musicVolume = 1, effectsVolume = 1;
};
State& state() {
    static State s;
    return s;
}

int loudness(double volume) { return static_cast<int>(std::lround(std::clamp(volume, 0.0, 1.0) * MIX_MAX_VOLUME)); }

bool openDevice() {
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return false;
    if (Mix_OpenAudio(44100, MIX_DEFAULT_FORMAT, 2, 1024) == 0) return true;
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    return false;
}

// Opens the device at the first sound.
State& device() {
    State& s = state();
    if (s.open) return s;
    s.open = openDevice();
    if (!s.open) {
        host::info("no sound device: ", SDL_GetError());
        s.silent = true;
        SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
        s.open = openDevice();
    }
    s.handles.assign(Mix_AllocateChannels(channels), 0);
    s.begun.assign(s.handles.size(), -1);
    Mix_VolumeMusic(loudness(s.musicVolume));
    Mix_Volume(-1, loudness(s.effectsVolume));
    return s;
}

// The sound of that path. It is read from its file at the first call. Nothing when the file is missing or broken.
template <class Sound>
Sound* load(Sounds<Sound>& known, std::string_view path, Sound* (*read)(const char*)) {
    if (path.empty()) return nullptr;
    if (const auto found = known.find(path); found != known.end()) return found->second.get();
    const auto file = host::files::find(path);
    Sound* sound = file ? read(file->c_str()) : nullptr;
    if (sound) return known.emplace(path, sound).first->second.get();
    host::warnOnce("no sound " + std::string(path) + (file ? std::string(": ") + Mix_GetError() : ""));
    return nullptr;
}

Mix_Chunk* decode(const char* file) {
    // The mixer doesn't close a file that is too short to be a sound, so it is closed here.
    const std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)> source(SDL_RWFromFile(file, "rb"), SDL_RWclose);
    return source ? Mix_LoadWAV_RW(source.get(), 0) : nullptr;
}

Sounds<Mix_Chunk>& effects() {
    State& s = state();
    if (s.coming.valid()) s.effects.merge(s.coming.get());
    return s.effects;
}

Mix_Chunk* effect(std::string_view path) {
    device();
    return load(effects(), path, decode);
}
Mix_Music* music(std::string_view path) { return load<Mix_Music>(device().musics, path, Mix_LoadMUS); }

// The channel that still plays this effect, or nothing.
std::optional<int> channelOf(int handle) {
    const auto& handles = state().handles;
    const auto found = std::ranges::find(handles, handle);
    if (handle == 0 || found == handles.end()) return std::nullopt;
    const int channel = static_cast<int>(found - handles.begin());
    return Mix_Playing(channel) ? std::optional(channel) : std::nullopt;
}

// The same samples in the device's format.
std::vector<std::uint8_t> converted(std::span<const std::int16_t> samples, int rate) {
    int wantedRate = 0, wantedChannels = 0;
    std::uint16_t wantedFormat = 0;
    Mix_QuerySpec(&wantedRate, &wantedFormat, &wantedChannels);
    const std::unique_ptr<SDL_AudioStream, decltype(&SDL_FreeAudioStream)> stream(
        SDL_NewAudioStream(AUDIO_S16SYS, 1, rate, wantedFormat, static_cast<std::uint8_t>(wantedChannels), wantedRate),
        SDL_FreeAudioStream);
    if (!stream) return {};
    SDL_AudioStreamPut(stream.get(), samples.data(), static_cast<int>(samples.size_bytes()));
    SDL_AudioStreamFlush(stream.get());
    std::vector<std::uint8_t> result(static_cast<std::size_t>(SDL_AudioStreamAvailable(stream.get())));
    SDL_AudioStreamGet(stream.get(), result.data(), static_cast<int>(result.size()));
    return result;
}

// Plays on any free channel and returns the handle. When many things make the same sound at once, it is played only
// once, since it would be far too loud.
int play(Mix_Chunk* chunk, bool loop) {
    constexpr double atOnce = 0.05;
    if (!chunk) return 0;
    State& s = state();
    const double now = host::clock::steady();
    for (int i = 0; !loop && i < std::ssize(s.handles); ++i)
        if (Mix_GetChunk(i) == chunk && Mix_Playing(i) && now - s.begun[i] < atOnce) return s.handles[i];
    const int channel = Mix_PlayChannel(-1, chunk, loop ? -1 : 0);
    if (channel < 0) return 0;
    s.begun[channel] = loop ? -1 : now;
    return s.handles[channel] = ++s.lastHandle;
}

}  // namespace

void playMusic(std::string_view path, bool loop) {
    Mix_Music* wanted = music(path);
    if (!wanted) return;
    state().music = path;
    // What takes the place of paused music waits, too: the map may change during a voice message. A broken piece would
    // leave the mixer paused by itself.
    const bool paused = Mix_PausedMusic();
    Mix_PlayMusic(wanted, loop ? -1 : 1);
    paused ? Mix_PauseMusic() : Mix_ResumeMusic();
}

void stopMusic(bool release) {
    State& s = state();
    if (!s.open) return;
    Mix_HaltMusic();
    if (release) s.musics.erase(s.music);
}

void pauseMusic() {
    if (state().open) Mix_PauseMusic();
}

void resumeMusic() {
    if (state().open) Mix_ResumeMusic();
}

void rewindMusic() {
    if (state().open) Mix_RewindMusic();
}

bool musicPlaying() { return state().open && Mix_PlayingMusic() && !Mix_PausedMusic(); }

void preloadMusic(std::string_view path) { music(path); }

void setMusicVolume(double volume) {
    state().musicVolume = std::clamp(volume, 0.0, 1.0);
    if (state().open) Mix_VolumeMusic(loudness(volume));
}

double musicVolume() { return state().musicVolume; }

int playEffect(std::string_view path, bool loop) { return play(effect(path), loop); }

int playSamples(std::span<const std::int16_t> samples, int rate) {
    State& s = device();
    s.sampled.reset();  // ends the sound that still reads the old samples
    s.samples = converted(samples, rate);
    s.sampled.reset(Mix_QuickLoad_RAW(s.samples.data(), static_cast<std::uint32_t>(s.samples.size())));
    return play(s.sampled.get(), false);
}

void stopEffect(int handle) {
    if (const auto channel = channelOf(handle)) Mix_HaltChannel(*channel);
}

void pauseEffect(int handle) {
    if (const auto channel = channelOf(handle)) Mix_Pause(*channel);
}

void resumeEffect(int handle) {
    if (const auto channel = channelOf(handle)) Mix_Resume(*channel);
}

void stopAllEffects() {
    if (state().open) Mix_HaltChannel(-1);
}

void pauseAllEffects() {
    if (state().open) Mix_Pause(-1);
}

void resumeAllEffects() {
    if (state().open) Mix_Resume(-1);
}

void preloadEffect(std::string_view path) { effect(path); }

void preloadEffects(const std::vector<std::string>& paths) {
    State& s = device();  // nothing can be decoded before the device is open
    std::map<std::string, host::files::Path> files;
    for (const std::string& path : paths)
        if (const auto file = effects().contains(path) ? std::nullopt : host::files::find(path)) files[path] = *file;
    s.coming = std::async(std::launch::async, [files = std::move(files)] {
        Sounds<Mix_Chunk> decoded;
        for (const auto& [path, file] : files)
            if (Mix_Chunk* chunk = decode(file.c_str())) decoded.emplace(path, chunk);
        return decoded;
    });
}

void unloadEffect(std::string_view path) {
    if (const auto found = effects().find(path); found != effects().end()) effects().erase(found);
}

void setEffectsVolume(double volume) {
    state().effectsVolume = std::clamp(volume, 0.0, 1.0);
    if (state().open) Mix_Volume(-1, loudness(volume));
}

double effectsVolume() { return state().effectsVolume; }

bool hasDevice() { return !device().silent; }

void close() {
    State& s = state();
    if (!s.open) return;
    Mix_HaltMusic();
    Mix_HaltChannel(-1);
    s.sampled.reset();
    effects().clear();
    s.musics.clear();
    Mix_CloseAudio();
    Mix_Quit();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    s.open = false;
    // The next sound then looks for a device again.
    if (std::exchange(s.silent, false)) SDL_setenv("SDL_AUDIODRIVER", "", 1);
}

}  // namespace stage::sound
