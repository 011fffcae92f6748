#pragma once
#include <string>

// One background music and any number of effects, each behind a switch of the player's. It remembers the music that was
// last asked for, so that switching it back on finds the right one.
class MusicManager {
public:
    void playMusic(const std::string& file, bool isLoop = false);
    void stopMusic(bool isReleaseData = false);
    void openMusic();  // the switch
    void closeMusic();
    bool isOpenMusic() const { return musicOn_; }

    int playEffect(const std::string& file, bool isLoop = false);  // a handle for stage::sound, or 0
    void openEffects() { effectsOn_ = true; }
    void closeEffects();
    bool isOpenEffects() const { return effectsOn_; }

    void onDidEnterBackground();
    void onWillEnterForeground();

private:
    bool musicOn_ = true, effectsOn_ = true, loop_ = true;
    std::string last_;
};

inline MusicManager* g_musicManager = nullptr;

// The sounds of buttons; see Sounds.json.
std::string g_SOUNDS_SURE_PATH();
std::string g_SOUNDS_CANCLE_PATH();
std::string soundPath(int id);  // "" for an id without a row
