#pragma once

#include "board/model/controller/game_initializer.h"
#include "engine/core/task_scope.h"
#include "game/board/setup/bonus_time_event.h"
#include "game/board/setup/custom_play_game_controller.h"
#include "game/play/end_panel.h"
#include "game/play/touch_handler.h"
#include "game/views/play/game_listener.h"
#include "ui/page/page_handler.h"

#include <memory>
#include <string>

namespace engine {
class Image;
class LayoutRect;
class TextLabel;
}  // namespace engine

namespace game {

class CustomPlayGameView;

// Which level is played, and how.
struct PlayPageParam {
    int levelIndex = 0;           // counts from 0
    std::string levelBytes = {};  // in the binary form; empty for the level that ships with the game
    int seed = -1;                // the same cubes for the same seed; -1 for fresh ones
    bool isSolver = false;        // the solver plays, and analytics hears nothing of it
};

// The page on which levels are played, one after another. It runs the board frame by frame, hands it the
// player's taps, and keeps what the player has reached. It is opened with a PlayPageParam.
class PlayPage final : public ui::PageHandler, public IGameListener, public IBonusTimeEvent {
public:
    // A play that is under way ends without a result.
    void StartGame(PlayPageParam newParam);

    // None before the first level.
    CustomPlayGameController* Controller() const { return controller.get(); }
    CustomPlayGameView& View() const { return *gameView; }
    const PlayPageParam& Param() const { return param; }
    int LevelIndex() const { return param.levelIndex; }

    void OnGameEnd(const GameEndResult& result) override;
    void OnEndBonusTime(int clearReward) override;

    void OnDidEnter(const ui::AnyValue& given) override { StartGame(given.Or<PlayPageParam>()); }
    void OnDidLeave() override;

    void WhenCreated() override;
    void WhenStarted() override;
    void EachFrame() override;
    void WhenDestroyed() override { CloseGame(); }
    void Describe(engine::Fields& fields) override;

private:
    // Nothing of the play moves any more, but the board is still to be seen.
    void StopGame();
    // Nothing of it is left.
    void CloseGame();
    // The board makes room for another one.
    engine::Task<> ChangeLevel(PlayPageParam next);
    engine::Task<> ReplayGame();
    // How the play would end if the player gave up now.
    GameEndResult QuitResult() const;
    engine::Task<> ShowBoardAnimation();
    void FitBackground();

    engine::Task<> EndGame(GameEndResult result, bool canSkipBonusTime);
    engine::Task<> WaitBonusTime(bool canSkipFromStart);
    void ShowWin(const GameEndResult& result);
    void ShowFail(const GameEndResult& result);
    engine::Task<> ShowEndPanel(EndPanel::Content content);
    void CloseEndPanel();

    void OnClickTapToSkip();
    void OnClickReplay();
    void OnClickSound();
    void OnClickMusic();
    void ShowSoundSettings();

    CustomPlayGameView* gameView = nullptr;
    engine::LayoutRect* background = nullptr;
    engine::LayoutRect* topUI = nullptr;
    engine::LayoutRect* bottomUI = nullptr;
    engine::SceneObject* tapToSkipButton = nullptr;
    engine::TextLabel* levelText = nullptr;
    engine::Image* soundIcon = nullptr;
    engine::Image* musicIcon = nullptr;

    PlayPageParam param;
    bool isGameEnd = false;
    TouchHandler touchHandler;
    std::shared_ptr<const board::IGameInitializer> initializer;
    std::unique_ptr<CustomPlayGameController> controller;
    std::unique_ptr<engine::TaskScope> tasks;  // of the play
    engine::Subscription pausing;
};

}  // namespace game
