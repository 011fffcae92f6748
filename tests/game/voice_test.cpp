/*
 * Covers voice messages from the finger on the talk button to the sound at the other end. AtWar
 * presses, slides and releases the button; the recording becomes a file and a chat item, whose
 * send_flag goes from Waiting to Success, or to Fail without an answer. The later tests play such
 * files and check that music gives way to them and returns. The audio driver is chosen through
 * environment variables, which outlast a test, so a test that changes them has to put them back.
 */
#include "core/audioRecorderHelper.h"
#include "core/gameCommon.h"
#include "core/localization.h"
#include "core/vhNet.h"
#include "doors/frame.h"
#include "game/chat/ChatMode.h"
#include "game/frame/overlay.h"
#include "host/amr.h"
#include "host/files.h"
#include "host/microphone.h"
#include "stage/sound.h"
#include "state/PlayerMode.h"
#include "state/voiceFiles.h"
#include "tests/play/package.h"
#include "tests/state/state.h"

namespace voice_test {

// A player who talks while a war is running.
struct AtWar : Play {
    // The sound device is closed before the driver is chosen, because SDL reads the variable when
    // audio is opened. The dummy driver makes the tests independent of the machine's sound
    // hardware.
    AtWar() {
        stage::sound::close();
        setenv("SDL_AUDIODRIVER", "dummy", 1);
        g_PlayerMode->GetData();
        g_sceneManager->setScene(sceneMode::game);
        // Stands in for the lookup of the running battle, so that what is said goes to the Battle
        // channel, where the tests look for it.
        g_chatData->runningBattle = [] { return ChatType::Battle; };
        g_gameCommon->vhNetInit();
        changeMapScene::setCurrentMapStatus(m_MapEnum::guildwar);
        mainSurfaceModeShow::mainScrfaceChangeView();
        host::microphone::playSpeech(std::vector<std::int16_t>(host::amr::rate, 1000));
        wait(2);
    }
    // The made-up speech doesn't belong to the client and would otherwise stay for the tests that
    // follow.
    ~AtWar() override { host::microphone::playSpeech({}); }

