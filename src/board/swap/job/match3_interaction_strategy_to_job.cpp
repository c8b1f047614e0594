/*
 * Turns the board into bits, lets a MatchJob count the runs on them, and builds matches on the
 * real tiles from the hits. The base class drives the search and calls GenerateMatchInteractions
 * as its last stage; the static entry point can also be used by itself with a list of tile
 * indices. Tiles are read before the job starts and again after it ends, so the job itself works
 * on indices alone.
 */
#include "board/swap/job/match3_interaction_strategy_to_job.h"

#include "board/model/controller/play_game_controller.h"
#include "board/model/rules/interaction_helper.h"
#include "board/swap/job/match_job.h"
#include "board/swap/run_limit.h"

#include <algorithm>

namespace board {
namespace {

// A camera may look past the edges.
BoardArea PartOnBoard(const PlayGameController& controller, const std::optional<BoardArea>& area) {
    // Both ends are inclusive: on a board 9 wide, an area from column -2 to 5 becomes 0 to 5.
    const BoardArea whole{0, controller.Width() - 1, 0, controller.Height() - 1};
    if (!area) return whole;
    return {std::max(area->minX, 0), std::min(area->maxX, whole.maxX), std::max(area->minY, 0),
            std::min(area->maxY, whole.maxY)};
}

void ParseTile(MatchInteraction& match, Direction direction, int count) {
    // The neighbours exist as far as count goes, because the job counted only cells within the
    // clamped area.
    for (Tile* tile = match.SelectedTile(); count > 0; --count)
        match.Run(direction).push_back(tile = tile->Neighbor(direction));
}

Pooled<MatchInteraction> CreateMatchInteraction(PlayGameController& controller,
                                                const JobMatchInteraction& hit, MatchOrigin origin) {
    // The centre of the runs comes first, then the tile on which the piece stands now. If the
    // piece on 13 would match on 12, these are 12 and 13; without a swap both are the same tile
    // and only one is passed on.
    const std::array tiles{controller.GetTile(hit.CenterIndex()), controller.GetTile(hit.targetIndex)};
    Pooled<MatchInteraction> match =
        MatchInteraction::CreateDefault(controller, origin, std::span(tiles).first(hit.needToSwap ? 2 : 1));
    match->SetTemporary(hit.isTemporary);
    match->SetSelectedPiece(tiles[1]->Piece());
    for (const Direction direction : runDirections)
        ParseTile(*match, direction, hit.RunLength(direction));
    match->ApplyMatchCondition(controller);
    return match;
}

}  // namespace

void Match3InteractionStrategyToJob::CreateInteractionInfos(PlayGameController& controller,
                                                            const std::optional<BoardArea>& boardArea,
                                                            const Visitor& visit) const {
    Match3InteractionStrategy::CreateInteractionInfos(
        controller, boardArea ? boardArea : controller.CreateCurrentCameraBoardArea(), visit);
}

void Match3InteractionStrategyToJob::GenerateMatchInteractions(PlayGameController& controller,
                                                               const std::optional<BoardArea>& area,
                                                               const Visitor& visit) const {
    std::vector<int> indices;
    for (const Tile* tile : controller.Tiles()) {
        if (CanStartSwap(*tile, area)) indices.push_back(tile->Index());
    }
    // The whole list is ready before the first visit, so a visitor that stops early saves only the
    // visits.
    for (auto& match : GenerateMatchInteractionDataInJob(controller, area, indices, MatchOrigin::Input)) {
        if (!visit(std::move(match))) return;
    }
}

std::vector<Pooled<MatchInteraction>> Match3InteractionStrategyToJob::GenerateMatchInteractionDataInJob(
    PlayGameController& controller, const std::optional<BoardArea>& area, std::span<const int> tileIndices,
    MatchOrigin origin) {
    const BoardArea bounds = PartOnBoard(controller, area);
    // The job keeps a reference to the bits and a span over this list, so both must be complete
    // before it is made and outlive its run.
    std::vector<int> lockedIndices;
    const BitBoard bits = CreateBitBoard(controller, bounds, lockedIndices);
    const MatchJob job{origin == MatchOrigin::Input, bits, lockedIndices, tileIndices, bounds};

    std::vector<Pooled<MatchInteraction>> matches;
    for (const JobMatchInteraction& hit : job.Run()) {
        Pooled<MatchInteraction> match = CreateMatchInteraction(controller, hit, origin);
        if (!match->MatchCondition()) continue;
        const std::span<Tile* const> tiles = match->InputTiles();
        // A match without a swap has a single input tile, so needToSwap must be tested before
        // tiles[1] is read.
        if (!hit.needToSwap || InteractionHelper::CanSwap(controller, *tiles[0], *tiles[1]))
            matches.push_back(std::move(match));
    }
    return matches;
}

BitBoard Match3InteractionStrategyToJob::CreateBitBoard(const PlayGameController& controller,
                                                        const BoardArea& area,
                                                        std::vector<int>& lockedIndices) {
    // From row 0 on, so that a cell has the index of its tile.
    BitBoard bits(controller.Width(), std::max(area.maxY + 1, 0));
    // Each tile sets at most one bit, so a cell has one type at most. Locked tiles are listed only
    // if they have a run colour, as no other cell can be counted.
    for (const Tile* tile : controller.Tiles()) {
        const ColorIndex color = area.IsInside(*tile) ? GetRunColor(*tile) : ColorIndex::NONE;
        if (color == ColorIndex::NONE) continue;
        if (tile->IsLocked()) lockedIndices.push_back(tile->Index());
        if (!bits.HasField(color.Value())) bits.CreateField(color.Value());
        bits.SetBits(color.Value(), tile->Index());
    }
    return bits;
}

}  // namespace board
