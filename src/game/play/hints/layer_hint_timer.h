#pragma once

#include "engine/core/tasks/task.h"
#include "game/play/hints/hint_timer.h"

namespace game {

// The last few bubbles of a goal are easily overlooked under the cubes: every five seconds they ring.
class LayerHintTimer final : public IHintTimer {
public:
    void Reset() override;
    void UpdateTimer(board::PlayGameController& controller, board::PlayGameView& view) override;

private:
    static bool HasShadeMission(const board::PlayGameController& controller);
    engine::Task<> ShowHint(board::PlayGameController& controller, const board::PlayGameView& view);

    bool disabled = false;
    engine::Task<> showHint;  // holds the markers
};

}  // namespace game
