#pragma once
#include <cstdint>
#include <string>
#include <vector>

// Records speech. It is encoded while it comes in, so that nobody waits at the end.
namespace host::microphone {

bool start();        // false without a microphone; what was being recorded is gone
std::string stop();  // what was said since, as an AMR file; "" for nothing
void cancel();

// Tests speak here: every recording hears this instead of the device, and all of it at once. Nothing: the device again.
void playSpeech(std::vector<std::int16_t> speech);

}  // namespace host::microphone
