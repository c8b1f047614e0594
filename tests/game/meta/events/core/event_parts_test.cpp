#include "engine/core/clock.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "engine/scene/template_library.h"
#include "event_player.h"
#include "foundation/diagnostics/singleton.h"
#include "game/meta/economy/rewards/owed_rewards.h"
#include "game/meta/economy/rewards/reward_manager.h"
#include "game/meta/events/core/event_banner_anim_holder.h"
#include "game/meta/events/core/schedule_helper.h"
#include "game/meta/home/home_tab.h"

namespace game {
namespace {

using namespace std::chrono;
using engine::DateTime;

TEST(ScheduleHelperTest, TheRotationGivesNineDaysToThePassAndFiveToTheOtherEvent) {
    using enum ScheduleHelper::CurrentEvent;
    const DateTime start = ScheduleHelper::StartTime;
    const struct {
        DateTime now;
        ScheduleHelper::CurrentEvent event;
        DateTime rotation;
    } cases[] = {{start, SeasonPass, start},
                 {start + days(9) - 1min, SeasonPass, start},
                 {start + days(9), RavuzizeVozav, start},
                 {start + days(20), SeasonPass, start + days(14)},
                 {start - 7h - 1min, SeasonPass, start},
                 {start - 7h, None, start}};
    const foundation::SingletonsEnd end;
    for (const auto& [now, event, rotation] : cases) {
        const engine::VirtualTime time(engine::Moment::FromLocal(now));
        ScheduleHelper::Reset();
        EXPECT_EQ(ScheduleHelper::GetCurrentEvent(), event) << now.Ticks();
        EXPECT_EQ(ScheduleHelper::GetCurrentScheduleStartTime(), rotation) << now.Ticks();
    }
}

using OwedRewardsTest = EventPlayer;

TEST_F(OwedRewardsTest, WhatAStopHasLeftIsPaidOnceAndWhatWasGrantedIsNot) {
    Start("2026-12-28T03:00:00", 5);
    const int coins = Count(ItemId::Coin);
    OwedRewards::Add("granted", {RewardInfo::Coin(7)});
    OwedRewards::Add("left", {RewardInfo::Coin(100), RewardInfo::Coin(20)});
    (void)RewardManager::GiveRewardsAndShowAnim(
        RewardParam(RewardInfo::Coin(7), "granted", RewardParam::Type::EventReward));
    Restart("2026-12-28T04:00:00");
    Restart("2026-12-28T05:00:00");
    EXPECT_EQ(Count(ItemId::Coin), coins + 127);
}

// Fills with its one gain.
class JarBanner final : public engine::Component, public IEventAnimBanner {
public:
    engine::SceneObject& BannerObject() const override { return Object(); }
    engine::Task<> Animate() override {
        return holder.GainAnimationAsync([this] { told->push_back("ended"); });
    }
    bool CanAnim() const override { return told->empty(); }
    bool IsFullWhenActive() const override { return !told->empty(); }
    int ProgressValueWhenGain() const override { return 0; }
    int ProgressValueWhenActive() const override { return 3; }
    int GainAmount() const override { return 3; }
    bool HasTimer() const override { return true; }
    int MaximumProgressValue() const override { return 3; }
    bool HasFullIcon() const override { return true; }
    void UpdateDataProcess() override { told->push_back("applied"); }
    void UpdateGainAmountText() override {}
    void Describe(engine::Fields& fields) override { holder.Describe(fields); }

    EventBannerAnimHolder holder;
    std::vector<std::string>* told = nullptr;
};

TEST(EventBannerAnimHolderTest, TheGainIsAppliedOnceAlsoWhenTheBannerIsDestroyedOnTheWay) {
    program::HomeGame game(5);
    engine::RegisterComponent<JarBanner>("JarBanner");
    engine::SceneObject& home = HomeTab::Current()->Object();
    engine::TemplateLibrary& templates = home.GetScene().Assets().templates;
    templates.Add("JarBanner", R"({
        "JarBanner": {"icon": "Icon", "timeBG": "Time", "fullRoot": "Full", "gain": "Gain", "gainCount": "Gain"},
        "children": [{"name": "Icon"}, {"name": "Time"}, {"name": "Full"},
                     {"name": "Gain", "LayoutRect": {"position": [90, 40]}, "TextLabel": {}}]})");
    std::vector<std::string> told;
    const auto begin = [&]() -> engine::SceneObject& {
        told.clear();
        JarBanner& banner = *templates.Create("JarBanner", home)->Get<JarBanner>();
        banner.told = &told;
        banner.holder.Init(banner);
        banner.holder.SetUpUI();
        banner.StartRoutine(banner.Animate());
        game.Wait(0.6);
        return banner.Object();
    };

    engine::SceneObject& banner = begin();
    EXPECT_TRUE(game.Look().Shows("x3"));
    game.Wait(1.5);
    EXPECT_THAT(told, testing::ElementsAre("applied", "ended"));
    EXPECT_TRUE(banner.Find("Full")->IsActive());
    EXPECT_FALSE(banner.Find("Time")->IsActive());
    EXPECT_EQ(banner.Find("Gain")->Rect()->AnchoredPosition(), engine::Vec2(90, 40));

    begin().Destroy();
    game.Wait(2);
    EXPECT_THAT(told, testing::ElementsAre("applied"));
}

}  // namespace
}  // namespace game
