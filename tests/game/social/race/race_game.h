#pragma once

#include "backend/backend.h"
#include "backend/rankings/competition_service.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/social/race/devad_ovizu_helper.h"
#include "game/ui/pages/page_utility.h"
#include "support/coins.h"
#include "support/home_game.h"
#include "ui/popup/popup_manager.h"

#include <gmock/gmock.h>

namespace game {

// A player at home, far enough for the dog race.
class RaceGame : public program::HomeGame {
public:
    explicit RaceGame(std::vector<std::string> arguments = {})
        : HomeGame(25, program::DuePopups::Close, std::move(arguments)) {}

    // Until that popup takes touches. Those of other features are closed on the way.
    void Reach(const std::string& popup) {
        for (int others = 0; others < 12; ++others) {
            Settle(program::DuePopups::Keep);
            if (TopPopup() == popup) return;
            if (TopPopup().empty() || TopPopup().starts_with("DevadOvizu")) break;
            ui::PopupManager::Close();
        }
        throw program::DriveError("waited for " + popup + ", and found [" + TopPopup() + "]");
    }
    void ArriveAgain() {
        PageUtility::StartChange("MainPage");
        Wait(0.2);
    }

    // As if he had come back from a level.
    void BeInvited() {
        ContentsOpenHelper::CheckContentsOpened();
        ArriveAgain();
        Reach("DevadOvizuStartPopup");
    }
    // Until the dogs have come to rest.
    void WatchRace() {
        Wait(0.5);
        Reach("DevadOvizuPopup");
        Wait(1);
        Reach("DevadOvizuPopup");
    }
    void JoinAndGoHome() {
        BeInvited();
        AcceptAndGoHome();
    }
    void AcceptAndGoHome() {
        Press("Start");
        WatchRace();
        Press("Close");
        Settle();
    }
    // Without the levels themselves.
    void Score(int wins) {
        for (int win = 0; win < wins; ++win) {
            DevadOvizuHelper::OnLevelClear();
            Wait(0.1);
        }
        Wait(0.3);
    }
    // The chest is looked at, and tapped away.
    void OpenChest() {
        Press("Claim");
        Wait(3);
        EXPECT_EQ(TopPopup(), "DevadOvizuRewardChestPopup");
        SaveScreen("race_chest");
        Tap({0, -550});
        Wait(0.5);
    }

    void PassTime(engine::TimeSpan span) {
        Servers().Get<backend::CompetitionService>().PassTime(span);
        Wait(1.1);
    }
    void Fail(backend::Fault fault) { Servers().SetFault("vantrell", std::move(fault)); }
};

}  // namespace game
