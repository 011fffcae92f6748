/*
 * Records speech into an AMR writer, fed either by an SDL capture device or at once by the samples
 * of playSpeech(). start() puts a new recording in place only when its source works, stop() takes
 * it out and returns the encoded file, and cancel() just drops it. At most one recording exists at
 * a time.
 */
#include "host/microphone.h"

#include <SDL.h>

#include <memory>

#include "host/amr.h"
#include "host/fresh.h"
#include "host/log.h"

namespace host::microphone {
namespace {

class Recording {
public:
    Recording() = default;
    ~Recording() {
        close();
        if (ready_) SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }
    Recording(const Recording&) = delete;

    void hear(std::span<const std::int16_t> speech) { writer_.add(speech); }

    bool openDevice() {
        ready_ = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0;
        SDL_AudioSpec wanted{};
        wanted.freq = amr::rate;
        wanted.format = AUDIO_S16SYS;
        wanted.channels = 1;
        wanted.samples = amr::frame * 2;
        wanted.userdata = &writer_;
        wanted.callback = [](void* writer, Uint8* bytes, int size) {  // on a thread of its own
            static_cast<amr::Writer*>(writer)->add(
                {reinterpret_cast<const std::int16_t*>(bytes), static_cast<std::size_t>(size) / sizeof(std::int16_t)});
        };
        // The null for the obtained format makes SDL convert whatever the device delivers to the
        // wanted one, so the writer gets 16-bit mono at its own rate.
        if (ready_) device_ = SDL_OpenAudioDevice(nullptr, SDL_TRUE, &wanted, nullptr, 0);
        if (device_) SDL_PauseAudioDevice(device_, SDL_FALSE);
        return device_ != 0;
    }

    std::string finish() {
        close();
        return writer_.finish();
    }

private:
    // Afterwards nobody writes any more.
    void close() {
        // Closing waits for a running callback, so the writer must not be finished or destroyed
        // before it. The exchange leaves 0 behind, which makes the second call, from the
        // destructor after finish(), harmless.
        if (device_) SDL_CloseAudioDevice(std::exchange(device_, 0));
    }

    amr::Writer writer_;
    SDL_AudioDeviceID device_ = 0;
    bool ready_ = false;
};

constinit Fresh<std::unique_ptr<Recording>> m_recording;

std::vector<std::int16_t>& played() {
    static std::vector<std::int16_t> speech;
    return speech;
}

}  // namespace

bool start() {
    cancel();
    auto recording = std::make_unique<Recording>();
    if (!played().empty()) {
        recording->hear(played());
    } else if (!recording->openDevice()) {
        info("no microphone: ", SDL_GetError());
        return false;
    }
    *m_recording = std::move(recording);
    return true;
}

std::string stop() {
    const auto recording = std::exchange(*m_recording, nullptr);
    return recording ? recording->finish() : "";
}

void cancel() { m_recording->reset(); }

void playSpeech(std::vector<std::int16_t> speech) { played() = std::move(speech); }

}  // namespace host::microphone
