#pragma once

#include "board/model/controller/event_reasons.h"
#include "board/model/rules/match_interaction.h"
#include "board/model/rules/merge_condition.h"

#include <functional>
#include <optional>

namespace board {

struct BoardArea;

namespace InteractionHelper {

// The match of a tile, with its rule when one accepts it.
Pooled<MatchInteraction> CreateMatchData(PlayGameController& controller, Tile& tile, MatchOrigin origin);
bool HasMatch(PlayGameController& controller, Tile& tile);
// The board offers at least one interaction, in the area when one is given.
bool IsInteractable(PlayGameController& controller, const std::optional<BoardArea>& boardArea);

// Shows a merge that a tap on pivot found, removes the pieces that a and b absorb, and uses its move.
// `whenShown` runs while all of them still stand.
engine::Task<> Merge(PlayGameController& controller, Tile& pivot, Tile& a, Tile& b,
                     MergeCondition& mergeCondition, std::function<void()> whenShown = {});
// Shows a merge of two tiles that were swapped, and uses its move.
engine::Task<> Merge(PlayGameController& controller, Tile& a, Tile& b, MergeCondition& mergeCondition);
void CheckMergeSpecialPieceMission(PlayGameController& controller, Tile& a, Tile& b,
                                   const MergeCondition& mergeCondition);

bool IsClose(const Tile& a, const Tile& b);
bool CanSwap(const PlayGameController& controller, const Tile& a, const Tile& b);
void SwapMovableEntity(Tile& first, Tile& second);
// Ends when the swap has been shown. Both tiles stay locked until then.
engine::Task<> SwapAsync(PlayGameController& controller, Tile& a, Tile& b, SwapReason reason);

// Towards the neighbour; NONE when they do not touch along an edge.
Direction GetMatchDirection(const Tile& tile, const Tile& swappedTile);
// The direction of a swap; NONE for a tap.
Direction GetInputDirection(const IInteraction& interaction);
// For logs: "Tile(1):(index)" for each input tile.
std::string GetInputIndexString(const IInteraction& interaction);

}  // namespace InteractionHelper

}  // namespace board
