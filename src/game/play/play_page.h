#pragma once

#include "engine/core/tasks/task_scope.h"
#include "engine/motion/tween.h"
#include "game/board/match/booster_type.h"
#include "game/board/progress/game_end_result.h"
#include "game/board/setup/bonus_time_event.h"
#include "game/board/setup/custom_play_game_controller.h"
#include "game/play/page/play_page_cheats.h"
#include "game/play/play_page_param.h"
#include "game/play/touch/touch_handler.h"
#include "game/views/play/game_listener.h"
#include "ui/page/page_handler.h"

#include <memory>
#include <string>

namespace game {

class BoosterHolder;
class BoosterMaskHandler;
struct ClearPopupResult;
enum class ContinueResult : int32_t;
class PlayPageContinueAdBadgeHolder;
class PlayPageSkin;
class ScoreGauge;
class SettingPlaySceneHandler;

// The page on which a level is played, opened with a PlayPageParam. It runs the board frame by frame, hands
// it the player's taps, and leads through the popups that end a level. play_page_start.cpp has the way in,
// play_page_end.cpp the ways out; what other features hear of a play is in LevelReports.
class PlayPage final : public ui::PageHandler,
                       public IGameListener,
                       public IUseBoosterListener,
                       public IDeveloperActions {
public:
    PlayPage();
    ~PlayPage() override;

    // None while no such page exists.
    static PlayPage* Instance();
    // A level is being played whose end isn't stored yet: what would end the game or replace the player's
    // records waits for it.
    static bool IsLevelOpen();
    static bool IsProcessingSolver() { return Instance() && Instance()->param.isSolver; }
    // Such a page has been left in this run of the program.
    static bool HasPlayedThisSession();
    static void SetHasPlayedThisSession(bool hasPlayed);

    // Each start makes new ones. None before the first, and for a level that could not be loaded.
    CustomPlayGameController* Controller() const;
    game::TouchHandler* TouchHandler() const;
    CustomPlayGameView& View() const { return *gameView; }
    const PlayPageParam& Param() const { return param; }
    int LevelIndex() const { return param.levelIndex; }
    // The number of moves, to which bought ones fly.
    engine::SceneObject& GetMoveTextTransform() const;
    // Publishes IPlayPageEvent.
    foundation::SubjectManager& Subject() { return subject; }
    // The board has started, and the play has not ended.
    bool IsRunning() const;
    // And it waits for a tap.
    bool IsWaitingForPlayer() const;

    // -- ways out. Each ends the tasks of the play, also one that calls it.
    // Unless the level is decided, or a popup is open.
    void ShowQuitPopup();
    // The play ends as given up; the board stays to be seen. There must be a controller.
    GameEndResult ProcessWhenGameQuit();
    // Tells the other features of the result, once in a play.
    void ProcessOtherContentsAfterGameEnd(const GameEndResult& result);
    // Goes where the answer of a clear, fail or continue popup leads; without one, home.
    void ClosePopupJustBeforeLeave(const ui::AnyValue& closeValue, const GameEndResult& result);
    void ReplayGame();
    void PlayNextGame();
    void LeaveFor(const std::string& pageName);

    // The task ends with the play, before its board does.
    void Run(engine::Task<> task);
    // Drops the selected booster, in the next frame.
    engine::Task<> CancelBooster();

    // -- for the view and the touch handler
    void OnGameEnd(const GameEndResult& result) override;
    void OnContinueGame(int addMoveCount) override;
    void OnMove() override;
    void OnShuffle() override;
    void SetBottomUI(bool useRainbow) override;
    bool IsFromEdit() const override { return param.fromEdit; }
    engine::SpriteRef GetMaskSprite() const override;
    const Theme* CurrentTheme() const override;
    int PicnicBasketCount() const override;
    engine::Task<> UseBooster(CustomPlayGameView& view, const board::Ability& ability,
                              std::vector<board::Tile*> tiles) override;
    std::vector<DeveloperAction> DeveloperActions() override { return cheats.Actions(); }

    void OnWillEnter(const ui::AnyValue& given) override;
    void OnDidEnter(const ui::AnyValue&) override { StartWithAnimation(); }
    void OnWillLeave() override;
    void OnDidLeave() override { CloseGame(); }
    void OnEscape() override;

    void WhenCreated() override;
    void EachFrame() override;
    void WhenDestroyed() override { CloseGame(); }
    void Describe(engine::Fields& fields) override;

private:
    struct Play;
    class LevelEnd;

    // -- the way in
    void SetUpUI();
    void SetTopUILayer(const std::string& layerName);
    void DrawSelectedAbility();
    void StartWithAnimation();
    // False for a level that cannot be loaded: the page is then on its way out.
    bool StartGame();
    void InitializeController();
    bool LoadGameData();
    void InitializeSolver();
    engine::Task<> ShowBoardStartAnim();
    engine::Tween ShowBoardAnimation();
    void ShowReadyRibbonAndAfterProcess();
    void CheckAndShowFreeUnlockBooster();
    void ApplyStartBoosters();
    // Ends when its popup has closed.
    engine::Task<ui::AnyValue> StartTutorial();
    engine::Task<> StartBoostersAfterTutorialAsync(engine::Task<ui::AnyValue> tutorial);

    // -- while it runs
    bool CanTouchBoard() const;
    void HandleTouch();
    void UpdateHints();
    void OnBoosterChanged();
    void CalculateRecommendedBoosterButton();
    void RatePlayBooster();
    void OnApplicationPause(bool isPaused);

    // -- the ways out
    bool IsWin(const GameEndResult& result) const;
    engine::Task<> EndGame(GameEndResult result);
    engine::Task<> CelebrateWin();
    static engine::Task<> WaitCongrats();
    engine::Task<> WaitBonusTime();
    engine::Task<> WaitSkipMove();
    void OnClickTapToSkip();
    engine::Task<ui::AnyValue> ShowPopupWhenGameEnd(GameEndResult result);
    engine::Task<ui::AnyValue> QueueClearPopup(GameEndResult result);
    engine::Task<ui::AnyValue> QueueContinuePopup(GameEndResult result);
    void AnswerClear(const ClearPopupResult& answer);
    void AnswerContinue(ContinueResult answer, const GameEndResult& result);
    // How the play would end if the player gave up now.
    GameEndResult QuitResult() const;
    // Nothing of the play is left.
    void CloseGame();

    CustomPlayGameView* gameView = nullptr;
    PlayPageSkin* skin = nullptr;
    SettingPlaySceneHandler* settingPlayScene = nullptr;
    BoosterHolder* boosterHolder = nullptr;
    BoosterMaskHandler* boosterMask = nullptr;
    PlayPageContinueAdBadgeHolder* adBadgeHolder = nullptr;
    ScoreGauge* scoreGauge = nullptr;
    engine::SceneObject* tapToSkipButton = nullptr;

    PlayPageParam param;
    foundation::SubjectManager subject;
    PlayPageCheats cheats{*this};
    // It holds nothing of a play, so that all of them share it.
    std::shared_ptr<const board::IGameInitializer> initializer;
    std::unique_ptr<Play> play;
    engine::Tween boardSlide;
    engine::Subscription pausing, focusing, selectingBooster;
};

}  // namespace game
