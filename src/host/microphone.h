#pragma once
#include <string>

// Records speech. It is encoded while it comes in, so that nobody waits at the end.
namespace host::microphone {

bool start();        // false without a microphone; what was being recorded is gone
std::string stop();  // what was said since, as an AMR file; "" for nothing
void cancel();

}  // namespace host::microphone
