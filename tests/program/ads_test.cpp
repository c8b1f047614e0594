/*
 * Watches videos on the ads page and checks which popup answers each refusal, then asks the
 * continue guide for its verdict at each stage of a lost level. In both tests no video is to be
 * had until "Videos only" has been pressed.
 */
#include "engine/audio/audio_pause.h"
#include "game/meta/shop/video/continue_video_guide.h"
#include "platform/ads/video_limit_manager.h"
#include "support/driven_game.h"

#include <gmock/gmock.h>

namespace program {
namespace {

class AdsTest : public testing::Test {
protected:
    DrivenGame game{{"--gallery", "Ads"}};
};

TEST_F(AdsTest, AWatchedVideoPaysAndEachRefusalSaysWhy) {
    using testing::ElementsAre;
    game.Wait(1);
    game.PressAndWait("Video");
    EXPECT_THAT(game.Look().popups, ElementsAre("NoAdsPopup"));
    game.PressAndWait("OK");
    game.PressAndWait("Videos only", 3);
    game.PressAndWait("Video", 9);
    EXPECT_TRUE(engine::AudioPause::IsSet());
    game.PressAndWait("Close");
    EXPECT_TRUE(game.Look().Shows("rewards: 1, today: 1 of 10"));
    EXPECT_FALSE(game.Look().locked || engine::AudioPause::IsSet());

    // Jumps to the limit of 10 instead of watching nine more videos.
    platform::promotion::VideoLimitManager::SetTodayVideoExposureCount(10);
    game.PressAndWait("Video");
    game.SaveScreen("ads_limit");
    game.PressAndWait("OK");
    EXPECT_TRUE(game.Look().Shows("DAILY_LIMIT_REACHED"));
    // The key cuts the connection. The count still stands at 10, so the popup shows that a missing
    // connection is reported ahead of the daily limit.
    game.Key("End");
    game.PressAndWait("Video");
    EXPECT_THAT(game.Look().popups, ElementsAre("InternetConnectionPopup"));
}

TEST_F(AdsTest, AVideoContinuesALevelOnceAPlayAndNotTwiceInFiveMinutes) {
    using Guide = game::ContinueVideoGuide;
    using enum game::ContinueVideoStatus;
    // Loses a fresh play of the level and returns the guide's verdict; each call begins a new
    // play.
    const auto fail = [](int level) {
        Guide::OnLevelStartWithoutContinue(level);
        Guide::OnEnterContinuePopup();
        return Guide::CanShowVideo();
    };
    game.Wait(1);
    EXPECT_EQ(fail(18), NotInitialized);
    game.PressAndWait("Videos only", 3);
    // Level 18 is refused and 19 allowed, so the offer begins at 19.
    EXPECT_EQ(fail(18), BeforeUnlockLevel);
    EXPECT_EQ(fail(19), CanShow);
    Guide::OnShowVideo();
    Guide::OnContinueWithVideo();
    // Within the same play the reason is the video already used; in the next play it is the time
    // since then.
    EXPECT_EQ(Guide::CanShowVideo(), ContinuedWithVideo);
    EXPECT_EQ(fail(19), LastContinuedIn5Minute);
    // Changing the zone must not shorten the wait: after 290 seconds the video is still refused,
    // after 301 it is offered.
    game.SetTimeZone("America/Los_Angeles");
    game.Wait(290);
    EXPECT_EQ(fail(19), LastContinuedIn5Minute);
    game.Wait(11);
    EXPECT_EQ(fail(19), CanShow);
    // Unlike the video, a continue paid in coins still counts after the level is started again.
    Guide::OnContinueWithCoin();
    EXPECT_EQ(fail(19), ContinuedWithCoin);
}

}  // namespace

}  // namespace program
