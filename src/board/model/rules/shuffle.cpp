/*
 * Rearranges the board when a shuffle is asked for. ShuffleImplementation picks the game's rule or
 * the basic one; the basic rule searches for an arrangement on a clone, and the history of the
 * accepted one is replayed on the real board before the view shows it. The history is an ordered
 * chain of moves, and both making and replaying it depend on that order. An empty history stands
 * for failure and ends in GAME_OVER, which subscribers then hear of.
 */
#include "board/model/rules/shuffle.h"

#include "board/model/controller/play_game_controller.h"
#include "board/model/grid/tile_lock.h"
#include "board/model/rules/editor_logger.h"
#include "board/model/rules/interaction_helper.h"
#include "board/model/rules/interaction_strategy.h"

#include <algorithm>

namespace board {
namespace {

// A cover may be shuffled over a piece that may not: what came in its place would push that piece off the
// board.
bool TakesPart(const Tile* tile) {
    return tile->CanShuffle() && (!tile->Piece() || tile->Piece()->Answers(Rule::CanShuffle));
}

// The colours that the copies of these entities were given.
void CopyColors(const EntityArray& from, const EntityArray& to) {
    // Pairs entities by layer, and just the first match on a layer is considered. The copies are
    // separate objects, so the colour has to be carried over by value.
    for (Entity* source : from) {
        const IColor* const colored = source->As<IColor>();
        if (!colored) continue;
        for (Entity* entity : to) {
            if (entity->Layer() != source->Layer()) continue;
            if (IColor* const target = entity->As<IColor>()) target->SetColor(colored->Color());
            break;
        }
    }
}

}  // namespace

std::vector<ShuffleHistory> BaseShuffleRule::ShufflePosition(std::span<Tile* const> playingTiles,
                                                             KestruneRandom& random,
                                                             const std::function<ColorIndex()>& pickColor) {
    std::vector<Tile*> order;
    std::ranges::copy_if(playingTiles, std::back_inserter(order), TakesPart);
    if (order.empty()) return {};
    // Only the order of the tiles is random. The entities then move one step along it as a single
    // cycle, so with two or more tiles each tile gets what stood on another.
    board::Shuffle(order, random);

    std::vector<ShuffleHistory> moves;
    moves.reserve(order.size());
    // Lifting the first tile's entities opens the gap that starts the cycle. For the order A, B,
    // C: A is emptied, B moves to A, C moves to B, and what was lifted from A lands on C. Each
    // tile is thus empty of shuffled entities before new ones arrive. A single tile gets its own
    // back.
    const EntityArray fromFirst = order.front()->DetachShuffleEntities();
    for (size_t place = 0; place < order.size(); ++place) {
        const bool isLast = place + 1 == order.size();
        Tile* const from = isLast ? order.front() : order[place + 1];
        const EntityArray entities = isLast ? fromFirst : from->DetachShuffleEntities();
        if (pickColor) {
            for (Entity* entity : entities) {
                // A cover that moves with its piece has no colour.
                if (IColor* const colored = entity->As<IColor>()) colored->SetColor(pickColor());
            }
        }
        order[place]->AddOrUpdateEntities(entities);
        moves.push_back({from, order[place], entities, static_cast<bool>(pickColor)});
    }
    return moves;
}

// Replays the moves found on a clone, matching tiles by index. The history must keep its order:
// the first destination is emptied up front, and each later destination is the source of the move
// before it. In another order entities would land on a tile that has not been cleared.
std::vector<ShuffleHistory> BaseShuffleRule::CopyEntitiesFromCloned(
    std::span<const ShuffleHistory> clonedHistory, PlayGameController& controller) {
    if (clonedHistory.empty()) return {};
    std::vector<ShuffleHistory> moves;
    moves.reserve(clonedHistory.size());
    const EntityArray fromFirst =
        controller.GetTile(clonedHistory.front().to->Index())->DetachShuffleEntities();
    for (const ShuffleHistory& cloned : clonedHistory) {
        Tile* const from = controller.GetTile(cloned.from->Index());
        Tile* const to = controller.GetTile(cloned.to->Index());
        // The last move closes the cycle; its source was emptied before the loop, so its entities
        // come from fromFirst.
        const EntityArray entities =
            &cloned == &clonedHistory.back() ? fromFirst : from->DetachShuffleEntities();
        // The colours are copied and not drawn again, because the accepted arrangement was tested
        // with exactly these.
        if (cloned.colorChanged) CopyColors(cloned.shuffleEntities, entities);
        to->AddOrUpdateEntities(entities);
        moves.push_back({from, to, entities, cloned.colorChanged});
    }
    return moves;
}

engine::Task<StepResult> ShuffleRuleBasic::Shuffle(PlayGameController& controller,
                                                   ShuffleReason shuffleReason, bool isUnstable) const {
    // Checked first so that a board with nothing to shuffle is logged apart from one for which no
    // arrangement was found.
    if (std::ranges::none_of(controller.PlayingTiles(), TakesPart)) {
        EditorLogger::LogError("Cannot Shuffle: CanShuffle Count is ZERO.");
        co_return StepResult::GAME_OVER;
    }
    const std::vector<ShuffleHistory> moves = Rearrange(controller, isUnstable);
    if (moves.empty()) {
        EditorLogger::LogError("Cannot Found Proper Shuffle Combination");
        co_return StepResult::GAME_OVER;
    }
    if (IPlayGameView* const view = controller.View()) {
        // The model is already rearranged here, and the view catches up. The locks on the
        // destination tiles last until the animation has finished; without a view there is nothing
        // to wait for.
        std::vector<TileLock> locks;
        for (const ShuffleHistory& move : moves)
            locks.emplace_back(*move.to);
        co_await view->OnShuffle(moves, shuffleReason);
    }
    co_return StepResult::FINISHED;
}

std::vector<ShuffleHistory> ShuffleRuleBasic::TryArrangement(PlayGameController& copy, ShuffleColors colors) {
    // Without a colour picker the pieces keep their colours and the history records colorChanged
    // as false.
    if (colors == ShuffleColors::Keep) return ShufflePosition(copy.PlayingTiles(), copy.Random());
    return ShufflePosition(copy.PlayingTiles(), copy.Random(), [&] { return copy.CalculateRandomColor(); });
}

// Tries on a copy, so that a board without a solution stays as it is, and its random source too.
std::vector<ShuffleHistory> ShuffleRuleBasic::FindArrangement(PlayGameController& controller, bool isUnstable,
                                                              const Arrange& arrange) {
    const IInteractionStrategy& strategy = controller.Initializer().InteractionStrategy();
    // The clone lives until the function ends, as the replay still reads tiles and entities of the
    // clone through the moves.
    const std::unique_ptr<PlayGameController> copy = controller.Clone();
    for (int attempt = 0; attempt < attempts; ++attempt) {
        // The first attempt uses the fresh clone. Later ones reset its tiles from the untouched
        // board, so a rejected arrangement is not the start of the next.
        if (attempt > 0) copy->CloneTilesFrom(controller);
        const std::vector<ShuffleHistory> moves = arrange(*copy, ColorsOfAttempt(attempt));
        // No moves means that there was nothing to arrange, so further attempts are not made.
        if (moves.empty()) break;
        const std::optional<BoardArea> area = copy->CreateCurrentCameraBoardArea();
        // Stability must equal what the caller asked for, so isUnstable set to true rejects a
        // stable board. The arrangement must also offer an interaction within the camera's area.
        if (strategy.IsUnstable(*copy, area) == isUnstable &&
            InteractionHelper::IsInteractable(*copy, area)) {
            return CopyEntitiesFromCloned(moves, controller);
        }
    }
    return {};
}

engine::Task<StepResult> ZeroShuffleRule::Shuffle(PlayGameController&, ShuffleReason, bool) const {
    // Reports success without touching the board, so no failure event follows.
    co_return StepResult::FINISHED;
}

engine::Task<StepResult> ShuffleImplementation::Shuffle(PlayGameController& controller,
                                                        ShuffleReason shuffleReason, bool isUnstable) {
    // Kept in the coroutine for its whole run, since rule may refer to it across the co_await.
    const ShuffleRuleBasic basicRule;
    const IShuffleRule* const gameRule = controller.Initializer().ShuffleRule();
    const IShuffleRule& rule = gameRule ? *gameRule : static_cast<const IShuffleRule&>(basicRule);
    const StepResult result = co_await rule.Shuffle(controller, shuffleReason, isUnstable);
    // Sent for whichever rule was used, before the caller gets the result. Other results pass
    // through silently.
    if (result == StepResult::GAME_OVER) SendOnShuffleFailedEvent(controller);
    co_return result;
}

void ShuffleImplementation::SendOnShuffleFailedEvent(PlayGameController& controller) {
    for (IShuffleEvent& subscriber : controller.SubjectManager().GetSubject<IShuffleEvent>())
        subscriber.OnShuffleFailed();
}

}  // namespace board
