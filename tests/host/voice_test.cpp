/*
 * Checks the AMR codec and the microphone with sine tones instead of real speech. hum makes a
 * tone, encoded or the microphone turns it into an AMR file, and toneOf and loudnessOf measure
 * what decode gives back, since a lossy codec never returns the same samples. The microphone tests
 * steer SDL through environment variables, which have to be set before recording starts.
 */
#include <SDL.h>
#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cmath>
#include <filesystem>
#include <numbers>

#include "host/amr.h"
#include "host/files.h"
#include "host/microphone.h"
#include "stage/sound.h"

namespace voice_test {

using Speech = std::vector<std::int16_t>;

// A sine with a peak of 9000, well inside the 16-bit range, so nothing is clipped.
Speech hum(double tone, int samples) {
    Speech speech;
    for (int i = 0; i < samples; ++i)
        speech.push_back(static_cast<std::int16_t>(9000 * std::sin(2 * std::numbers::pi * tone * i / host::amr::rate)));
    return speech;
}

// The frequency in hertz. The first tenth of a second is left out, as the codec settles in it.
double toneOf(const Speech& speech) {
    // A tone crosses zero twice in each period: 880 crossings within one second make 440 Hz.
    int crossings = 0;
    const int begin = host::amr::rate / 10, end = static_cast<int>(speech.size());
    for (int i = begin + 1; i < end; ++i) crossings += (speech[i - 1] < 0) != (speech[i] < 0);
    return crossings / 2.0 * host::amr::rate / (end - begin);
}

// The root mean square; for a sine with a peak of 9000 it is about 6364.
double loudnessOf(const Speech& speech) {
    double sum = 0;
    for (const double sample : speech) sum += sample * sample;
    return std::sqrt(sum / static_cast<double>(speech.size()));
}

// Feeds the writer in pieces, the last of which may be shorter. A piece of 0 would never get
// through a speech that isn't empty.
std::string encoded(std::span<const std::int16_t> speech, std::size_t piece) {
    host::amr::Writer writer;
    for (std::size_t at = 0; at < speech.size(); at += piece)
        writer.add(speech.subspan(at, std::min(piece, speech.size() - at)));
    return writer.finish();
}

// With SDL's "disk" driver the microphone reads a file.
struct Microphone : testing::Test {
    Microphone() {
        // SDL picks its driver when audio is initialised, so sound that is already open has to go
        // first.
        stage::sound::close();
        setenv("SDL_AUDIODRIVER", "disk", 1);
        setenv("SDL_DISKAUDIOFILE", "/dev/null", 1);
        setenv("SDL_DISKAUDIODELAY", "1", 1);
    }
    ~Microphone() override {
        // Recording has to end before its file and the driver settings are taken away.
        host::microphone::cancel();
        for (const char* name : {"SDL_DISKAUDIOFILE", "SDL_DISKAUDIOFILEIN", "SDL_DISKAUDIODELAY"}) unsetenv(name);
        setenv("SDL_AUDIODRIVER", "dummy", 1);
        std::filesystem::remove(heard);
    }
    // The process number keeps test processes that run side by side from sharing a file.
    const std::filesystem::path heard =
        std::filesystem::temp_directory_path() / ("heard-" + std::to_string(getpid()) + ".raw");
};

TEST(Amr, KeepsTheVoice) {
    const Speech speech = hum(440, 8050);  // a little longer than fifty frames
    const std::string file = encoded(speech, 77);
    EXPECT_EQ(file, encoded(speech, speech.size())) << "however it comes in";
    // 8050 samples at 160 a frame fill 50 frames and part of a 51st, which is written as a whole
    // one: 6 bytes of header and 51 times 32, or 1638 bytes.
    EXPECT_EQ(file.size(), 6u + 51 * 32);
    const auto back = host::amr::decode(file);
    ASSERT_TRUE(back);
    EXPECT_EQ(back->size(), 51u * host::amr::frame);
    EXPECT_NEAR(toneOf(*back), 440, 5);
    EXPECT_NEAR(loudnessOf(*back), loudnessOf(speech), loudnessOf(speech) / 5);
}

TEST(Amr, ReadsNoMoreThanThereIs) {
    using host::amr::decode;
    // Without speech there is not even a header.
    EXPECT_EQ(encoded({}, 1), "");
    const std::string file = encoded(hum(440, 800), 160);
    for (const std::string& broken : {std::string(), std::string("#!AMR\n"), file.substr(1), file.substr(0, 20),
                                      "#!AMR\n" + std::string(100, '\x4c')})
        EXPECT_FALSE(decode(broken)) << broken.size();
    // The fifth frame lacks its last byte and is left out; the four whole ones before it still
    // count.
    EXPECT_EQ(decode(file.substr(0, file.size() - 1))->size(), 4u * host::amr::frame);
    // The length of the result is capped at 60 seconds, however much the input would unfold to.
    EXPECT_EQ(decode("#!AMR\n" + std::string(1'000'000, '\x7c'))->size(), 60u * host::amr::rate) << "silence for hours";
}

TEST_F(Microphone, RecordsWhatIsSaid) {
    // A pipe holds no more than 64 KB, so that the microphone must have read some of it by now, even on a busy machine.
    const Speech speech = hum(600, 12 * host::amr::rate);
    // A FIFO opened for both reading and writing doesn't block on Linux, so neither this open nor
    // the microphone's has to wait for the other end.
    ASSERT_EQ(mkfifo(heard.c_str(), 0600), 0);
    const int pipe = open(heard.c_str(), O_RDWR);
    setenv("SDL_DISKAUDIOFILEIN", heard.c_str(), 1);
    ASSERT_TRUE(host::microphone::start());
    // 12 seconds are 192,000 bytes. write returns when at most 65,536 of them are left in the
    // pipe, so at least 7.9 seconds have been read, more than the 5 asked for below.
    ASSERT_EQ(write(pipe, speech.data(), speech.size() * 2), std::ssize(speech) * 2);
    close(pipe);
    auto said = host::amr::decode(host::microphone::stop());
    ASSERT_TRUE(said && said->size() > 5u * host::amr::rate);
    said->resize(5 * host::amr::rate);
    EXPECT_NEAR(toneOf(*said), 600, 8);
    EXPECT_EQ(host::microphone::stop(), "") << "it has ended";
}

TEST_F(Microphone, IsMissed) {
    setenv("SDL_DISKAUDIOFILEIN", heard.c_str(), 1);  // there is no such file
    EXPECT_FALSE(host::microphone::start());
}

}  // namespace voice_test
