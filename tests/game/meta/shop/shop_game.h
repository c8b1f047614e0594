#pragma once

#include "game/board/progress/player_info.h"
#include "game/board/setup/custom_play_game_controller.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/home/home_tab.h"
#include "game/meta/shop/offers/bundle_item_manager.h"
#include "game/meta/shop/store/store_data.h"
#include "game/meta/shop/store/store_system.h"
#include "platform/time/server_time_manager.h"
#include "support/coins.h"
#include "support/home_game.h"
#include "ui/popup/popup_manager.h"

#include <gmock/gmock.h>

namespace game {

// So many levels are cleared when the next one is hard, or super hard.
inline constexpr int beforeHardLevel = 17, beforeSuperHardLevel = 28;

// A customer at the settled home, far from UTC.
class ShopGame : public program::HomeGame {
public:
    explicit ShopGame(int cleared, std::vector<std::string> arguments = {})
        : HomeGame(cleared, program::DuePopups::Close, InSeoul(std::move(arguments))) {}

    static engine::Moment Now() { return platform::ServerTimeManager::GetUtcCurrentServerTime(); }
    static void OpenLuckyWindow(engine::TimeSpan left = std::chrono::hours(20)) {
        BundleItemManager::Lucky().SetOpenTimer(Now() + left - BundleDataModel_Lucky::OpenHours);
    }

    // A tap on the price, and on the thanks.
    void Buy(std::string_view price) {
        Press(price);
        AwaitPopup("BuySuccessPopup");
        PressAndWait("Quit");
    }
    void OpenReadyPopup() {
        Press("Level " + std::to_string(PlayerInfo::HighestClearedLevelIndex() + 1));
        AwaitPopup("ReadyPopup");
        Wait(0.5);
        if (Look().FindButton("Done")) PressAndWait("Done", 3);
    }
    void RunOutOfMoves() {
        StartLevel();
        PlayerInfo::TryToGetGameController()->SetAllowedMove(0);
        PlayerInfo::TryToGetGameController()->PushState(board::GameStateIndex::FAIL);
        AwaitPopup("ContinuePopup");
    }

private:
    static std::vector<std::string> InSeoul(std::vector<std::string> arguments) {
        arguments.insert(arguments.end(), {"--zone", "Asia/Seoul"});
        return arguments;
    }
};

}  // namespace game
