#pragma once
#include <string>

// Plays one background music and any number of effects. The player can switch off either. The music that was asked for
// last is remembered, so that it plays when music is switched on again.
class MusicManager {
public:
    void playMusic(const std::string& file, bool isLoop = false);
    void stopMusic(bool isReleaseData = false);
    void openMusic();  // switches music on
    void closeMusic();
    bool isOpenMusic() const { return musicOn_; }

    int playEffect(const std::string& file, bool isLoop = false);  // returns a handle for stage::sound, or 0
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

// The sounds of buttons, from Sounds.json.
std::string g_SOUNDS_SURE_PATH();
std::string g_SOUNDS_CANCLE_PATH();
std::string soundPath(int id);  // empty for an id without a row
