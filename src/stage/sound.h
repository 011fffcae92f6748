#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// Plays one music and many effects at a time. A missing file is silent. Without a sound device everything is.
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

int playEffect(std::string_view path, bool loop = false);  // returns a handle, 0 when nothing can be played
void stopEffect(int handle);
void pauseEffect(int handle);
void resumeEffect(int handle);
void stopAllEffects();
void pauseAllEffects();
void resumeAllEffects();
void preloadEffect(std::string_view path);
// Reads the effects on a thread of its own. Playing any effect meanwhile waits until all are read.
void preloadEffects(const std::vector<std::string>& paths);
void unloadEffect(std::string_view path);
void setEffectsVolume(double volume);
double effectsVolume();

// Plays samples of one channel once, like an effect. A second call ends the first. `rate` is in samples per second.
int playSamples(std::span<const std::int16_t> samples, int rate);

bool hasDevice();  // whether there is a sound device
void close();

}  // namespace stage::sound
