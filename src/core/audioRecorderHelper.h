#pragma once
#include <filesystem>
#include <functional>

// Records and plays voice messages, one at a time. Music and effects are silent meanwhile.
namespace audioRecorderHelper {

using Path = std::filesystem::path;
using Callback = std::function<void()>;

bool isAudioRecordSupport();  // whether this client can record and play voice messages

void startAudioRecord(const Path& path, const Callback& onErrorCallback = {});
void stopAudioRecord(const std::function<void(bool success, const Path& path)>& onStopResult = {});
void cancleAudioRecord();

// Calls one of the two handlers when the playback ends by itself. `errorHandler` is also called when another recording
// or playback begins.
void startAudioPlay(const Path& fullpath, Callback finishHandler = {}, Callback errorHandler = {});
void stopAudioPlay();

}  // namespace audioRecorderHelper
