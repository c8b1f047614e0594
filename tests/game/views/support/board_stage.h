#pragma once

#include "engine/audio/audio.h"
#include "engine/core/clock.h"
#include "engine/core/preferences.h"
#include "engine/motion/motion.h"
#include "engine/scene/scene.h"
#include "game/board/setup/custom_play_game_controller.h"
#include "game/views/board/custom_move_strategies.h"
#include "game/views/effects/effect_game_view.h"
#include "support/plain_game.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace game {

// The board with its pieces and effects, and nothing around it.
class PlainBoardView final : public EffectGameView {
public:
    void BeforeGameUpdate() override {
        moveStrategies.BeforeGameUpdate(Controller());
        PlayGameView::BeforeGameUpdate();
    }

protected:
    std::unique_ptr<board::IEntityMoveStrategy> CreateEntityMoveStrategy() override {
        return moveStrategies.CreateEntityMoveStrategy();
    }

private:
    CustomMoveStrategies moveStrategies;
};

// A board on screen, drawn without a window on a virtual clock.
class BoardStage {
public:
    // See board::FillBoard.
    explicit BoardStage(const std::vector<std::string_view>& picture,
                        const board::BoardOptions& options = {});
    ~BoardStage() { Close(); }

    void Open(const std::vector<std::string_view>& picture, const board::BoardOptions& options = {});
    // One that ships with the game.
    void OpenLevel(int number, int seed = 1);
    // Ends the play as a page does that is left.
    void Close();

    // Frames in which the board and its view run.
    void RunFor(double seconds);
    // Until the board waits for a tap. False when it does not come to rest.
    bool Settle();
    void Tap(int x, int y);
    // A copy of it, as if the level had brought it. Gives its view.
    board::EntityView& Put(int x, int y, const board::Entity& kind);
    // As a special piece does, but no move is made of it: nothing falls.
    void Hit(int x, int y, board::HitType hitType = board::HitType::ABILITY);

    // What the pieces are, and what is drawn in their places: letters of colours, * for special pieces and
    // ! for a view that is not where it belongs.
    std::vector<std::string> BoardPicture() const;
    std::vector<std::string> ShownPicture() const;

    engine::FrameLoop loop{engine::MakeVirtualClock()};
    engine::VirtualTime time{engine::Clock::UtcNow()};
    engine::Preferences preferences;
    engine::Audio audio;
    engine::SceneAssets assets;
    engine::Scene scene;
    engine::Motion motion;
    PlainBoardView* view = nullptr;
    std::unique_ptr<CustomPlayGameController> board;

private:
    template <typename Load>
    void Start(int seed, Load load);
    template <typename Letter>
    std::vector<std::string> Picture(Letter letter) const;
};

}  // namespace game
