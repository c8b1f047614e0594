#pragma once

#include "board/model/controller/headless_play.h"
#include "engine/core/frame_loop.h"
#include "support/noting_view.h"
#include "support/plain_game.h"

#include <functional>

namespace board {

// A play without a screen, on a clock of its own. Lay the board out, then start it:
//
//     FrameworkPlay play({"00.", "121"});
//     auto& blocker = play.Put<FixedBlockerPiece>(2, 1, 3);
//     play.Start();
//     play.Tap(0, 1);
//
// For animations that take time, set view.lag.
class StagedPlay {
public:
    // -- laying out

    // In place of what stands on its layer; a rectangle from that tile up and to the right. Before Start as a
    // level would hold it, afterwards as if a rule had made it.
    template <typename Kind, typename... Arguments>
    Kind& Put(int x, int y, Arguments&&... arguments) {
        Kind& entity = *board->Arena().Make<Kind>(std::forward<Arguments>(arguments)...);
        Put(x, y, entity);
        return entity;
    }
    void Put(int x, int y, Entity& entity);
    // As the editor's drag does it, with the game's template of that kind.
    void Drag(EntityIndex kind, const std::vector<Coordinate>& places);
    // Before Start: the level's only mission from now on, or one more. Without a count, as many as the board
    // has.
    Mission& Goal(MissionIndex index, EntityIndex kind, std::optional<int> count = {});
    // The record of a setting or an entity, to be changed in place.
    template <typename Record>
    Record& Setting(GlobalSettingIndex index) {
        return RecordOf<Record>(*board->FindGlobalSetting(index));
    }
    template <typename Record>
    static Record& RecordOf(auto& owner) {
        return dynamic_cast<Record&>(*owner.GetParameter());
    }

    // -- playing. Each plays on until the board is at rest, and throws when it never is.

    void Start();
    void Tap(int x, int y);
    // These use no move, so counters of turns stand still.
    void Hit(int x, int y, HitType hitType = HitType::ABILITY);
    void Fire(Ability& ability, int x, int y);
    template <typename Fired, typename... Arguments>
    void Fire(int x, int y, Arguments&&... arguments) {
        Fire(*board->Arena().Make<Fired>(std::forward<Arguments>(arguments)...), x, y);
    }
    // The steps between two turns, as after a move that changed nothing.
    void PassTurn();
    void Settle();
    // Frame by frame, at rest or not.
    void RunFor(double seconds);

    // -- looking

    Tile& At(int x, int y) const { return *board->GetTile(x, y); }
    bool Has(int x, int y, EntityIndex kind) const { return At(x, y).HasEntity(kind); }
    int Count(EntityIndex kind) const { return board->GetEntityCount(kind); }
    std::vector<std::string> Picture() const { return board::Picture(*board); }
    std::vector<std::string> BrokenPicture() const { return view.BrokenPicture(*board); }

    engine::FrameLoop loop{engine::MakeVirtualClock()};
    NotingView view;
    std::unique_ptr<PlayGameController> board;
    HeadlessPlay play;

protected:
    using MakeController = std::function<std::unique_ptr<PlayGameController>(PlayGameController::Options)>;

    // On a board drawn as text, see FillBoard. A test may bring a view of its own.
    StagedPlay(const MakeController& makeController, const std::vector<std::string_view>& picture,
               const BoardOptions& options);

private:
    bool isStarted = false;
    size_t goals = 0;
};

}  // namespace board