    // Remembers the point of the press for slide() and letGo(), so it has to come first. A failed
    // ASSERT leaves only this helper, not the test that called it.
    void hold(double seconds) {
        const stage::Node* icon = find("Image_6");
        ASSERT_TRUE(icon);
        at_ = icon->toWorld({icon->width() / 2, icon->height() / 2});
        stage::director().touchBegin(0, at_);
        wait(seconds);
    }
    // Measured from the press, not from the last move: slide(20) after slide(200) brings the
    // finger back to 20 above the start.
    void slide(double up) { stage::director().touchMove(0, at_ + stage::Vec2{0, up}); }
    // The touch ends at the starting point even after slide(200), so whether a message is taken
    // back has to follow from the moves before.
    void letGo() { stage::director().touchEnd(0, at_); }

private:
    stage::Vec2 at_;
};

TEST(PressToTalk, SendsWhatWasSaid) {
    AtWar play;
    play.hold(3);
    EXPECT_TRUE(play.sees(g_tr("recording_tips1")));
    play.letGo();
    EXPECT_FALSE(play.sees(g_tr("recording_tips1")));
    const auto sent = g_chatData->held(ChatType::Battle);
    ASSERT_EQ(sent.size(), 1u);
    EXPECT_EQ(sent[0]->send_flag, SendFlag::Waiting);
    EXPECT_TRUE(voiceFiles::isName(sent[0]->paraData->filename));
    EXPECT_GE(sent[0]->paraData->voiceTime, 2);
    play.wait(1);
    // The server sends the message back to its author as well. It must be matched with the one
    // already held, so the count stays at 1.
    EXPECT_EQ(sent[0]->send_flag, SendFlag::Success);
    EXPECT_EQ(g_chatData->held(ChatType::Battle).size(), 1u) << "it came back, too";

    // Other players hear exactly the recording.
    play.hold(3);
    play.letGo();
    // The path is copied out before forget() drops the message. With the file and the message
    // gone, the client has to fetch the recording like any other listener, and the bytes must be
    // the same.
    const auto last = *voiceFiles::getRecordFilepath(g_chatData->held(ChatType::Battle).back()->paraData->filename);
    const auto speech = host::files::readFile(last);
    std::filesystem::remove(last);
    g_chatData->forget();  // makes the message count as new when it comes back
    play.wait(1);
    EXPECT_TRUE(speech && host::amr::decode(*speech));
    EXPECT_EQ(host::files::readFile(last), speech);

    // A recording ends after half a minute.
    play.hold(22);
    EXPECT_TRUE(play.sees(g_tr("recording_tips3", {{"num", 9}})));
    // 22 + 10 = 32 seconds pass the limit, so the recording is sent with the finger still down.
    // With the message that came back after forget() that makes two, and lifting the finger must
    // not add a third.
    play.wait(10);
    EXPECT_EQ(g_chatData->held(ChatType::Battle).size(), 2u);
    play.letGo();
    EXPECT_EQ(g_chatData->held(ChatType::Battle).size(), 2u);
}

TEST(PressToTalk, KeepsToItselfWhatWasTakenBack) {
    AtWar play;
    // A mere tap is too short to start a recording, so not even the hint appears.
    play.tap("Image_6");
    EXPECT_FALSE(play.sees(g_tr("recording_tips1")));

    play.hold(3);
    play.slide(200);
    EXPECT_TRUE(play.sees(g_tr("recording_tips2")));
    play.slide(20);
    EXPECT_FALSE(play.sees(g_tr("recording_tips2")));
    play.slide(200);
    play.letGo();

    // Long enough to start recording but too short to be sent. The notice goes away by itself
    // within 1.1 seconds.
    play.hold(0.75);
    play.letGo();
    EXPECT_TRUE(play.sees(g_tr("record_time_too_short")));
    play.wait(1.1);
    EXPECT_FALSE(play.sees(g_tr("record_time_too_short")));
    EXPECT_TRUE(g_chatData->held(ChatType::Battle).empty());
}

TEST(PressToTalk, SaysThatThereIsNoMicrophone) {
    AtWar play;
    // Without made-up speech the recorder has to open a real device. The disk driver writes its
    // output to /dev/null, but its input file doesn't exist, so only recording fails.
    host::microphone::playSpeech({});
    stage::sound::close();
    setenv("SDL_AUDIODRIVER", "disk", 1);
    setenv("SDL_DISKAUDIOFILE", "/dev/null", 1);
    setenv("SDL_DISKAUDIOFILEIN", "/nowhere", 1);
    play.hold(0.7);
    EXPECT_TRUE(play.sees(g_tr("record_error_hanppen")));
    play.letGo();
    play.wait(3);
    EXPECT_TRUE(g_chatData->held(ChatType::Battle).empty());
    // Closed again before the driver is set back, so that the next opening uses the dummy driver.
    stage::sound::close();
    setenv("SDL_AUDIODRIVER", "dummy", 1);
}

TEST(VoiceMessages, FailWithoutAnAnswerOrWithARefusal) {
    AtWar play;
    // Only the header of an AMR file, without any sound: enough for sending, which needs the file
    // to exist.
    ASSERT_TRUE(host::files::writeWhole(*voiceFiles::getRecordFilepath("AR_1.amr"), "#!AMR\n"));
    const auto item = std::make_shared<ChatItem>();
    item->type = ChatType::Battle;
    item->paraData = ChatVoice{.filename = "AR_1.amr", .voiceTime = 1};
    std::vector<int> flags;
    const auto told = [&](int flag, auto&) { flags.push_back(flag); };

    g_vhNet->disConnect();
    // True means only that sending has begun. Without a connection the failure is told later,
    // once, between 9 and 11 seconds after the call; for the missing file below the answer is
    // false at once.
    EXPECT_TRUE(ChatMode::sendVoiceMsg(item, told));
    play.wait(9);
    EXPECT_TRUE(flags.empty());
    play.wait(2);
    EXPECT_EQ(flags, std::vector{int(SendFlag::Fail)});
    item->paraData->filename = "AR_2.amr";
    EXPECT_FALSE(ChatMode::sendVoiceMsg(item, told)) << "nothing was recorded";
}

// Writes a message of two seconds.
std::filesystem::path message() {
    host::amr::Writer writer;
    writer.add(std::vector<std::int16_t>(2 * host::amr::rate, 1000));
    const auto path = *voiceFiles::getRecordFilepath("AR_1.amr");
    // EXPECT and not ASSERT, which can't be used in a function that returns a value.
    EXPECT_TRUE(host::files::writeWhole(path, writer.finish()));
    return path;
}

TEST(VoiceMessages, PlayOneAtATime) {
    Play play;
    const auto path = message();
    stage::sound::playMusic("sound/city.ogg", true);

    std::string told;
    const auto say = [&](const char* what) { return [&told, what] { told += what; }; };
    audioRecorderHelper::startAudioPlay(path, say("finished "), say("broken off "));
    EXPECT_FALSE(stage::sound::musicPlaying());
    play.wait(1);
    // The second start breaks off the first message and tells its owner at once. The new one lasts
    // two seconds: at 1.9 nothing more is told, at 2.1 it has finished.
    audioRecorderHelper::startAudioPlay(path, say("finished "), say("?"));
    EXPECT_EQ(told, "broken off ");
    play.wait(1.9);
    EXPECT_EQ(told, "broken off ");
    play.wait(0.2);
    EXPECT_EQ(told, "broken off finished ");
    EXPECT_TRUE(stage::sound::musicPlaying());

    // A missing file is reported through the second callback at once and leaves the music playing.
    audioRecorderHelper::startAudioPlay(path.parent_path() / "AR_2.amr", say("?"), say("missing"));
    EXPECT_EQ(told, "broken off finished missing");
    EXPECT_TRUE(stage::sound::musicPlaying());

    audioRecorderHelper::startAudioPlay(path, say("?"), say("?"));
    // Leaving for the login ends the message without calling either callback; the next start must
    // not call the old ones belatedly.
    g_sceneManager->setScene(sceneMode::login);
    audioRecorderHelper::startAudioPlay(path.parent_path() / "AR_2.amr");
    EXPECT_EQ(told, "broken off finished missing") << "it ended with the player's visit";
    stage::sound::stopMusic();
}

TEST(VoiceMessages, HoldTheMusicBackUntilTheyEnd) {
    Play play;
    stage::sound::playMusic("sound/city.ogg", true);
    audioRecorderHelper::startAudioPlay(message());
    // Music asked for during a message isn't lost but put off: it plays once the two seconds are
    // over.
    stage::sound::playMusic("sound/battle.ogg", true);  // as on the way to another map
    EXPECT_FALSE(stage::sound::musicPlaying());
    play.wait(2.1);
    EXPECT_TRUE(stage::sound::musicPlaying());

    audioRecorderHelper::startAudioPlay(message());
    play.restart();
    stage::sound::playMusic("sound/city.ogg", true);
    EXPECT_TRUE(stage::sound::musicPlaying()) << "the message has ended with the client";
    stage::sound::stopMusic();
}

TEST(VoiceMessages, NeedANewerPackage) {
    Package package;
    const auto offersVoice = [&](const char* version) {
        package.settings.packageVersion = version;
        return audioRecorderHelper::isAudioRecordSupport();
    };
    for (const char* version : {"2.1", "2.1.0.7", "3.0.0.0", "2.10"}) EXPECT_TRUE(offersVoice(version)) << version;
    for (const char* version : {"", "2", "2.0.9.9", "1.9", "0.0.0.1", "new"})
        EXPECT_FALSE(offersVoice(version)) << version;
}

}  // namespace voice_test
