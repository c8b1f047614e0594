#pragma once

#include "game/play/hints/idle_hints.h"
#include "game/play/play_page.h"
#include "game/play/records/narrowness_log.h"

#include <optional>

namespace game {

// All that the play page keeps of one attempt at a level, so that none of it reaches the next. What touches
// the controller ends before it.
struct PlayPage::Play {
    Play(PlayPage& page, board::PlayGameController::Options options)
        : controller(page.initializer, options, page.LevelIndex()),
          touchHandler(controller, game::TouchHandler::MoveKindOf(controller), page.View(), page) {}

    CustomPlayGameController controller;
    game::TouchHandler touchHandler;
    std::optional<IdleHints> hints{std::in_place};
    NarrownessLog narrowness;
    BoosterType recommendedBooster = BoosterType::NONE;
    int retryCount = 0;  // continues
    bool isGameEnd = false;
    // From the moment of the win. The player's very first one is noted before it is stored.
    std::optional<GameEndResult> win;
    bool isFirstWinEver = false;
    bool isReported = false;
    std::unique_ptr<engine::TaskScope> tasks = std::make_unique<engine::TaskScope>("play page");
};

}  // namespace game
