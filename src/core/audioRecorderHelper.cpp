/*
 * Runs one voice recording or playback at a time and pauses music and effects meanwhile. Starting
 * either one first ends the current playback and calls its error handler. A playback that reaches
 * its end is noticed by a timer, which restores the background before it calls the finish handler.
 */
#include "core/audioRecorderHelper.h"

#include "core/autoCallback.h"
#include "core/packageVersion.h"
#include "core/versionConfig.h"
#include "host/amr.h"
#include "host/files.h"
#include "host/fresh.h"
#include "host/microphone.h"
#include "stage/sound.h"

namespace sound = stage::sound;

namespace audioRecorderHelper {
namespace {

struct Playing {
    int sound = 0, end = 0;  // handles of stage::sound and of g_autoCallback
    Callback errorHandler;
};
constinit host::Fresh<Playing> m_playing;
constinit host::Fresh<Path> m_path;  // file of the running recording

void tell(const Callback& callback) {
    if (callback) callback();
}

void prepareBackgroundAudio() {
    sound::pauseMusic();
    sound::pauseAllEffects();
}

void restoreBackgroundAudio() {
    sound::resumeMusic();
    sound::resumeAllEffects();
}

// Returns the error handler instead of calling it, so the caller decides: the start functions call
// it, stopAudioPlay() drops it. It leaves the background paused, so each caller has to pause or
// restore it afterwards.
Callback endPlaying() {
    const Playing last = std::exchange(*m_playing, {});
    sound::stopEffect(last.sound);
    g_autoCallback->removeVelaList(last.end);
    return last.errorHandler;
}

}  // namespace

bool isAudioRecordSupport() { return isAtLeast(versionConfig().packageVersion, 2, 1); }

void startAudioRecord(const Path& path, const Callback& onErrorCallback) {
    if (!isAudioRecordSupport()) return tell(onErrorCallback);
    tell(endPlaying());
    prepareBackgroundAudio();
    *m_path = path;
    // The microphone isn't started when there is no sound device.
    if (sound::hasDevice() && host::microphone::start()) return;
    restoreBackgroundAudio();
    tell(onErrorCallback);
}

void stopAudioRecord(const std::function<void(bool, const Path&)>& onStopResult) {
    const std::string speech = host::microphone::stop();
    const Path path = std::exchange(*m_path, {});
    // An empty recording counts as a failure and writes no file. The handler gets the path in both
    // cases.
    const bool success = !speech.empty() && host::files::writeWhole(path, speech);
    // This comes before the handler, which may play the message at once. Restoring later would
    // bring the music back over that playback.
    if (isAudioRecordSupport()) restoreBackgroundAudio();
    if (onStopResult) onStopResult(success, path);
}

void cancleAudioRecord() {
    if (!isAudioRecordSupport()) return;
    host::microphone::cancel();
    restoreBackgroundAudio();
}

void startAudioPlay(const Path& fullpath, Callback finishHandler, Callback errorHandler) {
    if (!isAudioRecordSupport()) return tell(errorHandler);
    tell(endPlaying());
    const auto file = host::files::readFile(fullpath);
    const auto speech = file ? host::amr::decode(*file) : std::nullopt;
    if (!speech) {
        // The playback that ended above may have left the music paused, so a file that can't be
        // read or decoded must bring it back.
        restoreBackgroundAudio();
        return tell(errorHandler);
    }
    prepareBackgroundAudio();
    m_playing->sound = sound::playSamples(*speech, host::amr::rate);
    m_playing->errorHandler = std::move(errorHandler);
    // The length follows from the number of samples: 16000 of them at a rate of 8000 last 2
    // seconds. endPlaying() removes this timer, so a playback that was cut short doesn't call its
    // finish handler.
    m_playing->end = g_autoCallback->addVelaList(
        [finishHandler = std::move(finishHandler)] {
            *m_playing = {};
            restoreBackgroundAudio();
            tell(finishHandler);
        },
        static_cast<double>(speech->size()) / host::amr::rate);
}

void stopAudioPlay() {
    if (!isAudioRecordSupport()) return;
    endPlaying();
    restoreBackgroundAudio();
}

}  // namespace audioRecorderHelper
