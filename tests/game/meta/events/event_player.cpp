#include "event_player.h"

#include "game/board/progress/player_info.h"
#include "game/meta/home/home_tab.h"
#include "game/play/play_page.h"
#include "ui/popup/popup_manager.h"

namespace game {

void EventPlayer::Start(const std::string& time, int cleared, DuePopups due) {
    game.reset();
    game.emplace(cleared, due,
                 std::vector<std::string>{"--data", data.Path(), "--zone", "Asia/Seoul", "--date", time});
}

void EventPlayer::Restart(const std::string& time, DuePopups due) {
    Start(time, PlayerInfo::HighestClearedLevelIndex() + 1, due);
}

void EventPlayer::WaitFor(const std::string& popup) {
    if (!game->Meets(popup)) throw program::DriveError(popup + " never came");
}

void EventPlayer::WinWith(CollectEventController& event, int collected) {
    game->StartLevel();
    event.UpdateTempProgress(collected);
    PlayPage::Instance()->Controller()->SetAllowedMove(0);
    PlayPage::Instance()->Controller()->PushState(board::GameStateIndex::SUCCESS);
    game->WaitUntil([] {
        if (HomeTab::Current()) return true;
        if (ui::PopupManager::CurrentPopup()) ui::PopupManager::Close();
        return false;
    });
}

void EventPlayer::GiveUpUntil(const std::string& warning) {
    if (!IsOpen("ContinuePopup")) {
        PlayPage::Instance()->Controller()->SetAllowedMove(0);
        PlayPage::Instance()->Controller()->PushState(board::GameStateIndex::FAIL);
        ASSERT_TRUE(game->WaitUntil([this] { return IsOpen("ContinuePopup"); }));
        game->Wait(1.5);
    }
    game->Key("Escape");
    game->Wait(1);
    EXPECT_TRUE(game->Look().Shows("If you give up now,\n" + warning));
}

}  // namespace game
