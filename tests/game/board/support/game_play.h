#pragma once

#include "board/model/controller/headless_play.h"
#include "engine/core/frame_loop.h"
#include "game/board/setup/custom_play_game_controller.h"
#include "support/noting_view.h"
#include "support/plain_game.h"

#include <string>
#include <vector>

namespace game {

using board::NotingView;

// A play of this game without a screen, on a clock of its own.
class GamePlay {
public:
    // On a board drawn as text, see FillBoard. A test may bring a view of its own.
    explicit GamePlay(const std::vector<std::string_view>& picture, board::BoardOptions options = {});
    // Of a level that ships with the game.
    GamePlay(int levelNumber, int seed, board::IPlayGameView* ownView = nullptr);

    // Plays on until the board is at rest.
    bool Tap(int x, int y) { return play.Tap(*board->GetTile(x, y)); }
    // Frame by frame, at rest or not.
    void RunFor(double seconds);
    std::vector<std::string> Picture() const { return board::Picture(*board); }
    std::vector<std::string> BrokenPicture() const { return view.BrokenPicture(*board); }

    engine::FrameLoop loop{engine::MakeVirtualClock()};
    NotingView view;
    std::unique_ptr<CustomPlayGameController> board;
    board::HeadlessPlay play;
};

}  // namespace game
