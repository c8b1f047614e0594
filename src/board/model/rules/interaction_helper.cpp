/*
 * Carries out and checks the steps that interactions share: finding matches, merging pieces and
 * swapping them. Questions about matches go to the strategy of the game's initializer, while
 * merges and swaps change the tiles here and then wait for the view, if there is one. The tiles
 * stay locked during that wait, and TileLock frees them even when it fails.
 */
#include "board/model/rules/interaction_helper.h"

#include "board/model/controller/board_area.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/play_tile_extension.h"
#include "board/model/grid/rect.h"
#include "board/model/grid/tile_lock.h"
#include "board/model/rules/interaction_strategy.h"

#include <fmt/format.h>

namespace board::InteractionHelper {

Pooled<MatchInteraction> CreateMatchData(PlayGameController& controller, Tile& tile, MatchOrigin origin) {
    return controller.Initializer().InteractionStrategy().CreateMatchData(controller, tile, origin);
}

bool HasMatch(PlayGameController& controller, Tile& tile) {
    // Builds the whole match data just to look at its condition, then drops it. The strategy has
    // to return an object even where nothing matches, as the result is dereferenced unchecked.
    return CreateMatchData(controller, tile, MatchOrigin::Scan)->MatchCondition() != nullptr;
}

bool IsInteractable(PlayGameController& controller, const std::optional<BoardArea>& boardArea) {
    bool found = false;
    controller.Initializer().InteractionStrategy().CreateInteractionInfos(controller, boardArea,
                                                                          [&](InteractionPtr) {
                                                                              // One offered interaction settles the question, so
                                                                              // it is dropped at once and the callback answers
                                                                              // false.
                                                                              found = true;
                                                                              return false;
                                                                          });
    return found;
}

engine::Task<> Merge(PlayGameController& controller, Tile& pivot, Tile& a, Tile& b,
                     MergeCondition& mergeCondition, std::function<void()> whenShown) {
    std::vector<TileLock> locks;
    for (Tile* tile : mergeCondition.MergeTiles()) {
        // Each tile is told before it is locked here. The locks sit in a vector so that they
        // outlive the loop and last through the view's wait.
        PlayTileExtension::OnBeforeDestroy(*tile, controller);
        locks.emplace_back(*tile);
    }
    if (IPlayGameView* const view = controller.View()) {
        co_await view->OnMerge(mergeCondition.MergeTiles(), pivot, mergeCondition);
    }
    // Runs after the view has finished but with the tiles still locked and their pieces still in
    // place. The mission check needs those pieces too, so it has to come before the destruction
    // below.
    if (whenShown) whenShown();
    CheckMergeSpecialPieceMission(controller, a, b, mergeCondition);
    locks.clear();
    for (Tile* tile : mergeCondition.MergeTiles()) {
        // The pieces of a and b are spared here; only the other merged tiles lose theirs.
        if (tile != &a && tile != &b) tile->DestroyEntity(Layer::PIECE);
    }
    controller.DecreaseAllowedMove();
}

engine::Task<> Merge(PlayGameController& controller, Tile& a, Tile& b, MergeCondition& mergeCondition) {
    PlayTileExtension::OnBeforeDestroy(a, controller);
    PlayTileExtension::OnBeforeDestroy(b, controller);
    {
        // The block ends both locks before the move is counted. If the view's wait throws, they
        // are released as well, and neither the missions nor the move counter are touched.
        const TileLock lockA(a);
        const TileLock lockB(b);
        if (mergeCondition.Rule().swapOnMerge) SwapMovableEntity(a, b);
        if (IPlayGameView* const view = controller.View()) {
            const std::array<Tile*, 1> origins{&a};
            co_await view->OnMerge(origins, b, mergeCondition);
        }
        CheckMergeSpecialPieceMission(controller, a, b, mergeCondition);
    }
    controller.DecreaseAllowedMove();
}

void CheckMergeSpecialPieceMission(PlayGameController& controller, Tile& a, Tile& b,
                                   const MergeCondition& mergeCondition) {
    const MergeRule& rule = mergeCondition.Rule();
    Entity* piece1 = a.GetEntity(rule.entityIndex1);
    Entity* piece2 = b.GetEntity(rule.entityIndex2);
    // The rule names its two pieces in a fixed order, but they may lie the other way round, for
    // instance after swapOnMerge. Unless both are found, both lookups are repeated with the tiles
    // exchanged, and a single hit from the first try is discarded.
    if (!piece1 || !piece2) {
        piece1 = b.GetEntity(rule.entityIndex1);
        piece2 = a.GetEntity(rule.entityIndex2);
    }
    for (Mission* mission : controller.Missions()) {
        if (!mission) continue;
        controller.HandleMissionResult(&a, piece1, mission->OnMergeSpecialPiece(piece1, piece2), *mission);
    }
}

bool IsClose(const Tile& a, const Tile& b) {
    return GetMatchDirection(a, b) != Direction::NONE;
}

bool CanSwap(const PlayGameController& controller, const Tile& a, const Tile& b) {
    if (a.IsLocked() || b.IsLocked() || WallChecker::HasWall(a, b) || !IsClose(a, b)) return false;
    const Tile::SwapState stateA = a.GetSwapState();
    const Tile::SwapState stateB = b.GetSwapState();
    // One Impossible tile rules the swap out. A state that is neither Possible nor Impossible
    // passes this line, and then counts only with EnableEmptySwap, where one Possible tile is
    // enough; otherwise both must be Possible.
    if (stateA == Tile::SwapState::Impossible || stateB == Tile::SwapState::Impossible) return false;
    const bool canSwapA = stateA == Tile::SwapState::Possible;
    const bool canSwapB = stateB == Tile::SwapState::Possible;
    return controller.Initializer().EnableEmptySwap() ? canSwapA || canSwapB : canSwapA && canSwapB;
}

void SwapMovableEntity(Tile& first, Tile& second) {
    // Both tiles are emptied before either is filled. Filling the second first would let its
    // detach pick up what had just arrived from the first. OnSwapped waits until both tiles are
    // complete, so an entity that looks at the other tile sees the final state.
    const EntityArray fromFirst = first.DetachCanSwapEntities();
    const EntityArray fromSecond = second.DetachCanSwapEntities();
    first.AddOrUpdateEntities(fromSecond);
    second.AddOrUpdateEntities(fromFirst);
    for (Entity* entity : fromSecond)
        entity->OnSwapped(first);
    for (Entity* entity : fromFirst)
        entity->OnSwapped(second);
}

engine::Task<> SwapAsync(PlayGameController& controller, Tile& a, Tile& b, SwapReason reason) {
    // The entities change places before the locks are taken and before the view shows it, so the
    // model is already swapped during the wait. The locks last until the coroutine ends.
    SwapMovableEntity(a, b);
    const TileLock lockA(a);
    const TileLock lockB(b);
    if (IPlayGameView* const view = controller.View()) {
        co_await view->OnSwap(a, b, reason);
    }
}

Direction GetMatchDirection(const Tile& tile, const Tile& swappedTile) {
    // Looks from the first tile towards the second, so exchanging the arguments reverses the
    // answer. Tiles that are diagonal, further apart or the same give NONE.
    for (const Direction direction : {Direction::UP, Direction::DOWN, Direction::LEFT, Direction::RIGHT}) {
        if (tile.Neighbor(direction) == &swappedTile) return direction;
    }
    return Direction::NONE;
}

Direction GetInputDirection(const IInteraction& interaction) {
    const std::span<Tile* const> tiles = interaction.InputTiles();
    return tiles.size() < 2 ? Direction::NONE : GetMatchDirection(*tiles[0], *tiles[1]);
}

std::string GetInputIndexString(const IInteraction& interaction) {
    std::string text;
    int position = 0;
    for (const Tile* tile : interaction.InputTiles())
        text += fmt::format("Tile({}):({})", ++position, tile->Index());
    return text;
}

}  // namespace board::InteractionHelper
