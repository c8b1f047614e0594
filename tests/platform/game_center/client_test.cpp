#include "platform/game_center/client.h"

#include "engine/core/files.h"
#include "engine/core/resources.h"
#include "engine/core/temporary_folder.h"
#include "platform/core/platform_context.h"
#include "platform/game_center/game_center_settings.h"
#include "platform/tasks/task_runner.h"
#include "support/platform_fixture.h"

#include <cmath>
#include <thread>

namespace platform::game_center {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Builder = GameStatsEvent::Builder;
using enum GameStatsRecordResult;

class GameCenterTest : public PlatformTest {
protected:
    ~GameCenterTest() override { engine::Resources::SetRoot({}); }

    // All that the callback has heard.
    static std::vector<bool> Report(const std::string& key, double progress = 100) {
        std::vector<bool> answers;
        Client::ReportAchievementProgress(key, progress, [&](bool success) { answers.push_back(success); });
        return answers;
    }

    engine::DesktopGameServices& services = phone.gameServices;
};

TEST_F(GameCenterTest, EachShippedAchievementUnlocksAndStandsInTheList) {
    EXPECT_THAT(Report("achievementNovice"), ElementsAre(false));
    Client::Authenticate();
    for (const std::string name : {"NOVICE", "Beginner", "Apprentice", "Adept", "Solver", "Expert", "Master",
                                   "Grandmaster", "Genius", "Legend"})
        EXPECT_THAT(Report("achievement" + name), ElementsAre(true)) << name;
    EXPECT_THAT(Report("achievementNovice", 0), ElementsAre(true));
    Client::ShowAchievements();
    EXPECT_EQ(phone.screens.Top()->message, "10 of 10 unlocked");
}

TEST_F(GameCenterTest, WhatCannotBeReportedCompletesOnceWithFalse) {
    const engine::TemporaryFolder assets;
    engine::Resources::SetRoot(assets.Path());
    Client::Authenticate();
    services.TakeCalls();
    EXPECT_THAT(Report("good"), ElementsAre(false));
    EXPECT_EQ(TimesLogged("Game Center settings not found"), 1);

    ASSERT_FALSE(engine::ReplaceFile(
        assets.Path() / "tables" / (GameCenterSettings::ResourcePath + std::string(".json")),
        R"({"achievements": [null, {"key": "good", "googlePlayId": "levels-05"},
                                         {"key": "GOOD", "googlePlayId": "other"}, {"key": "blank", "googlePlayId": " "}]})"));
    for (const double progress : {100.0001, -1.0, HUGE_VAL, std::nan("")})
        EXPECT_THAT(Report("good", progress), ElementsAre(false)) << progress;
    for (const char* key : {"blank", "unknown", ""})
        EXPECT_THAT(Report(key), ElementsAre(false)) << key;
    EXPECT_THAT(services.TakeCalls(), IsEmpty());
    EXPECT_EQ(TimesLogged("Duplicate Game Center achievement key ignored: GOOD"), 1);

    Client::ReportAchievementProgress("Good", 50, [](bool) { throw std::runtime_error("broken callback"); });
    EXPECT_THAT(services.TakeCalls(), ElementsAre("ReportProgress levels-05 50"));
    EXPECT_EQ(TimesLogged("broken callback"), 1);
    services.SetFault(engine::PhoneFault::Error);
    EXPECT_THAT(Report("good"), ElementsAre(false));
    EXPECT_EQ(Client::RecordGameStatsProgress(1), FailedToRecord);
}

TEST_F(GameCenterTest, AnotherStoreHasNoneOfIt) {
    PlatformContext::SetConfigurationTable({.storeType = StoreType::AmazonStore});
    Client::Authenticate();
    Client::ShowAchievements();
    EXPECT_THAT(Report("achievementNovice"), ElementsAre(false));
    EXPECT_EQ(Client::RecordGameStatsProgress(1), UnsupportedPlatform);
    EXPECT_THAT(services.TakeCalls(), IsEmpty());
}

TEST_F(GameCenterTest, ThirtyEventsWaitForTheSignInAndGoAsOneBatch) {
    services.SignOut();
    Client::Authenticate();
    for (int level = 1; level <= 31; ++level)
        EXPECT_EQ(Client::RecordGameStatsProgress(level), level <= 30 ? QueuedUntilAuthenticated : QueueFull);
    Client::ShowAchievements();
    ASSERT_TRUE(phone.screens.Press("Not now"));
    Client::ShowAchievements();
    services.TakeCalls();
    ASSERT_TRUE(phone.screens.Press("Sign in"));
    EXPECT_EQ(Client::RecordGameStatsProgress(32), RecordedToSdk);
    EXPECT_THAT(services.TakeCalls(),
                ElementsAre("RecordEvents 30", "RequestEventsUpload", "ShowAchievements",
                            "RecordEvent progressUpdate", "RequestEventsUpload"));
    EXPECT_EQ(std::get<int64_t>(services.UploadedEvents().at(29).properties.at("currentProgress")), 30);
}

TEST_F(GameCenterTest, AnEventOfAnotherThreadIsRecordedOnTheMainThread) {
    TaskRunner::Instance();
    Client::Authenticate();
    std::thread([] { EXPECT_EQ(Client::RecordGameStatsProgress(7), QueuedToMainThread); }).join();
    EXPECT_THAT(services.UploadedEvents(), IsEmpty());
    loop.RunFrame();
    EXPECT_EQ(services.UploadedEvents().size(), 1);
}

TEST_F(GameCenterTest, AnEventKeepsToTheLimits) {
    Client::Authenticate();
    const auto letters = [](size_t count) { return std::string(count, 'x'); };
    Builder full("full");
    for (size_t i = 1; i <= 20; ++i)
        full.AddProperty(letters(i), true);
    const std::pair<Builder, GameStatsRecordResult> cases[] = {
        {Builder(letters(50)).AddProperty(letters(50), letters(1024)), RecordedToSdk},
        {Builder(letters(51)), InvalidEvent},
        {Builder(""), InvalidEvent},
        {Builder("e").AddProperty(letters(51), 1), InvalidEvent},
        {Builder("e").AddProperty("p", letters(1023) + "🎁"), InvalidEvent},
        {Builder("e").AddProperty("Count", 1.5), RecordedToSdk},
        {Builder("e").AddProperty("count", 1).AddProperty("fine", 1), InvalidEvent},
        {Builder(full).AddProperty("x", false), RecordedToSdk},
        {Builder(full).AddProperty("new", 1), InvalidEvent},
        {Builder("progressUpdate"), InvalidEvent},
        {Builder("progressUpdate").AddProperty("currentProgress", 1.0), InvalidEvent},
        {Builder("progressUpdate").AddProperty("currentProgress", 1), RecordedToSdk},
        {Builder("progressUpdate").AddProperty("currentProgress", "1-2"), RecordedToSdk}};
    for (size_t i = 0; i < std::size(cases); ++i)
        EXPECT_EQ(Client::RecordGameStatsEvent(cases[i].first.Build()), cases[i].second) << "case " << i;
}

}  // namespace
}  // namespace platform::game_center
