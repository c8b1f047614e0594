#include "backend/backend.h"
#include "engine/core/temporary_folder.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/board/progress/player_info.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/meta/economy/lives/inbox_system.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/sync/data_sync_helper.h"
#include "game/startup/init_login_helper.h"
#include "platform/account/ostrane_helper.h"
#include "support/home_game.h"

#include <gmock/gmock.h>

namespace game {
namespace {

// Two phones, switched on in turn, whose servers' state travels from one to the other.
class TwoDevicesTest : public testing::Test {
protected:
    void SwitchOn(const std::string& device, int cleared) {
        game.reset();
        const std::filesystem::path data = folder.Path() / device;
        std::filesystem::create_directories(data);
        if (!servers.empty() && servers != data / "backend") {
            std::filesystem::remove_all(data / "backend");
            std::filesystem::rename(servers, data / "backend");
        }
        servers = data / "backend";
        const std::string hour = std::to_string(10 + ++starts);
        game.emplace(std::vector<std::string>{"--data", data, "--road", "Player", "--cleared",
                                              std::to_string(cleared), "--seed", hour, "--date",
                                              "2026-12-26T" + hour + ":00:00"});
        game->Wait(3);
    }
    void Press(const std::string& label, const char* screen = nullptr) {
        ASSERT_TRUE(game->WaitUntil([&] { return game->Look().FindButton(label) != nullptr; }, 20)) << label;
        if (screen) game->SaveScreen(screen);
        game->Press(label);
        game->Wait(1);
    }
    void SignIn() {
        foundation::ApplicationScope().Run(DataSyncHelper::ProcessDataSync(nullptr));
        Press("Facebook", "sign_in");
        Press(game->Look().buttons.front().text);
    }
    void PlayOnFirstDevice() {
        SwitchOn("first", 5);
        Wallet::Gain("coin", 1234567 - Wallet::GetItemCount("coin"));
        InboxSystem::AddHeartMail(2, "team");
        HeartManager::Instance().AddInfiniteHeartTime(600);
        SignIn();
        Press("Close", "sign_in_success");
        EXPECT_EQ(game->Look().warnings, 0);
    }
    size_t Uploads() {
        return std::ranges::count(game->Servers().Requests("imprinta"), "/UpdateData",
                                  &backend::Request::path);
    }

    const engine::TemporaryFolder folder;
    std::filesystem::path servers;
    int starts = 0;
    std::optional<program::DrivenGame> game;
};

TEST_F(TwoDevicesTest, TheServersCopyComesWholeAndTheFirstDeviceIsAskedAtItsNextStart) {
    PlayOnFirstDevice();
    SwitchOn("second", 2);
    SignIn();
    game->Wait(1);
    EXPECT_THAT(game->Look().texts, testing::IsSupersetOf({"Level 6", "1,234,567", "Level 3"}));
    const size_t uploads = Uploads();
    Press("Load", "sync_conflict");
    Press("Confirm", "sync_confirm");
    Press("Close");
    // What was loaded is not sent back, but for the name, which goes along with the leaderboard's entry.
    EXPECT_EQ(Uploads(), uploads + 1);
    EXPECT_THAT(game->Servers().Requests("imprinta").back().Content(), testing::HasSubstr("nameData"));
    const auto entries = game->Servers().Requests("marquel");
    ASSERT_FALSE(entries.empty());
    EXPECT_THAT(entries.back().Content(), testing::HasSubstr(R"("score1":6)"));
    EXPECT_TRUE(game->WaitUntil([&] { return !game->Look().locked; }, 2));
    EXPECT_EQ(PlayerInfo::HighestClearedLevelIndex(), 5);
    Wallet::Use("coin", 567);
    Wallet::Save();
    game->Wait(1);
    EXPECT_EQ(Uploads(), uploads + 2);

    SwitchOn("second", 5);
    EXPECT_THAT(game->Look().popups, testing::IsEmpty());
    EXPECT_EQ(Wallet::GetItemCount("coin"), 1234000);
    EXPECT_EQ(InboxSystem::MailCount(), 2);
    EXPECT_TRUE(HeartManager::Instance().IsInfiniteHeart());

    SwitchOn("first", 5);
    Press("Load");
    Press("Confirm");
    Press("Close");
    EXPECT_TRUE(InitLoginHelper::IsComplete());
    EXPECT_TRUE(game->WaitUntil([&] { return !game->Look().locked; }, 2));
    EXPECT_EQ(Wallet::GetItemCount("coin"), 1234000);
}

TEST_F(TwoDevicesTest, AChoiceThatIsNotConfirmedChangesNothingAndMayBeMadeAgain) {
    PlayOnFirstDevice();
    SwitchOn("second", 2);
    SignIn();
    Press("Load");
    Press("Close");
    EXPECT_EQ(PlayerInfo::HighestClearedLevelIndex(), 2);
    EXPECT_FALSE(platform::OstraneHelper::IsSocialLoggedIn());

    Press("Try Again", "sign_in_error");
    Press("Facebook");
    if (!game->Look().FindButton("Keep")) Press(game->Look().buttons.front().text);
    Press("Keep");
    Press("Confirm");
    Press("Close");
    EXPECT_TRUE(platform::OstraneHelper::IsSocialLoggedIn());
    EXPECT_EQ(PlayerInfo::HighestClearedLevelIndex(), 2);
    EXPECT_FALSE(game->Look().locked);
}

}  // namespace
}  // namespace game
