/*
 * Shuffles clones of the board until one can be used, then copies its entities back. Each attempt
 * arranges a fresh clone; if chance gives the wanted state and a move, it is taken as it is, else
 * InjectCondition recolours moved pieces to plant a move. ShuffledCopy works on the caller's clone
 * and changes its list of moves in place, so both must outlive it, and the recoloured moves are
 * the ones copied back.
 */
#include "board/swap/shuffle_rule_match3_inject_condition.h"

#include "board/level/model/normal_piece_global_setting.h"
#include "board/model/controller/color_calculator.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/rules/interaction_helper.h"
#include "board/model/rules/interaction_strategy.h"
#include "board/model/rules/match_condition.h"

#include <algorithm>
#include <ranges>

namespace board {
namespace {

// One shuffled copy of the board, with the moves that made it.
class ShuffledCopy {
public:
    ShuffledCopy(PlayGameController& copy, std::vector<ShuffleHistory>& moves)
        : copy(copy),
          moves(moves),
          area(copy.CreateCurrentCameraBoardArea().value_or(
              BoardArea{0, copy.Width() - 1, 0, copy.Height() - 1})),
          colors(copy.GetGlobalSetting<NormalPieceGlobalSetting>(GlobalSettingIndex::NORMAL_PIECE)) {}

    bool HasMatch() const { return copy.Initializer().InteractionStrategy().IsUnstable(copy, area); }
    bool HasMove() const { return InteractionHelper::IsInteractable(copy, area); }

    // A failure leaves its colours behind.
    bool InjectCondition() {
        // Without the setting BreakMatch has no colours to choose from.
        if (!colors) return false;
        // The last condition is tried first: in SwapGame's list that is the line of three, the
        // only one there built with patterns to plant.
        for (const MatchCondition* condition : copy.MatchConditions() | std::views::reverse) {
            for (const ShuffleHistory& move : moves) {
                const std::vector<int> cells =
                    condition->CanInjectPattern(copy, area, move.to->Index(), moves);
                // A mask knows nothing of walls, nor of what stands on the target.
                if (!cells.empty() && ValidateEntitiesColor(cells) && HasMove()) return true;
            }
        }
        return false;
    }

private:
    // Gives the cells one colour, and others to the pieces that match then.
    bool ValidateEntitiesColor(std::span<const int> cells) {
        const ColorIndex color = copy.CalculateRandomColor();
        // Each cell must be the target of a move: Recolor needs one to write to.
        for (const int cell : cells)
            Recolor(*copy.GetTile(cell), color);
        for (Tile* tile : copy.Tiles()) {
            if (std::ranges::count(cells, tile->Index()) > 0 || !area.IsInside(*tile)) continue;
            // Pieces that did not move keep their colour; a match left among them is caught by the
            // last check.
            if (MoveTo(*tile) && InteractionHelper::HasMatch(copy, *tile) && !BreakMatch(*tile)) return false;
        }
        return !HasMatch();
    }

    // Tries colours in the calculator's order and stops at the first without a match, which stays
    // set.
    bool BreakMatch(Tile& tile) {
        std::vector<ColorIndex> order;
        ColorCalculator::CalculateProbabilityCounter(copy, *colors, {}).GetAllProbabilities(order);
        return std::ranges::any_of(order, [&](ColorIndex color) {
            Recolor(tile, color);
            return !InteractionHelper::HasMatch(copy, tile);
        });
    }

    // Only what has moved there: nothing else reaches the board.
    void Recolor(const Tile& tile, ColorIndex color) {
        ShuffleHistory& move = *MoveTo(tile);
        move.colorChanged = true;
        for (Entity* entity : move.shuffleEntities) {
            if (IColor* const colored = entity->As<IColor>()) colored->SetColor(color);
        }
    }

    ShuffleHistory* MoveTo(const Tile& tile) {
        const auto found = std::ranges::find(moves, &tile, &ShuffleHistory::to);
        return found == moves.end() ? nullptr : &*found;
    }

    PlayGameController& copy;
    std::vector<ShuffleHistory>& moves;
    const BoardArea area;
    const NormalPieceGlobalSetting* const colors;
};

}  // namespace

std::vector<ShuffleHistory> ShuffleRuleMatch3InjectCondition::Rearrange(PlayGameController& controller,
                                                                        bool isUnstable) const {
    KestruneRandom random = controller.Random();
    for (int attempt = 0; attempt < attempts; ++attempt) {
        // A new one each time: a board frees nothing before it goes.
        const std::unique_ptr<PlayGameController> copy = controller.Clone();
        copy->Random() = random;
        std::vector<ShuffleHistory> moves = TryArrangement(*copy, ColorsOfAttempt(attempt));
        ShuffledCopy shuffled(*copy, moves);
        // Chance may give a board with matches if `isUnstable` asks for one; a planted board has
        // none either way.
        if ((shuffled.HasMatch() == isUnstable && shuffled.HasMove()) || shuffled.InjectCondition())
            return CopyEntitiesFromCloned(moves, controller);
        // The next clone goes on from here; from the same state it could draw the same arrangement
        // again.
        random = copy->Random();
    }
    return {};
}

}  // namespace board
