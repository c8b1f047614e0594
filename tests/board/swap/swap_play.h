/*
 * Ties a SwapGame, its controller and a headless play to one view that notes what it is shown. A
 * test puts down pieces and settings, loads and starts, then swaps and compares. Load can be
 * called apart from Start, so that a test can lock tiles or look at the offers before the play
 * begins. The game holds a plain pointer to this object's shuffle rule, so it must not shuffle
 * once the object is gone.
 */
#pragma once

#include "board/model/controller/headless_play.h"
#include "board/swap/swap_game.h"
#include "engine/core/frame_loop.h"
#include "support/noting_view.h"
#include "support/plain_game.h"

#include <algorithm>

namespace board {

// A game of swaps on a board drawn as text, see FillBoard. It is not shuffled unless the test asks.
class SwapPlay {
public:
    struct View : NotingView {
        engine::Task<> OnSwap(Tile& a, Tile& b, SwapReason reason) override {
            // Noted before the throw, so a broken swap counts as shown too.
            swaps.push_back(reason);
            if (isBroken) throw std::runtime_error("the animation broke");
            co_await NotingView::OnSwap(a, b, reason);
        }
        engine::Task<> OnMove(Tile& from, Tile& to) override {
            // The digits have no separator, so the text is clear only while each coordinate is
            // below 10.
            drops += std::to_string(from.X()) + std::to_string(from.Y()) + ">" + std::to_string(to.X()) +
                     std::to_string(to.Y()) + " ";
            return NotingView::OnMove(from, to);
        }
        engine::Task<> OnShuffle(std::span<const ShuffleHistory>, ShuffleReason) override {
            if (isBroken) throw std::runtime_error("the animation broke");
            co_return;
        }

        std::vector<SwapReason> swaps;
        std::string drops;
        bool isBroken = false;
    };

    // The order of the members matters: view, noShuffle and game have to exist before board and
    // play take them. The rule that the game came with is kept in injectingRule, for Shuffles to
    // put back.
    explicit SwapPlay(const std::vector<std::string_view>& picture, SwapOptions rules = {},
                      BoardOptions options = {})
        : game(std::make_shared<SwapGame>(rules)),
          board(game, {.view = &view, .seed = options.seed}),
          play(board),
          injectingRule(std::exchange(game->shuffleRule, &noShuffle)) {
        LayOutBoard(board, picture, options);
    }

    // -- before the start
    template <typename Kind, typename... Arguments>
    void Put(int x, int y, Arguments... arguments) {
        At(x, y).AddOrUpdateEntity(*board.Arena().Make<Kind>(arguments...));
    }
    // The first colours, as many as count, get a low priority and the rest of the six none: a
    // count of 4 leaves out the last two. A count above 6 would write past the end.
    void SetColorCount(size_t count) {
        NormalPieceGlobalSettingParameter colors;
        colors.colorPriorities.emplace(6, NormalPieceColorPriority::NONE);
        std::fill_n(colors.colorPriorities->begin(), count, NormalPieceColorPriority::LOW);
        board.FindGlobalSetting(GlobalSettingIndex::NORMAL_PIECE)->SetParameter(&colors);
    }
    void Shuffles() { game->shuffleRule = injectingRule; }
    void Load() { board.InitializeAfterLoad(); }
    bool Start() {
        Load();
        return play.Start();
    }

    Tile& At(int x, int y) const { return *board.GetTile(x, y); }
    void BeginSwap(int x1, int y1, int x2, int y2) {
        board.HandleUserInput(std::array{&At(x1, y1), &At(x2, y2)});
    }
    // True means that the board came to rest, not that the swap was accepted.
    bool Swap(int x1, int y1, int x2, int y2) {
        BeginSwap(x1, y1, x2, y2);
        return play.Settle();
    }
    Interactions Offers(const std::optional<BoardArea>& area = {}) {
        Interactions offers;
        game->InteractionStrategy().CreateInteractionInfos(board, area, [&](InteractionPtr offer) {
            offers.push_back(std::move(offer));
            // True asks for the next offer, so the list is complete.
            return true;
        });
        return offers;
    }
    bool HasMatch() { return game->InteractionStrategy().IsUnstable(board, {}); }
    bool HasLock() const { return std::ranges::any_of(board.Tiles(), &Tile::IsLocked); }
    std::vector<std::string> Picture() const { return board::Picture(board); }

    engine::FrameLoop loop{engine::MakeVirtualClock()};
    View view;
    ZeroShuffleRule noShuffle;
    std::shared_ptr<SwapGame> game;
    PlayGameController board;
    HeadlessPlay play;
    const IShuffleRule* injectingRule;
};

}  // namespace board
