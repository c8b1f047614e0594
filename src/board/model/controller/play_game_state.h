#pragma once

#include "board/model/controller/game_state.h"
#include "board/model/grid/entity.h"
#include "board/model/grid/tile_set.h"
#include "engine/core/tasks/task.h"

#include <vector>

namespace board {

enum class DropInput { Accept, Ignore };

// The board moves: interactions are executed, pieces fall into emptied tiles, creators refill them, new
// matches are looked for, frame by frame until nothing moves any more. Then the state pops itself with its
// result.
class PlayGameState : public GameState {
public:
    explicit PlayGameState(GameStateIndex index = GameStateIndex::PLAY, DropInput input = DropInput::Accept)
        : GameState(index), canHandleInput(input == DropInput::Accept) {}

    void OnEnterState(PlayGameController& controller, StateParam param) override;
    void HandleUserInput(PlayGameController& controller, std::span<Tile* const> tiles) override;
    void InitializeAfterLoad(PlayGameController& controller) override;
    void Update(PlayGameController& controller) override;
    void TakeOver(const GameState& other) override;

    bool CanHandleInput() const { return canHandleInput; }
    void EnableHandleInput() { canHandleInput = true; }
    void DisableHandleInput() { canHandleInput = false; }
    bool StateChanged() const { return stateChanged; }

protected:
    virtual void ValidateEntities(PlayGameController& controller);
    virtual bool IsBoardStable(PlayGameController& controller);
    virtual void DropAndMatch(PlayGameController& controller);
    virtual void FindMatch(PlayGameController& controller);
    // A tile that has changed can be searched now; otherwise it waits for a later pass.
    virtual bool IsChecked(PlayGameController& controller, Tile& tile);
    // One pass: everything that can falls by one tile.
    virtual void FindDroppableTiles(PlayGameController& controller);
    // The pass goes on as long as tiles wait for a drop.
    virtual bool HasDroppable() const { return !straightDropList.empty(); }
    // Serves all that wait for a straight one.
    virtual void CheckDrop(PlayGameController& controller);
    // When none waits any more: the tile and those that feed it get another turn in this pass.
    void QueueStraightDrop(Tile& tile);
    // Collects the tiles that something can fall from into this one.
    virtual void FindDroppableTile(PlayGameController& controller, Tile& tile,
                                   std::vector<Tile*>& dropFromTiles);
    // Moves what falls into the tile; false when nothing does.
    virtual bool DropFrom(Tile& tile, PlayGameController& controller);
    void Drop(Tile& source, Tile& tile, PlayGameController& controller);
    // What creators may make to fill the board.
    virtual Spawn SpawnRule() const { return Spawn::BySettings; }
    // Nothing came into the tile in this pass.
    virtual void OnNotFoundStraightDrop(Tile& tile);
    virtual void ExecuteInteractionInfos(PlayGameController& controller, Interactions interactions);
    void ExecuteInteractionInfo(PlayGameController& controller, InteractionPtr interaction);
    void Initialize();
    int Combo() const { return combo; }
    int DropFrame() const { return dropFrame; }

    std::vector<Tile*> changedTiles;  // filled and used within one pass

private:
    void FindDropWalk(PlayGameController& controller);
    bool IsOwed(const Tile& tile) const;
    void CheckStraightDrop(PlayGameController& controller, Tile& tile);
    engine::Task<> OnMoveAsync(Tile& tile, PlayGameController& controller, Tile& dropFromTile);
    engine::Task<> Interact(PlayGameController& controller, std::vector<Tile*> tiles);
    PlayGameStateResult Result() const { return {stateChanged, combo}; }

    bool canHandleInput;
    int inputsUnderWay = 0;  // that may yet use a move
    bool stateChanged = false;
    bool isDropping = false;  // the last pass moved something, so there may be more to move
    bool isOwing = false;     // some tile has a drop count
    int dropFrame = 0;        // passes since the last executed interaction
    int combo = 0;
    int64_t comboFrame = 0;
    // The order in which a pass goes through the fall paths, from the lowest tile of each upward.
    std::vector<Tile*> dropWalk;
    int gravityChanges = -1;  // of the board for which the walk was found
    std::vector<Tile*> queuedWalk;
    std::span<Tile* const> straightDropList;  // one of the two walks, until it is served
    std::vector<Tile*> dropSources;
};

// For tap matching: a group is cleared only by a tap.
class SameMatchPlayGameState : public PlayGameState {
public:
    using PlayGameState::PlayGameState;

protected:
    void FindMatch(PlayGameController& controller) override;
    void ExecuteInteractionInfos(PlayGameController& controller, Interactions interactions) override;
};

// Only lets pieces fall.
class DropGameState : public PlayGameState {
public:
    DropGameState() : PlayGameState(GameStateIndex::DROP, DropInput::Ignore) {}

    void OnEnterState(PlayGameController& controller, StateParam param) override;
    void OnLeaveState(PlayGameController& controller) override;
    void Update(PlayGameController& controller) override;

private:
    // Their marks would keep the board from becoming stable; they get them back for the next PLAY.
    TileSet unsearchedTiles;
};

}  // namespace board
