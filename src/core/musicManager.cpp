/*
 * Filters requests to stage::sound by two switches. last_ and loop_ keep the latest music request
 * even while music is off; openMusic plays it, and stopMusic forgets it.
 */
#include "core/musicManager.h"

#include "data/tables.h"
#include "stage/sound.h"

namespace sound = stage::sound;

void MusicManager::playMusic(const std::string& file, bool isLoop) {
    if (file.empty()) return;
    last_ = file;
    loop_ = isLoop;
    if (musicOn_) sound::playMusic(file, isLoop);
}

void MusicManager::stopMusic(bool isReleaseData) {
    last_.clear();
    loop_ = true;
    sound::stopMusic(isReleaseData);
}

void MusicManager::openMusic() {
    // If music was on already, nothing is done, so the tune doesn't start over.
    if (std::exchange(musicOn_, true)) return;
    if (!last_.empty()) sound::playMusic(last_, loop_);
}

void MusicManager::closeMusic() {
    // last_ is kept here, unlike in stopMusic, so openMusic can start it again.
    musicOn_ = false;
    sound::stopMusic();
}

int MusicManager::playEffect(const std::string& file, bool isLoop) {
    return effectsOn_ && !file.empty() ? sound::playEffect(file, isLoop) : 0;
}

void MusicManager::closeEffects() {
    effectsOn_ = false;
    sound::stopAllEffects();
}

void MusicManager::onDidEnterBackground() {
    sound::pauseMusic();
    sound::pauseAllEffects();
}

void MusicManager::onWillEnterForeground() {
    // Resuming comes first, so that the check below sees whether the music really plays. Music
    // without a loop isn't started again.
    sound::resumeMusic();
    sound::resumeAllEffects();
    // The system may have stopped the music while the client was in the background.
    if (musicOn_ && loop_ && !last_.empty() && !sound::musicPlaying()) sound::playMusic(last_, loop_);
}

std::string soundPath(int id) {
    const data::Sounds* row = g_data->sounds.find(id);
    return row ? row->sounds_path : "";
}

std::string g_SOUNDS_SURE_PATH() { return soundPath(5000004); }
std::string g_SOUNDS_CANCLE_PATH() { return soundPath(5000005); }
