#pragma once

#include "board/model/controller/event_reasons.h"
#include "board/model/rules/match_interaction.h"
#include "board/model/rules/merge_condition.h"

#include <optional>

namespace board {

struct BoardArea;

namespace InteractionHelper {

bool IsClose(const Tile& a, const Tile& b);
bool CanSwap(const PlayGameController& controller, const Tile& a, const Tile& b);
void SwapMovableEntity(Tile& first, Tile& second);
engine::Task<> SwapAsync(PlayGameController& controller, Tile& a, Tile& b, SwapReason reason);

// The match of a tile, with its rule when one accepts it.
Pooled<MatchInteraction> CreateMatchData(PlayGameController& controller, Tile& tile, MatchOrigin origin);
bool HasMatch(PlayGameController& controller, Tile& tile);
// The board offers at least one interaction, in the area when one is given.
bool IsInteractable(PlayGameController& controller, const std::optional<BoardArea>& boardArea);

// Shows a merge that a tap found, and uses its move.
engine::Task<> Merge(PlayGameController& controller, Tile& pivot, Tile& a, Tile& b,
                     MergeCondition& mergeCondition);
void CheckMergeSpecialPieceMission(PlayGameController& controller, Tile& a, Tile& b,
                                   const MergeCondition& mergeCondition);

Direction GetMatchDirection(const Tile& tile, const Tile& swappedTile);
Direction GetInputDirection(const IInteraction& interaction);

}  // namespace InteractionHelper

}  // namespace board
