#include "game/play/play_page.h"

#include "board/level/binary/record_serialization_manager.h"
#include "board/level/model/global_settings.h"
#include "board/model/rules/mission.h"
#include "engine/core/application.h"
#include "engine/core/preferences.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "engine/scene/text_label.h"
#include "engine/ui/image.h"
#include "foundation/diagnostics/debugger.h"
#include "game/board/progress/game_end_result.h"
#include "game/board/progress/level_counts.h"
#include "game/board/progress/player_info.h"
#include "game/board/setup/custom_game_initializer.h"
#include "game/board/setup/define.h"
#include "game/board/setup/tillward_where.h"
#include "game/meta/economy/analytics/connection_step_log_helper.h"
#include "game/meta/economy/analytics/game_center_achievement_reporter.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/economy/piggy_bank/piggy_bank_manager.h"
#include "game/meta/economy/rewards/reward_manager.h"
#include "game/play/level_data_loader.h"
#include "game/ui/rewards/iap_reward_popup.h"
#include "game/ui/status/coin_status.h"
#include "game/ui/widgets/effect_handler.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"
#include "game/views/goals/custom_view_factory.h"
#include "game/views/play/custom_play_game_view.h"
#include "ui/lock/screen_lock.h"
#include "ui/popup/popup_manager.h"

#include <algorithm>

#include <fmt/format.h>

