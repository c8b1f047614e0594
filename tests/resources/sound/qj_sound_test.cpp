#include "engine/audio/audio.h"
#include "engine/core/preferences.h"
#include "engine/core/resources.h"
#include "engine/device/vibrator.h"
#include "engine/motion/tween.h"
#include "engine/scene/scene.h"
#include "resources/sound/qj_sound_helper.h"
#include "resources/sound/simple_sound.h"
#include "support/folders.h"
#include "support/sounds.h"

#include <fstream>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace resources {
namespace {

class QJSoundTest : public testing::Test {
protected:
    QJSoundTest() {
        foundation::Singletons::Reset();
        WriteSound(folder.Path() / "hit.wav", 1);
        WriteSound(folder.Path() / "bgm_main.wav", 5);
        WriteSound(folder.Path() / "bgm_play.wav", 5);
        audio = std::make_unique<engine::Audio>(folder.Path());
    }
    ~QJSoundTest() override {
        foundation::Singletons::Reset();
        engine::Resources::SetRoot({});
    }

    // How many channels sound.
    int CountPlaying() {
        int count = 0;
        for (const auto* source : scene.Root().AllBelow<engine::AudioSource>())
            count += source->IsPlaying();
        return count;
    }

    TemporaryFolder folder;
    engine::Preferences preferences;
    engine::FrameLoop loop{engine::MakeVirtualClock(0.05)};
    engine::SceneAssets assets;
    std::unique_ptr<engine::Audio> audio;
    engine::Scene scene{assets};
    engine::Tweens tweens;
};

TEST_F(QJSoundTest, LimitsChannelsAndRepeats) {
    QJSoundHelper::SetMaxChannelForClip("hit", 2);
    for (int i = 0; i < 3; ++i)
        QJSoundHelper::Play("hit");
    EXPECT_EQ(CountPlaying(), 2);
    QJSoundHelper::StopAll();
    loop.RunFor(0.1);
    for (const int expected : {1, 1, 2}) {
        QJSoundHelper::Play("hit", false, 1, 0.09f);
        EXPECT_EQ(CountPlaying(), expected);
        loop.RunFrame();
    }
}

TEST_F(QJSoundTest, MusicChangesWithAFade) {
    QJSoundHelper::PlayBGM("bgm_main");
    EXPECT_TRUE(QJSoundHelper::IsPlaying("bgm_main"));
    QJSoundHelper::PlayBGM("bgm_play");
    loop.RunFor(0.4);
    EXPECT_TRUE(QJSoundHelper::IsPlaying("bgm_main"));
    EXPECT_FALSE(QJSoundHelper::IsPlaying("bgm_play"));
    loop.RunFor(0.5);
    EXPECT_FALSE(QJSoundHelper::IsPlaying("bgm_main"));
    EXPECT_TRUE(QJSoundHelper::IsPlaying("bgm_play"));
    QJSoundHelper::StopBGM();
    loop.RunFor(0.6);
    EXPECT_EQ(CountPlaying(), 0);
}

// A page that opens and closes quickly must not leave its music behind.
TEST_F(QJSoundTest, MusicStoppedDuringAChangeStaysSilent) {
    QJSoundHelper::PlayBGM("bgm_main");
    QJSoundHelper::PlayBGM("bgm_play");
    loop.RunFrame();
    QJSoundHelper::SetEnableBGM(false);
    loop.RunFor(2);
    EXPECT_EQ(CountPlaying(), 0);
}

TEST_F(QJSoundTest, MusicThatPlaysGoesOn) {
    QJSoundHelper::PlayBGM("bgm_main");
    QJSoundHelper::PlayBGM("bgm_main");
    loop.RunFor(2);
    EXPECT_TRUE(QJSoundHelper::IsPlaying("bgm_main"));
    EXPECT_EQ(CountPlaying(), 1);
}

TEST_F(QJSoundTest, KeepsAndHeedsThePlayersSettings) {
    engine::DesktopVibrator vibrator;
    QJSoundHelper::SetVolumeSFX(0.8f);
    QJSoundHelper::Play("hit", 0.5f);
    EXPECT_FLOAT_EQ(scene.Root().GetBelow<engine::AudioSource>()->Volume(), 0.4f);
    QJSoundHelper::StopAll();
    QJSoundHelper::Vibrate(30);
    EXPECT_EQ(vibrator.Take().size(), 1u);

    QJSoundHelper::SetEnableSFX(false);
    QJSoundHelper::SetEnableHaptic(false);
    foundation::Singletons::Reset();  // the next start of the game
    EXPECT_FLOAT_EQ(QJSoundHelper::VolumeSFX(), 0.8f);
    QJSoundHelper::Play("hit");
    QJSoundHelper::Vibrate(30);
    EXPECT_EQ(CountPlaying(), 0);
    EXPECT_TRUE(vibrator.Take().empty());
}

TEST_F(QJSoundTest, MusicThatIsTurnedDownStillChangesAndStops) {
    QJSoundHelper::SetVolumeBGM(0);
    QJSoundHelper::PlayBGM("bgm_main");
    QJSoundHelper::PlayBGM("bgm_play");
    EXPECT_EQ(CountPlaying(), 1);
    QJSoundHelper::StopBGM();
    QJSoundHelper::SetVolumeBGM(1);
    EXPECT_EQ(CountPlaying(), 0);
}

TEST_F(QJSoundTest, TheSimplePlayerPlaysWhatItsTableLists) {
    engine::Resources::SetRoot(folder.Path());
    SimpleSound::Play("hit");
    EXPECT_EQ(CountPlaying(), 0);
    std::filesystem::create_directory(folder.Path() / "tables");
    std::ofstream(folder.Path() / "tables" / "SimpleSound.json")
        << R"({"bgm": ["bgm_main", "bgm_play"], "sfx": ["hit"]})";

    SimpleSound::Play("hit");
    SimpleSound::Play("hit");
    EXPECT_EQ(CountPlaying(), 1);
    SimpleSound::Stop("hit");
    EXPECT_TRUE(SimpleSound::GetClip("hit"));
    EXPECT_FALSE(SimpleSound::GetClip("bgm_main"));

    for (const char* name : {"bgm_main", "bgm_main", "bgm_play"})
        SimpleSound::PlayBGM(name);
    SimpleSound::StopBGM(-1);
    loop.RunFor(0.5);
    EXPECT_EQ(CountPlaying(), 2);
    SimpleSound::PlayBGM("bgm_play");
    loop.RunFor(0.6);
    EXPECT_EQ(CountPlaying(), 1);
}

}  // namespace
}  // namespace resources
