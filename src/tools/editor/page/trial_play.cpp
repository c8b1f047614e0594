/*
 * Plays one level on the game's own board and hands control back to whoever started it. Start
 * builds the controller and touch handling, loads the level text and starts the game; EachFrame
 * then moves both on while play is possible. The end of the game, after a pause, and the back key
 * both lead to Leave, which destroys the object and calls the end callback.
 */
#include "tools/editor/page/trial_play.h"

#include "board/level/json/json_serialization_manager.h"
#include "engine/core/frame_loop.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "game/board/progress/game_end_result.h"
#include "game/board/setup/custom_game_initializer.h"
#include "game/board/setup/custom_play_game_controller.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/play/theme/theme_helper.h"
#include "game/play/touch/touch_handler.h"
#include "game/views/play/custom_play_game_view.h"
#include "game/views/play/move_left_holder.h"
#include "ui/lock/escape_button_handler.h"

#include <fmt/format.h>

namespace tools {

// The controller is declared before touches, which is built from it, and so is also destroyed
// after it.
struct TrialPlay::Play : game::IUseBoosterListener {
    Play(game::CustomPlayGameView& view, int levelIndex)
        : controller(std::make_shared<game::CustomGameInitializer>(), {.view = &view}, levelIndex),
          touches(controller, game::TouchHandler::MoveKindOf(controller), view, *this) {}

    // No booster is ever aimed here.
    engine::Task<> UseBooster(game::CustomPlayGameView&, const board::Ability&,
                              std::vector<board::Tile*>) override {
        return {};
    }

    game::CustomPlayGameController controller;
    game::TouchHandler touches;
};

// Defined here, where Play is a complete type, as the unique_ptr to it requires.
TrialPlay::TrialPlay() = default;
TrialPlay::~TrialPlay() = default;

// The level number counts from 1 and the controller's index from 0, so level 12 is played as index
// 11. A load error throws before the callback is stored or the back key is taken. Boosters are
// added before StartGame.
void TrialPlay::Start(std::string_view level, int levelNumber, std::function<void()> onEnd) {
    play = std::make_unique<Play>(*gameView, levelNumber - 1);
    gameView->Initialize(play->controller, *this);
    const auto loaded = board::JsonSerializationManager::Load(play->controller, level);
    if (loaded.HasError()) throw std::runtime_error(loaded.message);
    gameView->Object().SetLocalPosition(game::CustomPlayGameView::restPosition);
    moveText->SetFontMaterial(game::ThemeHelper::GetTheme(0).playSceneMovesTextMaterial);
    levelText->SetText(fmt::format("Level {}", levelNumber));
    for (const game::BoosterIndex index : game::BoosterData::ReadyBoosters())
        play->controller.AddStartBooster(index);
    play->controller.StartGame();
    ended = std::move(onEnd);
    ui::EscapeButtonHandler::Instance().PushListener(this);
}

void TrialPlay::Leave() {
    ui::EscapeButtonHandler::Instance().RemoveListener(this);
    Object().Destroy();
    // The callback is emptied as it is called, so a second Leave cannot call it twice.
    if (ended) std::exchange(ended, {})();
}

void TrialPlay::OnGameEnd(const game::GameEndResult& result) {
    const bool isWon = result.endReason == game::GameEndReason::WIN;
    outcome->SetText(isWon ? fmt::format("Won, {} moves left", result.remainMove) : "Out of moves");
    StartRoutine(LeaveInAMoment());
}

// Leave destroys the object that runs this routine, so it waits for the end of the frame. If the
// back key has removed the trial during the two seconds, the handle is empty and nothing happens.
engine::Task<> TrialPlay::LeaveInAMoment() {
    co_await engine::Delay(2);
    engine::FrameLoop::Current().AtFrameEnd([self = engine::Handle<TrialPlay>(this)] {
        if (self) self->Leave();
    });
}

void TrialPlay::EachFrame() {
    if (!play || !play->controller.CanPlay()) return;
    play->controller.Update();
    play->touches.Update(nullptr);
}

// Play is null if Start never ran. After a failed Start it is set, and is taken down here as
// usual.
void TrialPlay::WhenDestroyed() {
    if (!play) return;
    // Its tasks end before the views that they move.
    play->controller.DestroySelf();
    gameView->ClearAll();
    play.reset();
}

void TrialPlay::Describe(engine::Fields& fields) {
    fields.Add("gameView", gameView)
        .Add("levelText", levelText)
        .Add("moveText", moveText)
        .Add("outcome", outcome)
        .Operation("Leave", [this] { Leave(); });
}

}  // namespace tools
