#pragma once

#include "engine/core/tasks/task.h"
#include "game/play/hints/hint_timer.h"

namespace game {

// Where pieces don't simply fall down, arrows run along their ways: at once, then every ten seconds.
class GravityHintTimer final : public IHintTimer {
public:
    void Initialize() override;
    // Arrows that are shown run on.
    void Reset() override { elapsedTime = 0; }
    void UpdateTimer(board::PlayGameController& controller, board::PlayGameView& view) override;

private:
    engine::Task<> ShowHint(board::PlayGameController& controller, board::PlayGameView& view);

    bool disabled = false;
    engine::Task<> showHint;  // holds the arrows
};

}  // namespace game
