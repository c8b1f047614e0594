#include "board/level/model/global_settings.h"
#include "engine/core/preferences.h"
#include "engine/core/tasks/waits.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/guard.h"
#include "foundation/diagnostics/guard_step.h"
#include "game/board/progress/player_info.h"
#include "game/board/setup/define.h"
#include "game/meta/economy/analytics/connection_step_log_helper.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/events/basket/picnic_basket_manager.h"
#include "game/meta/home/episodes/meta_manager.h"
#include "game/meta/home/progress/level_informer.h"
#include "game/meta/popups/level_end/clear_popup.h"
#include "game/meta/popups/level_end/fail_popup.h"
#include "game/play/boosters/ingame_booster_handler.h"
#include "game/play/continues/continue_helper.h"
#include "game/play/continues/move_badges.h"
#include "game/play/hud/setting_play_scene_handler.h"
#include "game/play/page/level_reports.h"
#include "game/play/page/play.h"
#include "game/play/play_page.h"
#include "game/play/play_page_event.h"
#include "game/play/popups/entry/booster_holder.h"
#include "game/play/popups/losses/quit_popup.h"
#include "game/play/records/kestrune_play_log_sender.h"
#include "game/ui/pages/page_utility.h"
#include "game/ui/play_button_result.h"
#include "game/views/play/custom_play_game_view.h"
#include "platform/analytics/analytics_helper.h"
#include "resources/sound/qj_sound_helper.h"
#include "ui/lock/screen_lock.h"
#include "ui/popup/popup_manager.h"
#include "ui/toast/toast_message_system.h"

namespace game {

using namespace engine;
using resources::QJSoundHelper;
using ui::AnyValue;
using ui::PopupManager;

// A popup that is asked for while another opens or closes would be refused.
static Task<AnyValue> ShowInItsTurn(std::string popupName, AnyValue param = {}) {
    co_await WaitUntil([] { return !PopupManager::IsChanging() && !PopupManager::CurrentPopup(); });
    co_return co_await PopupManager::ShowAsync(std::move(popupName), std::move(param));
}

// One that is asked for during another, as that to this page, would be dropped.
static Task<> ChangePageInItsTurn(std::string pageName) {
    co_await WaitUntil([] { return !PageUtility::IsChanging(); });
    PageUtility::StartChange(std::move(pageName));
}

// The only end that the board forces. Without a word, "Level failed!" over moves that are left looks like a
// fault.
static Task<> TellThatNoMoveIsPossible() {
    const ui::ScreenMultiLock lock;
    ui::ToastMessageSystem::Instance().ShowMessage("No more moves are possible!");
    co_await Delay(1.6);
}

// The way out of a level, from the board's decision to what the player does next. The last step closes the
// play, so the way belongs to none of the play's own tasks; it ends without a word when the play is closed on
// another way. A step that fails is logged and the next one comes all the same: nobody is to be left before a
// dead board.
class PlayPage::LevelEnd {
public:
    using Way = Task<> (LevelEnd::*)();

    static void Begin(PlayPage& page, GameEndResult result, Way way) {
        foundation::ApplicationScope().Run(
            Go(std::unique_ptr<LevelEnd>(new LevelEnd(page, std::move(result))), way));
    }

    Task<> AfterDecision();
    Task<> AskToQuit();
    // Reports the loss, and goes where the player wants after it.
    Task<> GiveUp();

private:
    LevelEnd(PlayPage& page, GameEndResult result) : page(page), result(std::move(result)) {}

    static Task<> Go(std::unique_ptr<LevelEnd> end, Way way) { co_await (end.get()->*way)(); }

    // It runs among the play's tasks. Where the way goes on after it, the play is still open.
    Task<> Step(std::string name, Task<> step) {
        return foundation::GuardStep(std::move(name), WhileOpen(std::move(step)));
    }
    template <typename T>
    Task<T> Step(std::string name, Task<T> step) {
        return foundation::GuardStep(std::move(name), WhileOpen(std::move(step)), T());
    }
    template <typename T>
    Task<T> WhileOpen(Task<T> step) {
        TaskScope& tasks = *page->play->tasks;
        return WithCancellation(std::move(step), tasks.Token(), tasks);
    }

