#pragma once
#include <filesystem>
#include <functional>

// Records and plays voice messages, one at a time. Music and effects are silent meanwhile.
namespace audioRecorderHelper {

using Path = std::filesystem::path;
using Callback = std::function<void()>;

bool isAudioRecordSupport();  // whether this client offers voice at all

void startAudioRecord(const Path& path, const Callback& onErrorCallback = {});
void stopAudioRecord(const std::function<void(bool success, const Path& path)>& onStopResult = {});
void cancleAudioRecord();

// One of the two is called when it ends by itself; `errorHandler` also when something else begins.
void startAudioPlay(const Path& fullpath, Callback finishHandler = {}, Callback errorHandler = {});
void stopAudioPlay();

}  // namespace audioRecorderHelper
