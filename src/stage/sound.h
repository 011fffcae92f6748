#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// One music and many effects at a time. A missing file is silence; without a device everything plays into nothing.
namespace stage::sound {

void playMusic(std::string_view path, bool loop);
void stopMusic(bool release = false);
void pauseMusic();
void resumeMusic();
void rewindMusic();
bool musicPlaying();
void preloadMusic(std::string_view path);
void setMusicVolume(double volume);  // 0 to 1
double musicVolume();

int playEffect(std::string_view path, bool loop = false);  // a handle, 0 when there is nothing to play
void stopEffect(int handle);
void pauseEffect(int handle);
void resumeEffect(int handle);
void stopAllEffects();
void pauseAllEffects();
void resumeAllEffects();
void preloadEffect(std::string_view path);
// Decodes them on a thread of their own. An effect that is wanted meanwhile waits for that.
void preloadEffects(const std::vector<std::string>& paths);
void unloadEffect(std::string_view path);
void setEffectsVolume(double volume);
double effectsVolume();

// Samples of one channel, played once like an effect. A second call ends the first.
int playSamples(std::span<const std::int16_t> samples, int rate);

bool hasDevice();  // false where everything plays into nothing for want of one
void close();

}  // namespace stage::sound