    const Handle<PlayPage> page;
    GameEndResult result;
};

// -- the board has decided

bool PlayPage::IsWin(const GameEndResult& result) const {
    return result.endReason == GameEndReason::WIN && !result.isForced && !param.isSolver;
}

void PlayPage::OnGameEnd(const GameEndResult& boardResult) {
    // The board runs on behind the popups of a play that was given up.
    if (std::exchange(play->isGameEnd, true)) return;
    GameEndResult result = boardResult;
    result.retryCount = play->retryCount;
    if (IsWin(result)) {
        play->win = result;
        play->isFirstWinEver = PlayerInfo::HighestClearedLevelIndex() < 1;
        // Bonus time only shows what is stored now: whoever leaves during it has lost nothing.
        ProcessOtherContentsAfterGameEnd(result);
    }
    LevelEnd::Begin(*this, std::move(result), &LevelEnd::AfterDecision);
}

Task<> PlayPage::LevelEnd::AfterDecision() {
    co_await Step("EndGame", page->EndGame(result));
    if (page->param.isSolver) co_return;
    if (page->IsWin(result)) co_await Step("CelebrateWin", page->CelebrateWin());
    // A play that may still be continued has not failed yet.
    if (result.isForced) page->ProcessOtherContentsAfterGameEnd(result);
    if (page->param.fromEdit && result.endReason != GameEndReason::WIN) co_return page->LeaveFor("EditPage");
    const AnyValue answer = co_await Step("ShowPopupWhenGameEnd", page->ShowPopupWhenGameEnd(result));
    page->ClosePopupJustBeforeLeave(answer, result);
}

Task<> PlayPage::EndGame(GameEndResult result) {
    // Out of the board's own call.
    co_await NextFrame();
    // The question has come too late.
    co_await PopupManager::WaitWhileChanging();
    if (PopupManager::CurrentPopup<QuitPopup>()) PopupManager::Close(false);
    settingPlayScene->UpdateSettingsButtons(false, false);
    IngameBoosterHandler::DeselectPlayBooster();
    co_await gameView->WaitForMissionsToFinishMoving();
    if (param.isSolver) {
        for (IPlayPageEvent& listener : subject.GetSubject<IPlayPageEvent>())
            listener.OnEndGame(result.endReason, play->controller);
        co_return;
    }
    QJSoundHelper::StopBGM(0, false, 0.5f);
    KestrunePlayLogSender::SendLog(play->controller, play->controller.AllowedMove());
}

Task<> PlayPage::CelebrateWin() {
    gameView->ShowMainCharacterAnimation("play_success");
    boosterHolder->ResetBoosters();
    co_await Delay(0.5);
    co_await WaitCongrats();
    gameView->ShowMainCharacterAnimation("play_successReward");
    co_await WaitBonusTime();
}

Task<> PlayPage::WaitCongrats() {
    co_await ShowInItsTurn("LevelCompletePopup");
}

// -- bonus time

Task<> PlayPage::WaitBonusTime() {
    CustomPlayGameController& controller = play->controller;
    {
        const Task<> waitForSkip = WaitSkipMove();
        controller.StartBonusTime();
        const double start = FrameLoop::Current().Time();
        co_await WaitUntil([&] { return controller.GetCurrentStateIndex() != board::GameStateIndex::BONUS; });
        LevelReports::ReportBonusTime(controller);
        // Unless the player has skipped.
        if (controller.CanPlay()) co_await controller.WaitBonusTimeView();
        const auto seconds = static_cast<float>(FrameLoop::Current().Time() - start);
        platform::AnalyticsHelper::LogEvent("BonusTime", {seconds});
    }
    tapToSkipButton->SetActive(false);
}

// The first time, the player is to see half of it.
Task<> PlayPage::WaitSkipMove() {
    if (play->isFirstWinEver) {
        const ui::ScreenMultiLock lock;
        const int half = play->controller.AllowedMove() / 2;
        co_await WaitUntil([this, half] { return play->controller.AllowedMove() <= half; });
    }
    tapToSkipButton->SetActive(true);
}

void PlayPage::OnClickTapToSkip() {
    tapToSkipButton->SetActive(false);
    if (play) play->controller.StopBonusTime();
}

void PlayPage::ProcessOtherContentsAfterGameEnd(const GameEndResult& result) {
    if (!play || std::exchange(play->isReported, true)) return;
    if (IsWin(result)) {
        LevelReports::ReportWin(param, play->controller);
    } else {
        LevelReports::ReportFail();
    }
}

// -- the last popup, and its answer

Task<AnyValue> PlayPage::ShowPopupWhenGameEnd(GameEndResult result) {
    if (result.endReason == GameEndReason::WIN) co_return co_await QueueClearPopup(result);
    if (result.isForced) {
        co_await TellThatNoMoveIsPossible();
        co_return co_await FailPopup::QueueFailPopup(result);
    }
    gameView->ShowMainCharacterAnimation("play_fail");
    co_return co_await QueueContinuePopup(result);
}

Task<AnyValue> PlayPage::QueueClearPopup(GameEndResult result) {
    foundation::Guard("LogWin", [&] {
        MetaManager::Instance().CheckShowMetaIconTutorial();
        ConnectionStepLogHelper::SendClearLevel(LevelIndex());
        play->narrowness.SendWinNarrowness(play->controller);
        PicnicBasketManager::Instance().SendLog(result, play->controller);
        LogHelper::OnEndGame(result, play->controller);
        if (LevelIndex() < Define::LevelsWithOwnLogs) LogHelper::SendLog(Define::EndLevelLog(LevelIndex()));
    });
    co_return co_await ShowInItsTurn(ClearPopup::Name, result);
}

Task<AnyValue> PlayPage::QueueContinuePopup(GameEndResult result) {
    play->narrowness.SendLoseNarrowness(play->controller);
    co_await ShowInItsTurn("ContinueRibbonPopup");
    const AnyValue answer = co_await ShowInItsTurn("ContinuePopup", std::move(result));
    co_return answer.Or(ContinueResult::NotUse);
}

void PlayPage::AnswerClear(const ClearPopupResult& answer) {
    const bool stays = LevelInformer::IsLevelToStayPlayScene(LevelIndex() + 1) && answer.goToNextLevel &&
                       MetaManager::Instance().HasShownMetaIconTutorial();
    stays ? PlayNextGame() : LeaveFor("MainPage");
}

void PlayPage::AnswerContinue(ContinueResult answer, const GameEndResult& result) {
    if (answer == ContinueResult::UseWithAd)
        adBadgeHolder->FlyWatchedBadges(GetMoveTextTransform().WorldPosition());
    // A continue that could not be had is none.
    if (!ContinueHelper::ContinueGame(answer)) LevelEnd::Begin(*this, result, &LevelEnd::GiveUp);
}

Task<> PlayPage::LevelEnd::GiveUp() {
    page->ProcessOtherContentsAfterGameEnd(result);
    const AnyValue answer = co_await Step("QueueFailPopup", FailPopup::QueueFailPopup(result));
    page->ClosePopupJustBeforeLeave(answer, result);
}

void PlayPage::ClosePopupJustBeforeLeave(const AnyValue& closeValue, const GameEndResult& result) {
    if (const auto* const answer = closeValue.As<ContinueResult>()) return AnswerContinue(*answer, result);
    if (const auto* const cleared = closeValue.As<ClearPopupResult>()) return AnswerClear(*cleared);
    if (const auto* const failed = closeValue.As<PlayButtonResult>())
        return failed->goToLevel ? ReplayGame() : LeaveFor("MainPage");
    if (!closeValue.IsNone())
        foundation::Debugger::Warning("PlayPage: a level's last popup gave an unknown answer");
    LeaveFor("MainPage");
}

void PlayPage::OnContinueGame(int addMoveCount) {
    QJSoundHelper::PlayBGM("bgm_play");
    gameView->SetMainCharacterContinueState();
    play->isGameEnd = false;
    ++play->retryCount;
    LogHelper::OnContinueGame(addMoveCount);
}

// -- the player leaves

void PlayPage::ShowQuitPopup() {
    // A level is won with its last goal, though the board has still to come to rest.
    if (!IsRunning() || play->controller.IsMissionCompleted() || PopupManager::CurrentPopup()) return;
    settingPlayScene->UpdateSettingsButtons(false, false);
    LevelEnd::Begin(*this, QuitResult(), &LevelEnd::AskToQuit);
}

Task<> PlayPage::LevelEnd::AskToQuit() {
    const bool quits = co_await Step("QuitPopup", QuitPopup::ShowAsync());
    // The board runs on behind the popup, and may have decided meanwhile.
    const Play& play = *page->play;
    if (!quits || play.isGameEnd || play.controller.IsMissionCompleted()) co_return;
    PicnicBasketManager::Instance().SendLog(page->QuitResult(), play.controller);
    result = page->ProcessWhenGameQuit();
    co_await GiveUp();
}

GameEndResult PlayPage::QuitResult() const {
    CustomPlayGameController& controller = play->controller;
    return {.levelIndex = controller.LevelIndex(),
            .score = controller.Score(),
            .scoreGlobalSetting =
                controller.GetGlobalSetting<board::ScoreGlobalSetting>(board::GlobalSettingIndex::SCORE),
            .missions = controller.Missions(),
            .endReason = GameEndReason::CANCEL,
            .isForced = true,
            .remainMove = controller.AllowedMove(),
            .retryCount = play->retryCount};
}

GameEndResult PlayPage::ProcessWhenGameQuit() {
    QJSoundHelper::StopBGM(0, false, 0.5f);
    play->isGameEnd = true;
    play->tasks = std::make_unique<TaskScope>("play page");
    const GameEndResult result = QuitResult();
    LogHelper::OnEndGame(play->win.value_or(result), play->controller);
    return result;
}

void PlayPage::ReplayGame() {
    LogHelper::SendEventLog("retry_clicked");
    CloseGame();
    PopupManager::CloseAllImmediate();
    SetUpUI();
    if (StartGame()) ShowReadyRibbonAndAfterProcess();
}

void PlayPage::PlayNextGame() {
    CloseGame();
    PopupManager::CloseAllImmediate();
    param = {.levelIndex = LevelInformer::LevelIndexToPlayThisTime()};
    SetUpUI();
    StartWithAnimation();
}

void PlayPage::LeaveFor(const std::string& pageName) {
    StartRoutine(ChangePageInItsTurn(pageName));
}

void PlayPage::CloseGame() {
    if (!play) return;
    ProcessWhenGameQuit();
    IngameBoosterHandler::DeselectPlayBooster();
    settingPlayScene->UpdateSettingsButtons(false, false);
    tapToSkipButton->SetActive(false);
    boardSlide.Kill();
    play->hints.reset();
    play->touchHandler.OnBoosterChanged();
    // Its tasks end before the views that they move.
    play->controller.DestroySelf();
    PlayerInfo::SetGameController(nullptr);
    gameView->ClearAll();
    SetBottomUI(false);
    play.reset();
}

}  // namespace game
