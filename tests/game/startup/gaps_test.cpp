// Each request that a start, a morning or a win sends once, and a network that goes away for some seconds
// just then. After two minutes of good weather nothing may be missing.

#include "backend/backend.h"
#include "backend/services/control_center_service.h"
#include "backend/services/gift_service.h"
#include "engine/core/application.h"
#include "engine/core/frame_loop.h"
#include "engine/core/temporary_folder.h"
#include "engine/device/desktop/desktop_phone.h"
#include "game/meta/economy/store/tillward_instance.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/startup/init_login_helper.h"
#include "platform/account/ostrane_helper.h"
#include "platform/remote_config/tarnix_remote_config.h"
#include "services/team/team_db_controller.h"
#include "support/home_game.h"
#include "ui/popup/popup_manager.h"

#include <algorithm>
#include <filesystem>
#include <set>

#include <gmock/gmock.h>

namespace game {
namespace {

using program::DrivenGame;
using program::DuePopups;
using program::HomeGame;
using program::Program;
using testing::IsEmpty;

using Things = std::vector<std::string>;

// From the game's first frame on, so that it also reaches what the splash asks for.
engine::Task<> TakeNetworkAway(Program& program, double from, double seconds) {
    engine::DesktopPhone& phone = program.Phone();
    co_await engine::Delay(from);
    phone.device.SetOnline(false);
    co_await engine::Delay(seconds);
    phone.device.SetOnline(true);
}

// Answers what comes by itself, for at most two minutes, until `missing` has nothing more to say.
template <typename Missing>
Things MissingInGoodWeather(DrivenGame& game, Missing missing) {
    std::set<std::string> seen;
    for (int second = 0; second < 120 && !missing(seen).empty(); ++second) {
        game.Wait(1);
        seen.insert(DrivenGame::TopPopup());
        if (engine::Application::IsPaused()) {
            game.Press("OK");
        } else if (!DrivenGame::TopPopup().empty() && !ui::PopupManager::IsChanging()) {
            ui::PopupManager::Close();
        }
    }
    return missing(seen);
}

struct Mishap {
    double from = 0, seconds = 0;  // without a network
    std::vector<std::string> faults{};
};

// The phone is in Japan for the first time.
Things MissingAfterStart(const std::set<std::string>& seen) {
    using platform::remote_config::TarnixRemoteConfig;
    const std::string price = TillwardInstance::Required().GetShopItemByID("coin1000")->GetPriceString();
    const auto values = TarnixRemoteConfig::GetInstance().Info().LastFetchStatus;
    const std::pair<const char*, bool> wishes[] = {
        {"the cloud save", InitLoginHelper::IsSettled()},
        {"the operators' gift and message", Wallet::GetItemCount("coin") == 1000 + 500 + 700},
        {"the daily gift", seen.contains("DailyGiftPopup")},
        {"the store's prices", price.starts_with("¥")},
        {"the remote values", values == platform::remote_config::LastFetchStatus::Success},
        {"the membership in a team", services::team::TeamDBController::Instance().IsMembershipKnown()},
        {"the achievements", engine::GameServices::Required().IsSignedIn()}};
    Things names;
    for (const auto& [name, isFulfilled] : wishes)
        if (!isFulfilled) names.emplace_back(name);
    return names;
}

TEST(GapsTest, AStartLacksNothingInTheEnd) {
    const engine::TemporaryFolder evening;
    {
        HomeGame game(20, DuePopups::Close, {"--road", "Player", "--data", evening.Path()});
        const auto signingIn = platform::OstraneHelper::SocialLogin(platform::LoginBridge::TYPE::FACEBOOK);
        game.Wait(1);
        game.Press("Anna Baker");
        game.Wait(3);
        ASSERT_TRUE(platform::OstraneHelper::IsSocialLoggedIn());
    }
    const Mishap mishaps[] = {{0, 3},     // the remote values are asked for
                              {0.55, 1},  // the login has succeeded, and nobody knows yet whose the link is
                              {0.55, 8},
                              {4.35, 1},  // the store and the game services
                              {4.35, 3},
                              {6, 1},  // the home's flow
                              {.faults = {"hollicot:status=500,times=1", "controlcenter:status=500,times=1",
                                          "remoteconfig:status=500,times=1", "troupel:status=500,times=3"}}};
    for (const auto& [from, seconds, faults] : mishaps) {
        SCOPED_TRACE(testing::Message() << seconds << " seconds from " << from);
        const engine::TemporaryFolder phone;
        std::filesystem::copy(evening.Path(), phone.Path(), std::filesystem::copy_options::recursive);
        std::vector<std::string> arguments{"--data", phone.Path(), "--country",
                                           "JP",     "--fail",     "all:delay=0.2"};
        for (const std::string& fault : faults)
            arguments.insert(arguments.end(), {"--fail", fault});
        engine::Task<> gap;
        DrivenGame game(arguments, [&](Program& program) {
            program.Servers().Get<backend::GiftService>().Send("player-1", {"coin", 500});
            program.Servers().Get<backend::ControlCenterService>().LeaveMessage(
                {"Sorry", "For the outage", "coin", 700});
            if (seconds > 0) gap = TakeNetworkAway(program, from, seconds);
        });
        EXPECT_THAT(MissingInGoodWeather(game, MissingAfterStart), IsEmpty());
    }
}

TEST(GapsTest, AMorningLacksNothingInTheEnd) {
    HomeGame game(20, DuePopups::Close, {"--road", "Player"});
    for (const double seconds : {1, 3, 8}) {
        game.Key("End");
        game.Away(24 * 60 * 60);
        game.Wait(seconds);
        game.Key("End");
        EXPECT_TRUE(game.WaitUntil([] { return DrivenGame::TopPopup() == "DailyGiftPopup"; }, 30)) << seconds;
        game.Settle();
    }
}

TEST(GapsTest, AWinReachesTheLeaderboardInALaterRunToo) {
    const engine::TemporaryFolder phone;
    const auto hasLevel = [](DrivenGame& game, const char* level) {
        return std::ranges::any_of(game.Servers().Requests("marquel"), [&](const backend::Request& request) {
            return request.path == "/players/update" && request.Content().find(level) != std::string::npos;
        });
    };
    {
        HomeGame game(20, DuePopups::Close, {"--road", "Player", "--data", phone.Path()});
        game.StartLevel();
        game.Key("End");
        game.WinLevel();
        game.Key("End");
        EXPECT_TRUE(game.WaitUntil([&] { return hasLevel(game, R"("score1":22)"); }, 120));
        // The former win's answer comes after the next one.
        game.Fault("marquel:delay=14");
        game.WinLevel();
        ASSERT_TRUE(hasLevel(game, R"("score1":23)"));
        game.Fault("marquel");
        game.WinLevel();
        game.Wait(10);
    }
    DrivenGame game({"--data", phone.Path()});
    EXPECT_TRUE(game.WaitUntil([&] { return hasLevel(game, R"("score1":24)"); }, 120));
}

}  // namespace
}  // namespace game
