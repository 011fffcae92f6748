/*
 * Plays music and effects through the dummy driver of SDL, so the tests need no sound device. They
 * judge by the handles of effects and by whether music is playing: handle 0 means that nothing was
 * played, and an equal handle means that a call joined a sound already begun. The fixture closes
 * the sound after each test.
 */
#include "stage/sound.h"

#include <gtest/gtest.h>

#include "host/clock.h"
#include "host/files.h"
#include "programs/checkout.h"
#include "tests/stage/shot.h"

namespace sound_test {

namespace sound = stage::sound;

struct Sound : testing::Test {
    Sound() {
        // SDL reads this when it opens the audio, so it must be set before the first call that
        // plays something.
        setenv("SDL_AUDIODRIVER", "dummy", 1);
        host::files::appendSearchPath(checkout::res());
    }
    ~Sound() override {
        sound::close();
        host::files::removeSearchPath(checkout::res());
    }
};

TEST_F(Sound, PlaysOneMusicAndManyEffects) {
    sound::setMusicVolume(0.5);
    sound::playMusic("sound/city.ogg", true);
    EXPECT_TRUE(sound::musicPlaying());
    sound::pauseMusic();
    EXPECT_FALSE(sound::musicPlaying());
    // The pause holds for the music as such, not for one piece, so a piece started meanwhile stays
    // silent until resumeMusic.
    sound::playMusic("sound/login.ogg", false);
    EXPECT_FALSE(sound::musicPlaying()) << "the new piece waits, too";
    sound::resumeMusic();
    EXPECT_TRUE(sound::musicPlaying());

    const int first = sound::playEffect("sound/sure.ogg", true), second = sound::playEffect("sound/sure.ogg");
    EXPECT_GT(first, 0);
    EXPECT_NE(first, second);
    sound::stopEffect(first);
    sound::stopEffect(first);  // a handle whose sound has ended does nothing
    // The second effect was not stopped and may still be playing while its file is unloaded.
    sound::unloadEffect("sound/sure.ogg");
    sound::stopMusic(true);
    EXPECT_FALSE(sound::musicPlaying());
    EXPECT_EQ(sound::musicVolume(), 0.5);
}

TEST_F(Sound, IsPlayedOnceForAllThatStrikeTogether) {
    const char* longOne = "sound/battle.ogg";  // doesn't end while the test runs
    // Time stands still from here on, so the calls count as simultaneous however slow the machine
    // is.
    host::clock::takeOver(0);
    const int first = sound::playEffect(longOne);
    EXPECT_GT(first, 0);
    EXPECT_EQ(sound::playEffect(longOne), first);
    EXPECT_NE(sound::playEffect("sound/sure.ogg"), first);
    // A repeating effect gets a handle of its own, since it has to be stopped separately.
    const int repeated = sound::playEffect(longOne, true);
    EXPECT_NE(repeated, first);

    sound::stopEffect(first);
    const int second = sound::playEffect(longOne);
    EXPECT_NE(second, first) << "the first one has ended";
    EXPECT_NE(second, repeated);
    // After 0.06 seconds the same file counts as a new strike, although the former sound is still
    // playing.
    host::clock::advance(0.06);
    EXPECT_NE(sound::playEffect(longOne), second);
    host::clock::release();
}

TEST_F(Sound, IsSilentWithoutAWholeFile) {
    EXPECT_EQ(sound::playEffect("sound/none.ogg"), 0);
    EXPECT_EQ(sound::playEffect(""), 0);
    sound::playMusic("sound/none.ogg", true);
    EXPECT_FALSE(sound::musicPlaying());

    const shot::Folder folder;
    // The file begins as a proper piece and breaks off, so finding it is not enough to play it.
    folder.write("cut.ogg", host::files::readFile(*host::files::find("sound/login.ogg"))->substr(0, 6000));
    sound::playMusic("cut.ogg", true);
    EXPECT_FALSE(sound::musicPlaying());
    sound::playMusic("sound/city.ogg", true);
    EXPECT_TRUE(sound::musicPlaying()) << "a broken piece doesn't silence the next one";
}

TEST_F(Sound, ReadsEffectsAheadThoughNothingHasPlayedYet) {
    sound::preloadEffects({"sound/sure.ogg"});
    // From here on the file can't be found, so the effect has to come from what was read ahead.
    host::files::removeSearchPath(checkout::res());
    EXPECT_NE(sound::playEffect("sound/sure.ogg"), 0);
}

}  // namespace sound_test
