/*
 * Gives testers a list of keyed actions that end, restart or alter the current level, or change
 * the speed of the game. Each action checks for itself whether the moment fits and otherwise
 * returns without effect. Those that end or leave a level also refuse while popups are changing,
 * and close the open ones where the play goes on to its result or to the editor. The page owns the
 * play, and this class only steers it.
 */
#include "game/play/page/play_page_cheats.h"

#include "board/level/model/global_settings.h"
#include "engine/core/frame_loop.h"
#include "game/board/progress/level_counts.h"
#include "game/play/page/level_reports.h"
#include "game/play/play_page.h"
#include "ui/popup/popup_manager.h"

namespace game {

using board::GameStateIndex;
using ui::PopupManager;

std::vector<DeveloperAction> PlayPageCheats::Actions() {
    // The actions that capture this must not be called after the object is gone.
    return {
        {"E", "레벨에디터로 진입합니다.", "", [this] { GoToLevelEditor(); }},
        {"M", "현재 레벨 클리어하고 MainPage로 진입", "Clear Level And Move Next Level",
         [this] { ClearGame(); }},
        {"C", "현재 레벨 클리어", "Clear Level", [this] { ClearAndPlayNextGame(); }},
        {"F", "현재 레벨 실패", "Fail Level", [this] { FailGame(); }},
        {"R", "현재 레벨 재시작", "Restart Level", [this] { ReplayGame(); }},
        {"0", "무브 수 1개로 변경", "Move to 1", [this] { EditMoveCountAs1(); }},
        {"9", "무브 수 5개로 변경", "Move to 5", [this] { EditMoveCountAs5(); }},
        {"5", "현재 레벨 지금까지 실패 횟수 5로 지정", "", [this] { SetBeforeClearFailCountAs5(); }},
        {"[", "타임스케일 다운", "TimeScale Down", UpdateTimeScaleDown},
        {"]", "타임스케일 업", "TimeScale Up", UpdateTimeScaleUp},
    };
}

void PlayPageCheats::GoToLevelEditor() {
    if (PopupManager::IsChanging()) return;
    // Without a controller there is no play to quit, and the page is simply left.
    if (page.Controller()) page.ProcessWhenGameQuit();
    PopupManager::CloseAllImmediate();
    page.LeaveFor("EditPage");
}

void PlayPageCheats::ClearGame() {
    if (!page.IsWaitingForPlayer() || PopupManager::IsChanging()) return;
    PopupManager::CloseAllImmediate();
    CustomPlayGameController& controller = *page.Controller();
    // AddScore takes a difference, not a target. If three stars need 30000 and the score is 12000,
    // it is given 18000.
    if (const auto* const scores =
            controller.GetGlobalSetting<board::ScoreGlobalSetting>(board::GlobalSettingIndex::SCORE))
        controller.AddScore(scores->GetScore(cheatClearStarCount) - controller.Score());
    // The play goes through its own success state here, while ClearAndPlayNextGame stores the
    // progress directly and moves on.
    controller.PushState(GameStateIndex::SUCCESS);
}

void PlayPageCheats::ClearAndPlayNextGame() {
    if (!page.IsWaitingForPlayer() || PopupManager::IsChanging()) return;
    // Has to come before PlayNextGame, while the page still stands on the level to be cleared.
    LevelReports::ClearThisLevel(page.LevelIndex());
    page.PlayNextGame();
}

void PlayPageCheats::FailGame() {
    // A running play is enough here, so the level can be failed while the board is still moving;
    // the two clearing actions wait until the player may act.
    if (!page.IsRunning() || PopupManager::IsChanging()) return;
    PopupManager::CloseAllImmediate();
    page.Controller()->PushState(GameStateIndex::FAIL);
}

void PlayPageCheats::ReplayGame() {
    if (!PopupManager::IsChanging()) page.ReplayGame();
}

void PlayPageCheats::EditMoveCount(int moves) {
    // IsRunning also vouches for the controller, which is null without a play.
    if (page.IsRunning()) page.Controller()->SetAllowedMove(moves);
}

void PlayPageCheats::SetBeforeClearFailCountAs5() {
    BeforeClearFailCount::Set(page.LevelIndex(), BeforeClearFailCount::Get(page.LevelIndex()) + 5);
}

void PlayPageCheats::UpdateTimeScaleDown() {
    engine::FrameLoop& loop = engine::FrameLoop::Current();
    // From 10 this goes to 1 and then to 0.1, where it stays.
    loop.SetTimeScale(loop.TimeScale() > 1 ? 1 : 0.1);
}

void PlayPageCheats::UpdateTimeScaleUp() {
    engine::FrameLoop& loop = engine::FrameLoop::Current();
    const double scale = loop.TimeScale();
    // From 0.1 the steps lead to 1, 10, 11, 12 and so on, with no upper limit here.
    loop.SetTimeScale(scale < 1 ? 1 : scale == 1 ? 10 : scale + 1);
}

}  // namespace game
