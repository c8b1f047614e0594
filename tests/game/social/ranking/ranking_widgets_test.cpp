#include "engine/core/preferences.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/scene.h"
#include "engine/ui/image.h"
#include "game/meta/home/home_tab.h"
#include "game/social/ranking/click_guard.h"
#include "game/social/ranking/device_timer_holder.h"
#include "game/social/ranking/gamification_item_ui_informer.h"
#include "game/social/ranking/hover_bubble.h"
#include "game/social/ranking/player_name.h"
#include "game/social/ranking/ui_blocker.h"
#include "platform/time/server_time_manager.h"
#include "resources/pool/pool.h"
#include "services/team/troupel.h"
#include "support/home_game.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using namespace engine;
using namespace std::chrono_literals;

class RankingWidgetsTest : public testing::Test {
protected:
    SceneObject& Create(const std::string& name) {
        SceneObject& parent = *HomeTab::Current()->Object().FindBelow("Controls");
        return *parent.GetScene().Assets().templates.Create(name, parent);
    }
    static size_t Blockers() { return resources::Pool::GetUsingItems<UIBlocker>().size(); }

    program::HomeGame game{3};
};

TEST_F(RankingWidgetsTest, TheBubbleGoesByItselfByATapElsewhereAndByItsButton) {
    HoverBubble& bubble = *Create("TeamBubble").Get<HoverBubble>();
    std::vector<std::string> clicked;
    const Subscription listening =
        bubble.OnClickBubble([&](const ui::AnyValue& data) { clicked.push_back(data.Or<std::string>()); });

    bubble.ShowWithData(Vec3{0, 100, 0}, "team-1");
    game.Wait(2.1);
    EXPECT_THROW(game.Press("Settings"), program::DriveError) << "the blocker covers it";
    game.Wait(0.5);
    EXPECT_FALSE(bubble.IsActive());
    EXPECT_EQ(Blockers(), 0);

    bubble.Show();
    game.Tap({0, -400});
    EXPECT_EQ(Blockers(), 0);
    EXPECT_THAT(game.Look().popups, testing::IsEmpty());

    // While it is still disappearing.
    bubble.Hide();
    bubble.ShowWithData({}, "team-2");
    game.Wait(1);
    game.Press("View team");
    EXPECT_THAT(clicked, testing::ElementsAre("team-2"));
    EXPECT_TRUE(bubble.Data().IsNone());

    bubble.Show();
    bubble.Object().Destroy();
    EXPECT_EQ(Blockers(), 0);
}

TEST_F(RankingWidgetsTest, ABlockerFadesInUnlessTheScreenWasDimmedJustNow) {
    const auto raise = [] {
        UIBlocker::Setup("Troupel_UIBlocker", 1, {}, "Popup", 0);
        return resources::Pool::GetUsingItems<UIBlocker>().at(0)->Get<Image>();
    };
    game.Wait(1);
    const Image* image = raise();
    EXPECT_EQ(image->Opacity(), 0);
    game.Wait(0.3);
    EXPECT_FLOAT_EQ(image->Opacity(), 0.8f);
    UIBlocker::Hide(1);
    game.Wait(0.3);
    EXPECT_FLOAT_EQ(raise()->Opacity(), 0.8f);
}

TEST_F(RankingWidgetsTest, ASecondTimerReplacesTheFirst) {
    SceneObject& plate = Create("DeviceCountdown");
    auto& timer = *plate.Get<DeviceTimerHolder>();
    const TextLabel& label = *plate.GetBelow<TextLabel>();
    const Moment now = platform::ServerTimeManager::GetUtcTime(platform::TimeBase::Device);
    int calls = 0;

    timer.SetTimer(now + 27h + 4min, [&] { ++calls; });
    EXPECT_EQ(label.Text(), "1D 03h");
    timer.SetTimer(now + 2s, [&] { ++calls; });
    EXPECT_EQ(label.Text(), "00:00:02");
    EXPECT_FALSE(timer.IsEnd());
    game.Wait(4);
    EXPECT_EQ(label.Text(), "Finished!");
    EXPECT_TRUE(timer.IsEnd());
    EXPECT_EQ(calls, 1);
}

TEST_F(RankingWidgetsTest, ARankIsAMedalANumberOrBeyondTheMaximum) {
    const SceneObject& row = Create("RankingRow");
    auto& medal = *row.Find("Medal")->Get<Image>();
    auto& label = *row.Find("Rank")->Get<TextLabel>();
    for (const auto& [rank, maximum, medals, text] : {std::tuple{0, 100, Medals::Shown, std::string("-")},
                                                      {3, 100, Medals::Shown, ""},
                                                      {2, 100, Medals::Hidden, "2"},
                                                      {100, 100, Medals::Shown, "100"},
                                                      {101, 100, Medals::Shown, "100+"},
                                                      {5000, -1, Medals::Shown, "5000"}}) {
        GamificationItemUIInformer::SetRank(medal, label, rank, maximum, medals);
        EXPECT_EQ(label.Text(), text);
        EXPECT_EQ(medal.IsActive(), text.empty()) << rank;
    }
}

TEST_F(RankingWidgetsTest, TheGuardCountsFromTheLastTapThatItAccepted) {
    EXPECT_TRUE(TroupelClickGuard::CanProceed("TeamCreate"));
    game.Wait(0.3);
    EXPECT_FALSE(TroupelClickGuard::CanProceed("TeamCreate"));
    for (int i = 0; i < 70; ++i)
        EXPECT_TRUE(TroupelClickGuard::CanProceed("JoinRequest." + std::to_string(i)));
    EXPECT_FALSE(TroupelClickGuard::CanProceed("TeamCreate")) << "only stale keys are pruned";
    game.Wait(0.3);
    EXPECT_TRUE(TroupelClickGuard::CanProceed("TeamCreate"));
}

TEST_F(RankingWidgetsTest, APlayerKeepsHisTemporaryNameUntilHeChoosesOne) {
    const std::string name = PlayerName::MyName();
    EXPECT_THAT(name, testing::MatchesRegex("User[0-9]{6}"));
    EXPECT_EQ(PlayerName::MyName(), name);
    Preferences::Current().SetString(services::team::Troupel::UserNameKey, "Mia");
    EXPECT_EQ(PlayerName::MyName(), "Mia");
}

}  // namespace
}  // namespace game
