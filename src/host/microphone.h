#pragma once
#include <cstdint>
#include <string>
#include <vector>

// Records speech. It is encoded during the recording, so that the player doesn't wait at the end.
namespace host::microphone {

bool start();        // false without a microphone; drops an earlier recording
std::string stop();  // returns the speech as an AMR file; "" when there was none
void cancel();

// Replaces the microphone in tests: every recording gets these samples at once. An empty value restores the device.
void playSpeech(std::vector<std::int16_t> speech);

}  // namespace host::microphone
