/*
 * Carries out the player's taps and swaps, and lists through a visitor what the board could offer.
 * An input of two tiles goes through a merge check, the swap, the search for matches and then
 * AfterSwap, which spends the move or takes the swap back. The listing works on the board as it
 * stands and ends as soon as the visitor returns false. GetRunColor decides for the runs of a tile
 * which pieces join in.
 */
#include "board/swap/match3_interaction_strategy.h"

#include "board/model/controller/play_game_controller.h"
#include "board/model/rules/interaction_helper.h"
#include "board/model/rules/single_interactions.h"
#include "board/swap/run_limit.h"

#include <algorithm>

namespace board {
namespace {

bool IsInArea(const Tile& tile, const std::optional<BoardArea>& area) {
    return !area || area->IsInside(tile);
}

// Shared by the input and the listing, so that a tap is offered exactly where Interact would
// accept it.
bool CanFireByTap(const Tile& tile) {
    return !tile.IsLocked() && tile.CanSingleTouchActivation();
}

// A picture that fails must not leave the player a swap for free.
engine::Task<> SwapOrUndo(PlayGameController& controller, Tile& a, Tile& b) {
    try {
        co_await InteractionHelper::SwapAsync(controller, a, b, SwapReason::USER_INPUT);
    } catch (...) {
        // A handler cannot contain co_await, so the pieces are put back by a plain call. The
        // rethrow then keeps SwapOrMerge from reaching AfterSwap, and no move is spent there.
        InteractionHelper::SwapMovableEntity(a, b);
        throw;
    }
}

// The same match on the board's own tiles, where the swap has not happened.
Pooled<MatchInteraction> MapToBoard(const MatchInteraction& tried, PlayGameController& controller) {
    // Tiles are paired by index, which has to mean the same place on the copy and on the board.
    const auto own = [&](const Tile* tile) { return controller.GetTile(tile->Index()); };
    const std::array inputs{own(tried.InputTiles()[0]), own(tried.InputTiles()[1])};
    Pooled<MatchInteraction> match = MatchInteraction::CreateDefault(controller, MatchOrigin::Input, inputs);
    // On the board the pieces have not moved, so the piece that would match on the first tile
    // still stands on the second.
    match->SetSelectedPiece(inputs[1]->Piece());
    for (const Direction direction : runDirections)
        std::ranges::transform(tried.Run(direction), std::back_inserter(match->Run(direction)), own);
    // Taken over from the trial, which saw the pieces in their swapped places.
    match->SetMatchCondition(tried.MatchCondition());
    return match;
}

}  // namespace

// -- input

engine::Task<std::optional<Interactions>> Match3InteractionStrategy::Interact(
    PlayGameController& controller, std::span<Tile* const> tiles) const {
    if (tiles.size() == 2) co_return co_await SwapOrMerge(controller, *tiles[0], *tiles[1]);
    // An empty optional means that the input was refused and cost nothing. An empty list is
    // something else: a swap that was made and taken back.
    if (tiles.size() != 1 || !CanFireByTap(*tiles[0])) co_return std::nullopt;
    Interactions interactions;
    interactions.push_back(SingleTouchInteraction::Get(controller, *tiles[0]));
    controller.DecreaseAllowedMove();
    co_return std::move(interactions);
}

engine::Task<std::optional<Interactions>> Match3InteractionStrategy::SwapOrMerge(
    PlayGameController& controller, Tile& a, Tile& b) const {
    if (!InteractionHelper::CanSwap(controller, a, b)) co_return std::nullopt;
    Interactions interactions;
    // Looked for while both pieces are still in their old places. The reference is taken first
    // because the handle moves into the list, while Merge still needs the condition.
    if (Pooled<MergeCondition> found = MergeCondition::Generate(controller, &a, &b)) {
        MergeCondition& merge = *found;
        interactions.push_back(std::move(found));
        if (OnlyMerge(controller, a, b)) {
            co_await InteractionHelper::Merge(controller, a, b, merge);
            co_return std::move(interactions);
        }
    }
    co_await SwapOrUndo(controller, a, b);
    // This has to follow the swap, since the runs are those of the new places. A merge that is
    // already in the list keeps it from being empty, so by the default IsRollBack the swap stays
    // even if no match is found.
    for (Pooled<MatchInteraction>& match : MatchInteraction::Generate(controller, a, b))
        interactions.push_back(std::move(match));
    co_await AfterSwap(controller, a, b, IsRollBack(interactions));
    co_return std::move(interactions);
}

bool Match3InteractionStrategy::OnlyMerge(const PlayGameController& controller, const Tile& a,
                                          const Tile& b) const {
    // With merging by swap enabled, one normal piece among the two is enough for the swap to go
    // ahead as well.
    return !controller.Initializer().EnableMergeWithSwap() ||
           (!a.HasEntity(EntityIndex::NORMAL_PIECE) && !b.HasEntity(EntityIndex::NORMAL_PIECE));
}

engine::Task<> Match3InteractionStrategy::AfterSwap(PlayGameController& controller, Tile& a, Tile& b,
                                                    bool isRollBack) const {
    // This is a plain function that hands on a task, not a coroutine, so the move is spent during
    // the call itself and the caller then awaits an empty task.
    if (isRollBack) return InteractionHelper::SwapAsync(controller, b, a, SwapReason::ROLLBACK);
    controller.DecreaseAllowedMove();
    return {};
}

// -- the match of a tile

ColorIndex Match3InteractionStrategy::GetRunColor(const Tile& tile) {
    const Entity* const piece = tile.Piece();
    // The piece is tested first, as the tile may have none. One entity that can match is enough,
    // but a single one that prevents it outweighs all the others.
    const bool joins = piece && piece->MatchState() == MatchState::READY && tile.Visible() &&
                       tile.Entities().Any(Rule::CanMatch) && !tile.Entities().Any(Rule::PreventMatch);
    return joins ? piece->GetColor() : ColorIndex::NONE;
}

void Match3InteractionStrategy::FindRun(const PlayGameController& controller, MatchInteraction& match,
                                        Direction direction) {
    const ColorIndex color = match.SelectedPiece()->GetColor();
    std::vector<Tile*>& run = match.Run(direction);
    // The walk starts beside the selected tile, so a run never counts the centre. A tile that
    // cannot join gives NONE, which ends the run because CreateMatchData starts none for that
    // colour.
    for (Tile* tile = match.SelectedTile()->Neighbor(direction);
         tile && std::ssize(run) < RunLimit(direction); tile = tile->Neighbor(direction)) {
        if (GetRunColor(*tile) != color || !controller.IsInsideCurrentCamera(*tile)) return;
        // It may be falling past, or about to make the match a larger one.
        if (tile->IsLocked() && !match.ByInput()) return match.SetTemporary(true);
        run.push_back(tile);
    }
}

Pooled<MatchInteraction> Match3InteractionStrategy::CreateMatchData(PlayGameController& controller,
                                                                    Tile& tile, MatchOrigin origin) const {
    Pooled<MatchInteraction> match = MatchInteraction::CreateDefault(controller, origin, tile.AsSpan());
    // The caller gets a match object even here, but without a condition applied to it.
    if (!tile.CanMatch()) return match;
    const ColorIndex color = tile.Piece() ? tile.Piece()->GetColor() : ColorIndex::NONE;
    // A tile without a piece or with a colourless one has no runs to look for, yet the condition
    // is still applied below, as a piece may match without them.
    if (color != ColorIndex::NONE && color != ColorIndex::NO_COLOR) {
        for (const Direction direction : runDirections)
            FindRun(controller, *match, direction);
    }
    match->ApplyMatchCondition(controller);
    return match;
}

bool Match3InteractionStrategy::IsUnstable(PlayGameController& controller,
                                           const std::optional<BoardArea>& boardArea) const {
    return std::ranges::any_of(controller.Tiles(), [&](Tile* tile) {
        return IsInArea(*tile, boardArea) && InteractionHelper::HasMatch(controller, *tile);
    });
}

// -- what the board offers

void Match3InteractionStrategy::CreateInteractionInfos(PlayGameController& controller,
                                                       const std::optional<BoardArea>& boardArea,
                                                       const Visitor& visit) const {
    // The order of the stages is the order in which the visitor sees them, and a false from one
    // skips the rest.
    if (GenerateSingleTouchInteractions(controller, boardArea, visit) &&
        GenerateMergeInteractions(controller, boardArea, visit)) {
        GenerateMatchInteractions(controller, boardArea, visit);
    }
}

bool Match3InteractionStrategy::CanStartSwap(const Tile& tile, const std::optional<BoardArea>& area) {
    return IsInArea(tile, area) && tile.GetSwapState() == Tile::SwapState::Possible;
}

bool Match3InteractionStrategy::ForEachPair(PlayGameController& controller,
                                            const std::optional<BoardArea>& area,
                                            const std::function<bool(Tile&, Tile&)>& visit) {
    for (Tile* target : controller.Tiles()) {
        if (!CanStartSwap(*target, area)) continue;
        // Looking only right and up gives each pair once: a board of 3 by 3 has 6 pairs across and
        // 6 upwards. The swap state is asked of the first tile only; CanSwap judges the two
        // together.
        for (Tile* adjacent : {target->Right(), target->Up()}) {
            const bool isPair = adjacent && IsInArea(*adjacent, area) &&
                                InteractionHelper::CanSwap(controller, *target, *adjacent);
            if (isPair && !visit(*target, *adjacent)) return false;
        }
    }
    return true;
}

bool Match3InteractionStrategy::GenerateSingleTouchInteractions(PlayGameController& controller,
                                                                const std::optional<BoardArea>& area,
                                                                const Visitor& visit) {
    return std::ranges::all_of(controller.Tiles(), [&](Tile* tile) {
        // A tile that is outside or cannot fire counts as true, so only the visitor can end the
        // walk.
        return !IsInArea(*tile, area) || !CanFireByTap(*tile) ||
               visit(SingleTouchInteraction::Get(controller, *tile));
    });
}

bool Match3InteractionStrategy::GenerateMergeInteractions(PlayGameController& controller,
                                                          const std::optional<BoardArea>& area,
                                                          const Visitor& visit) {
    return ForEachPair(controller, area, [&](Tile& target, Tile& adjacent) {
        // Asked first, so that the generator is copied only for pairs that do merge.
        if (!MergeCondition::Find(controller, &target, &adjacent)) return true;
        // Preparing a merge may draw numbers, and a hint must not change what the player gets next.
        KestruneRandom untouched = std::exchange(controller.Random(), KestruneRandom(controller.Random()));
        Pooled<MergeCondition> merge = MergeCondition::Generate(controller, &target, &adjacent);
        // Generate has drawn from a copy until here. The old generator returns before the visit,
        // so the visitor already finds it as it was.
        controller.Random() = std::move(untouched);
        return visit(std::move(merge));
    });
}

// Entities hear of a swap and tiles note it, so the trials are made on a copy.
void Match3InteractionStrategy::GenerateMatchInteractions(PlayGameController& controller,
                                                          const std::optional<BoardArea>& area,
                                                          const Visitor& visit) const {
    // One copy serves all pairs, so each trial has to leave it as it found it. It is gone when
    // this method returns, which is why the visitor gets matches mapped to the board's own tiles.
    const std::unique_ptr<PlayGameController> copy = controller.Clone();
    ForEachPair(controller, area, [&](Tile& target, Tile& adjacent) {
        const auto matches = MatchInteraction::GenerateBySwap(*copy, *copy->GetTile(target.Index()),
                                                              *copy->GetTile(adjacent.Index()));
        return std::ranges::all_of(matches,
                                   [&](const auto& tried) { return visit(MapToBoard(*tried, controller)); });
    });
}

}  // namespace board
