/*
 * Holds the parts that match rules share: the colour for what a rule makes, the search for a shape
 * that a shuffle can fill, and the rule for colourless special pieces. The search tries a rule's
 * masks in order around a target and gives up a mask at its first unsuitable tile.
 */
#include "board/model/rules/match_condition.h"

#include "board/model/controller/play_game_controller.h"
#include "board/model/rules/match_interaction.h"
#include "board/model/rules/shuffle.h"

#include <algorithm>

namespace board {
namespace {

bool TookPart(const Tile& tile, std::span<const ShuffleHistory> shuffleHistories) {
    return std::ranges::any_of(
        shuffleHistories, [&](const ShuffleHistory& move) { return move.from == &tile || move.to == &tile; });
}

// Being either end of a recorded move is enough to have taken part.
bool CanInject(const Tile* tile, std::span<const ShuffleHistory> shuffleHistories) {
    return tile && tile->GetSwapState() == Tile::SwapState::Possible && tile->Piece() &&
           tile->Piece()->MatchState() == MatchState::READY && tile->CanMatch() &&
           TookPart(*tile, shuffleHistories);
}

}  // namespace

ColorIndex MatchCondition::GetColor(const MatchInteraction& interaction, bool hasColor) {
    const Entity* const piece = interaction.SelectedPiece();
    return hasColor && piece ? piece->GetColor() : ColorIndex::NO_COLOR;
}

// With width 9, target 12 is (3, 1); the offset (1, 0) leads to (4, 1), which is index 13. Without
// an area nothing is found.
std::vector<int> MatchCondition::CanInjectPattern(const PlayGameController& controller,
                                                  const std::optional<BoardArea>& boardArea, int targetIndex,
                                                  std::span<const ShuffleHistory> shuffleHistories) const {
    if (!boardArea) return {};
    const Coordinate target = ToCoord(targetIndex, controller.Width());
    for (const Mask& mask : pattern) {
        std::vector<int> indices;
        for (const Coordinate offset : mask) {
            const auto [x, y] = target + offset;
            if (!boardArea->IsInside(x, y) || !CanInject(controller.GetTile(x, y), shuffleHistories)) break;
            indices.push_back(ToIndex(x, y, controller.Width()));
        }
        // A mask that broke off has fewer indices than offsets. An empty mask would pass that test
        // as 0 == 0, so it is ruled out separately.
        if (!mask.empty() && indices.size() == mask.size()) return indices;
    }
    return {};
}

bool NoColorMatchCondition::CanMatch(const MatchInteraction& interaction) const {
    const Entity* const piece = interaction.SelectedPiece();
    return interaction.ByInput() && piece && piece->Has(Trait::Color) &&
           piece->GetColor() == ColorIndex::NO_COLOR;
}

}  // namespace board
