/*
 * Plays sounds through sources in a scene and asks them whether they still play. The fixture
 * writes one readable and one unreadable sound into a temporary folder, and each test opens its
 * own Audio there. The frame loop runs on a virtual clock with a step of 0.1, so even ten seconds
 * of looping cost no real waiting.
 */
#include "engine/audio/audio_source.h"

#include "engine/core/console.h"
#include "engine/scene/scene.h"
#include "support/folders.h"
#include "support/sounds.h"

#include <fstream>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace engine {
namespace {

class AudioSourceTest : public testing::Test {
protected:
    AudioSourceTest() {
        WriteSound(folder.Path() / "ping.wav", 1);
        std::ofstream(folder.Path() / "broken.wav") << "no sound";
    }

    TemporaryFolder folder;
    FrameLoop loop{MakeVirtualClock(0.1)};
    SceneAssets assets;
    // Takes the assets in its constructor, so they have to be declared before it.
    Scene scene{assets};
};

TEST_F(AudioSourceTest, PlaysByTheGamesClock) {
    Audio audio(folder.Path());
    AudioSource& source = scene.Root().AddChild("Sound").Add<AudioSource>();
    source.Play();
    EXPECT_FALSE(source.IsPlaying());
    source.SetClip(audio.Find("ping"));
    source.Play();
    // Of the sound's one second, 0.8 are played here. The remaining 0.2 last 0.4 at half pitch, so
    // it still plays 0.3 later and has ended after 0.5.
    loop.RunFor(0.8);
    EXPECT_TRUE(source.IsPlaying());
    source.SetPitch(0.5);
    loop.RunFor(0.3);
    EXPECT_TRUE(source.IsPlaying());
    loop.RunFor(0.2);
    EXPECT_FALSE(source.IsPlaying());

    source.SetLoops(true);
    source.Play();
    loop.RunFor(10);
    EXPECT_TRUE(source.IsPlaying());
    source.Object().SetActive(false);
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(AudioSourceTest, ReportsABrokenSoundOnce) {
    Audio audio(folder.Path());
    std::vector<std::string> reports;
    const auto listening =
        Console::Listen([&](ConsoleEntry, std::string_view text) { reports.emplace_back(text); });
    EXPECT_EQ(audio.Find("broken"), nullptr);
    EXPECT_EQ(audio.Find("broken"), nullptr);
    EXPECT_EQ(audio.Find("pong"), nullptr);
    // Asking twice for the broken sound gives one report, and a name without a file gives null
    // without a report.
    EXPECT_THAT(reports, testing::ElementsAre(testing::HasSubstr("broken.wav")));
}

TEST_F(AudioSourceTest, AMissingSoundCardMeansSilence) {
    setenv("SDL_AUDIODRIVER", "none", 1);
    Audio audio(folder.Path());
    AudioSource& source = scene.Root().AddChild("Sound").Add<AudioSource>();
    source.SetClip(audio.Find("ping"));
    source.Play();
    EXPECT_TRUE(source.IsPlaying());
}

}  // namespace
}  // namespace engine