namespace game {

using namespace engine;
using resources::QJSoundHelper;

static void StoreClear(int levelIndex) {
    const Preferences::Batch batch;
    PlayerInfo::ClearThisLevel(levelIndex);
    FailCount::Reset(levelIndex);
    GameCenterAchievementReporter::ReportLevelClear();
}

static void StoreFail(int levelIndex) {
    const Preferences::Batch batch;
    PlayerInfo::FailThisLevel();
    FailCount::Add(levelIndex);
}

// The first levels have events of their own.
static void LogIfEarlyLevel(int levelIndex, std::string (*eventName)(int)) {
    if (levelIndex < 6) LogHelper::SendLog(eventName(levelIndex));
}

// -- a level starts

void PlayPage::WhenCreated() {
    initializer = std::make_shared<const CustomGameInitializer>();
    ShowSoundSettings();
    pausing = Application::OnPause([this](bool isPaused) {
        if (isPaused && controller) LogHelper::OnApplicationPause(QuitResult(), *controller);
    });
}

void PlayPage::WhenStarted() {
    constexpr float topHeight = 260;
    constexpr float bottomHeight = 190;
    topUI->SetAnchoredPosition({0, topHeight});
    bottomUI->SetAnchoredPosition({0, -bottomHeight});
    for (LayoutRect* bar : {topUI, bottomUI})
        MoveAnchored(*bar, Axis::Y, 0, 0.2).SetDelay(0.3).SetEase(Ease::OutBack, 1);
}

void PlayPage::StartGame(PlayPageParam newParam) {
    CloseEndPanel();
    CloseGame();

    param = std::move(newParam);
    ConnectionStepLogHelper::SendEnterLevel(LevelIndex());
    isGameEnd = false;
    levelText->SetText(fmt::format("Level {}", LevelIndex() + 1));
    tapToSkipButton->SetActive(false);
    QJSoundHelper::PlayBGM("bgm_play");

    const board::PlayGameController::Options options{.view = gameView, .seed = param.seed};
    controller = std::make_unique<CustomPlayGameController>(initializer, options, LevelIndex());
    controller->SubjectManager().SubscribeSubjectSpecific<IBonusTimeEvent>(*this);
    gameView->Initialize(*controller, *this);
    PlayerInfo::SetGameController(controller.get());
    controller->CalculateDynamicDifficulty(FailCount::Get(LevelIndex()), 0);

    const std::string level = param.levelBytes.empty()
                                  ? LevelDataLoader::LoadBinaryAsset(LevelIndex()).value_or("")
                                  : param.levelBytes;
    const auto loaded = board::RecordSerializationManager::Load(*controller, level);
    if (loaded.HasError()) {
        foundation::Debugger::Critical({"play", fmt::format("level {}", LevelIndex() + 1), loaded.message});
        StartRoutine(ShowEndPanel({"Oh no!", "This level is damaged.", "Try again"}));
        return;
    }
    LogHelper::OnStartGame(param, *controller);
    LogIfEarlyLevel(LevelIndex(), Define::EnterLevelLog);
    PlayerInfo::SetHighestAttempt(LevelIndex());
    tasks = std::make_unique<TaskScope>("play page");
    tasks->Run(ShowBoardAnimation());
}

Task<> PlayPage::ShowBoardAnimation() {
    const float width = GetScene().Screen().World().width;
    SceneObject& board = gameView->Object();
    board.SetLocalPosition(CustomPlayGameView::restPosition + Vec3{width, 0, 0});
    Tween slide = MoveLocal(board, CustomPlayGameView::restPosition, 0.4);
    slide.SetDelay(0.4).SetEase(Ease::OutBack, 1);
    co_await slide;
    controller->StartGame();
}

void PlayPage::StopGame() {
    tasks.reset();
    PlayerInfo::SetGameController(nullptr);
    // Coins that are still to come are the player's already.
    if (controller && controller->View()) controller->StopBonusTime();
}

Task<> PlayPage::ChangeLevel(PlayPageParam next) {
    const ui::ScreenMultiLock lock;
    StopGame();
    const float width = GetScene().Screen().World().width;
    Tween slide = MoveLocal(gameView->Object(), CustomPlayGameView::restPosition - Vec3{width, 0, 0}, 0.3);
    slide.SetEase(Ease::InBack, 1);
    co_await slide;
    StartGame(std::move(next));
}

Task<> PlayPage::ReplayGame() {
    LogHelper::SendEventLog("retry_clicked");
    if (controller) LogHelper::OnEndGame(QuitResult(), *controller);
    return ChangeLevel(param);
}

GameEndResult PlayPage::QuitResult() const {
    return {.levelIndex = LevelIndex(),
            .score = controller->Score(),
            .scoreGlobalSetting =
                controller->GetGlobalSetting<board::ScoreGlobalSetting>(board::GlobalSettingIndex::SCORE),
            .missions = controller->Missions(),
            .endReason = GameEndReason::CANCEL,
            .isForced = true,
            .remainMove = controller->AllowedMove()};
}

void PlayPage::CloseGame() {
    StopGame();
    gameView->ClearAll();
    controller.reset();
}

void PlayPage::OnDidLeave() {
    if (controller) LogHelper::OnEndGame(QuitResult(), *controller);
    CloseEndPanel();
    CloseGame();
}

// -- a level runs

// The picture has room for most screens; a longer one would show its edges.
void PlayPage::FitBackground() {
    const float scale = std::max(1.f, GetScene().Screen().World().height / background->Size().y);
    if (scale != background->Object().LocalScale().y) background->Object().SetLocalScale(scale);
}

void PlayPage::EachFrame() {
    FitBackground();
    if (!controller || !controller->CanPlay()) return;
    controller->Update();
    if (isGameEnd || ui::ScreenLock::IsLock() || ui::ScreenMultiLock::IsLock()) {
        touchHandler.Ignore();
    } else {
        touchHandler.Update(*controller, GetScene());
    }
}

void PlayPage::OnClickReplay() {
    SFXSoundIntervalHelper::Play("button_click");
    // A level is won with its last goal, though the board has still to come to rest.
    if (isGameEnd || (controller && controller->CanPlay() && controller->IsMissionCompleted())) return;
    // Who gives up has failed.
    if (controller && controller->UsedMove() > 0) StoreFail(LevelIndex());
    StartRoutine(ReplayGame());
}

// -- a level ends

void PlayPage::OnGameEnd(const GameEndResult& result) {
    isGameEnd = true;
    const bool canSkipBonusTime = PlayerInfo::HighestClearedLevelIndex() > 0;
    // At once, so that it lasts whatever happens while the end is shown.
    if (result.endReason == GameEndReason::WIN) {
        StoreClear(LevelIndex());
    } else {
        StoreFail(LevelIndex());
    }
    tasks->Run(EndGame(result, canSkipBonusTime));
}

Task<> PlayPage::EndGame(GameEndResult result, bool canSkipBonusTime) {
    co_await gameView->WaitForMissionsToFinishMoving();
    QJSoundHelper::StopBGM(0, true, 0.5f);
    co_await Delay(0.5);
    if (result.endReason != GameEndReason::WIN) {
        gameView->ShowMainCharacterAnimation("play_fail");
        ShowFail(result);
        co_return;
    }
    gameView->ShowMainCharacterAnimation("play_success");
    SFXSoundIntervalHelper::Play("clear");
    EffectHandler::CreateEffect("LevelComplete", gameView->EffectParent(), gameView->GetCenterVector());
    co_await Delay(1.6);
    gameView->ShowMainCharacterAnimation("play_successReward");
    co_await WaitBonusTime(canSkipBonusTime);
    ShowWin(result);
}

Task<> PlayPage::WaitBonusTime(bool canSkipFromStart) {
    // The first time, the player is to see at least half of it.
    const int movesToSee = canSkipFromStart ? 0 : controller->AllowedMove() / 2;
    const int skippableAt = controller->AllowedMove() - movesToSee;
    controller->StartBonusTime();
    while (controller->GetCurrentStateIndex() == board::GameStateIndex::BONUS) {
        if (controller->AllowedMove() <= skippableAt) tapToSkipButton->SetActive(true);
        co_await NextFrame();
    }
    // Unless the player has skipped.
    if (controller->CanPlay()) co_await controller->WaitBonusTimeView();
    tapToSkipButton->SetActive(false);
}

void PlayPage::OnEndBonusTime(int clearReward) {
    const Preferences::Batch oneWrite;
    PiggyBankManager::Instance().AddCoin(clearReward);
    // The bar counts them when they fly to it, at home.
    const RewardInfo coins = RewardInfo::Coin(clearReward);
    CoinStatus::DisableAutoUpdate();
    RewardManager::GiveReward(TillwardStatus::EARN, coins, TillwardWhere::MainScene);
    IapRewardPopup::AddCoinRewardCache(coins);
}

void PlayPage::OnClickTapToSkip() {
    tapToSkipButton->SetActive(false);
    controller->StopBonusTime();
}

void PlayPage::ShowWin(const GameEndResult& result) {
    ConnectionStepLogHelper::SendClearLevel(LevelIndex());
    LogHelper::OnEndGame(result, *controller);
    LogIfEarlyLevel(LevelIndex(), Define::EndLevelLog);
    const bool isLast = LevelIndex() + 1 >= LevelDataLoader::MaxLevel();
    const std::string coins = fmt::format("{} coins earned", controller->ClearReward());
    SFXSoundIntervalHelper::Play("clear_ribbon");
    StartRoutine(ShowEndPanel({.title = isLast ? "All levels done!" : "Well done!",
                               .message = coins,
                               .button = isLast ? "Play again" : "Next level",
                               .choice = isLast ? EndPanel::Choice::Replay : EndPanel::Choice::NextLevel,
                               .stars = result.CalculateGrade()}));
}

void PlayPage::ShowFail(const GameEndResult& result) {
    LogHelper::OnEndGame(result, *controller);
    const auto addGoals = [this, missions = result.missions](SceneObject& row) {
        for (board::Mission* mission : missions) {
            CustomMissionView& goal = CustomViewFactory::CreateMissionViewForUI(*controller, *mission, row);
            goal.ToggleResultIcons(mission->GetRemainCount(*controller) == 0);
        }
    };
    SFXSoundIntervalHelper::Play("fail");
    StartRoutine(ShowEndPanel({.title = "Out of moves",
                               .message = "Have another go!",
                               .button = "Try again",
                               .addGoals = addGoals}));
}

Task<> PlayPage::ShowEndPanel(EndPanel::Content content) {
    using enum EndPanel::Choice;
    co_await WaitUntil([] { return !ui::PopupManager::IsChanging(); });
    const auto choice =
        co_await ui::PopupManager::ShowAsync<EndPanel::Choice>("EndPanel", std::move(content));
    if (choice == Replay) co_await ReplayGame();
    if (choice == NextLevel) co_await ChangeLevel({.levelIndex = LevelIndex() + 1});
}

// Without an answer: it tells of a play that is no more.
void PlayPage::CloseEndPanel() {
    if (ui::PopupManager::CurrentPopup<EndPanel>()) ui::PopupManager::CloseAllImmediate();
}

// -- sound

void PlayPage::OnClickSound() {
    QJSoundHelper::SetEnableSFX(!QJSoundHelper::EnableSFX());
    SFXSoundIntervalHelper::Play("button_click");
    ShowSoundSettings();
}

void PlayPage::OnClickMusic() {
    SFXSoundIntervalHelper::Play("button_click");
    QJSoundHelper::SetEnableBGM(!QJSoundHelper::EnableBGM());
    if (QJSoundHelper::EnableBGM() && !isGameEnd) QJSoundHelper::PlayBGM("bgm_play");
    ShowSoundSettings();
}

void PlayPage::ShowSoundSettings() {
    soundIcon->SetSprite(QJSoundHelper::EnableSFX() ? "icon_sound" : "icon_sound_off");
    musicIcon->SetSprite(QJSoundHelper::EnableBGM() ? "icon_music" : "icon_music_off");
}

void PlayPage::Describe(Fields& fields) {
    fields.Add("gameView", gameView)
        .Add("background", background)
        .Add("topUI", topUI)
        .Add("bottomUI", bottomUI)
        .Add("tapToSkipButton", tapToSkipButton)
        .Add("levelText", levelText)
        .Add("soundIcon", soundIcon)
        .Add("musicIcon", musicIcon)
        .Operation("OnClickTapToSkip", [this] { OnClickTapToSkip(); })
        .Operation("OnClickReplay", [this] { OnClickReplay(); })
        .Operation("OnClickSound", [this] { OnClickSound(); })
        .Operation("OnClickMusic", [this] { OnClickMusic(); });
}

}  // namespace game
