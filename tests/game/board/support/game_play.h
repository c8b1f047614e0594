#pragma once

#include "board/model/controller/headless_play.h"
#include "board/model/controller/instant_view.h"
#include "engine/core/frame_loop.h"
#include "game/board/setup/custom_play_game_controller.h"
#include "support/plain_game.h"

#include <string>
#include <vector>

namespace game {

// Notes what the player would have seen. Only boosters take their time to appear, unless there is a lag.
class NotingView : public board::InstantView {
public:
    struct Event {
        board::Tile* tile;
        board::EntityIndex kind;
    };
    struct End {
        bool isWin, isForced;
        bool operator==(const End&) const = default;
    };

    engine::Task<> OnMove(board::Tile&, board::Tile&) override { return Lag(0.1); }
    engine::Task<> OnHitEntity(board::Tile&, board::Entity&, board::HitType) override { return Lag(0.1); }
    engine::Task<> OnDestroyEntity(board::Tile& tile, board::Entity& entity, board::Ignored) override {
        broken.push_back({&tile, entity.Index()});
        return Lag(0.5);
    }
    engine::Task<> OnMakeEntity(board::Tile& tile, board::Entity& entity, board::MakeEntityReason) override {
        made.push_back({&tile, entity.Index()});
        return Lag(0.5);
    }
    engine::Task<> OnConvert(board::Tile&, board::Entity&, board::Entity*) override { return Lag(0.5); }
    engine::Task<> OnMerge(std::span<board::Tile* const>, board::Tile&, board::MergeCondition&) override {
        return Lag(1);
    }
    // Reaches one tile after the other.
    engine::Task<> OnPrepareAbility(board::Ability& ability, std::span<board::Tile* const> targets,
                                    std::span<board::Tile* const> affected,
                                    board::TileCallback onTileComplete) override;
    engine::Task<> OnCreateBooster(board::Tile&, board::Entity&, board::Entity*,
                                   board::CreateBoosterReason) override {
        co_await engine::Delay(0.2);
    }
    engine::Task<> OnDynamicFlyAway(board::FlyAwayAttackData&, int) override {
        ++flights;
        return Lag(2);
    }
    void OnGameEnd(bool isWin, int, bool isForced) override { ends.push_back({isWin, isForced}); }

    long CountBroken(board::EntityIndex kind) const;

    std::vector<Event> broken;
    std::vector<Event> made;
    int flights = 0;
    std::vector<End> ends;
    double lag = 0;  // in seconds: how long a merge takes, and everything else in proportion

private:
    engine::Task<> Lag(double share) const {
        if (lag > 0) co_await engine::Delay(lag * share);
    }
    engine::Task<> Reach(std::vector<board::Tile*> tiles, board::TileCallback onTileComplete) const;
};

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
    // An x for each tile on which something broke.
    std::vector<std::string> BrokenPicture() const;

    engine::FrameLoop loop{engine::MakeVirtualClock()};
    NotingView view;
    std::unique_ptr<CustomPlayGameController> board;
    board::HeadlessPlay play;
};

}  // namespace game
