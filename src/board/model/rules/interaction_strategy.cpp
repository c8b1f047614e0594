/*
 * Turns a tap into a list of interactions and lists the moves that the board offers. A tap passes
 * CanTap, then MergeOrMatch asks the subclass's GetMergeCondition for a merge, and only without
 * one tries the colour group and then the single touch. The scan in CreateInteractionInfos builds
 * its candidates with the same helpers but hands them to a visitor instead of playing them. The
 * two subclasses differ in which tiles they pair: one compares all pairs of a connected cluster,
 * the other only the tapped tile with its neighbours. MakeMatch relies on the colour group cached
 * on the tile, so that group must be found first.
 */
#include "board/model/rules/interaction_strategy.h"

#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/play_tile_extension.h"
#include "board/model/rules/interaction_helper.h"
#include "board/model/rules/single_interactions.h"

#include <algorithm>

namespace board {
namespace {

// Accepts exactly one tile, which must be free of both kinds of lock and hold no entity in motion.
// The size is tested first, so an empty span is refused before tiles[0] is read.
bool CanTap(std::span<Tile* const> tiles) {
    if (tiles.size() != 1 || tiles[0]->IsLocked() || tiles[0]->IsLockedDrop()) return false;
    return std::ranges::none_of(tiles[0]->Entities(),
                                [](const Entity* entity) { return entity->IsMoving(); });
}

// A coroutine of its own, so that Interact can stay a plain function that returns one task or the
// other.
engine::Task<std::optional<Interactions>> RefuseTap() {
    co_return std::nullopt;
}

// The merge of a pair that ranks above those found before it; among equals the first stays.
class BestPair {
public:
    // Keeps the candidate only if its priority is strictly higher. With priorities 3, 5 and 5 in
    // that order the second pair wins and the third is dropped. A pair without a rule, or with a
    // null tile, leaves the best as it is.
    void Try(const PlayGameController& controller, Tile* first, Tile* second) {
        const MergeCondition* const candidate = MergeCondition::Find(controller, first, second);
        if (!candidate || (rule && candidate->GetHintPriority() <= rule->GetHintPriority())) return;
        rule = candidate;
        a = first;
        b = second;
    }
    bool IsFound() const { return rule != nullptr; }

    Tile* a = nullptr;
    Tile* b = nullptr;

private:
    const MergeCondition* rule = nullptr;
};

// Some rule of the game merges pieces of this kind.
bool HasMergeableKind(const PlayGameController& controller, const Tile& tile) {
    if (!tile.Piece()) return false;
    const EntityIndex kind = tile.Piece()->Index();
    return std::ranges::any_of(
        controller.Initializer().MergeConditions(), [kind](const MergeCondition* merge) {
            return kind == merge->Rule().entityIndex1 || kind == merge->Rule().entityIndex2;
        });
}

// By the colour groups as they are known.
Pooled<MatchInteraction> MakeMatch(PlayGameController& controller, Tile& tile, MatchOrigin origin) {
    // SetTiles copies the pointers out of this array, so it may end with the function.
    const std::array<Tile*, 1> tiles{&tile};
    Pooled<MatchInteraction> match = MatchInteraction::CreateDefault(controller, origin, tiles);
    match->ApplyMatchCondition(controller);
    return match;
}

}  // namespace

engine::Task<std::optional<Interactions>> SameMatchInteractionStrategy::Interact(
    PlayGameController& controller, std::span<Tile* const> tiles) const {
    // Only the tile goes on into the task, not the span, so the caller's list is no longer needed
    // once this returns.
    return CanTap(tiles) ? MergeOrMatch(controller, *tiles[0]) : RefuseTap();
}

engine::Task<std::optional<Interactions>> SameMatchInteractionStrategy::MergeOrMatch(
    PlayGameController& controller, Tile& tile) const {
    Interactions interactions;

    // A merge goes before the colour group, and returns early because Merge uses the move itself;
    // reaching the decrease below as well would charge the tap twice.
    FoundMerge merge = GetMergeCondition(controller, tile);
    if (merge.condition) {
        co_await Merge(controller, tile, merge);
        // The condition moves into the list only after Merge has finished, since Merge works on it
        // by reference.
        interactions.push_back(std::move(merge.condition));
        co_return std::move(interactions);
    }

    // The Input origin matters here: NoColorMatchCondition accepts a match only when it comes from
    // the player.
    Pooled<MatchInteraction> match = CreateMatchData(controller, tile, MatchOrigin::Input);
    if (match->MatchCondition()) {
        interactions.push_back(std::move(match));
    } else if (tile.CanSingleTouchActivation()) {
        interactions.push_back(SingleTouchInteraction::Get(controller, tile));
    } else if (IPlayGameView* const view = controller.View()) {
        view->OnMatchFailed(tile);
    }
    // A tap that made nothing costs no move. The caller then gets an empty list, which differs
    // from the nullopt of a refused tap.
    if (!interactions.empty()) controller.DecreaseAllowedMove();
    co_return std::move(interactions);
}

Pooled<MatchInteraction> SameMatchInteractionStrategy::CreateMatchData(PlayGameController& controller,
                                                                       Tile& tile, MatchOrigin origin) const {
    // Refreshes the group cached on the tile, which SetMatchCondition reads for its count.
    // MakeMatch alone would work with whatever was cached before.
    tile.FindColorConnectedTiles(true);
    return MakeMatch(controller, tile, origin);
}

void SameMatchInteractionStrategy::CreateInteractionInfos(PlayGameController& controller,
                                                          const std::optional<BoardArea>& boardArea,
                                                          const Visitor& visit) const {
    // Most callers only ask whether there is a move and stop at the first. For the others all groups are
    // found at once.
    bool areGroupsCurrent = false;
    // Returns false when the visitor has had enough, which ends the scan. The first time it wants
    // more, the groups of the whole board are found and the flag is set, so later tiles skip their
    // own search. The assignment in the last line also yields the true that means "go on".
    const auto offer = [&](InteractionPtr interaction) {
        if (!visit(std::move(interaction))) return false;
        if (!areGroupsCurrent) controller.FindColorGroups();
        return areGroupsCurrent = true;
    };
    // Nearly all pieces are cubes, and the merges need be asked about them only once.
    std::optional<EntityIndex> plainKind;
    // Remembers the last kind that no rule merges. In a row of cubes only the first goes through
    // the rules; another unmergeable kind replaces it, and the next cube is asked about again,
    // which costs time but does not change the answer.
    const auto mayMerge = [&](const Tile& tile) {
        if (!tile.Piece() || tile.Piece()->Index() == plainKind) return false;
        if (HasMergeableKind(controller, tile)) return true;
        plainKind = tile.Piece()->Index();
        return false;
    };
    for (Tile* tile : controller.Tiles()) {
        if ((boardArea && !boardArea->IsInside(*tile)) || !tile->CanMatch()) continue;
        if (tile->CanSingleTouchActivation() && !offer(SingleTouchInteraction::Get(controller, *tile)))
            return;

        // Until the board's groups are known, just this tile's group is searched for, so a caller
        // that stops at the first move pays for few searches.
        if (!areGroupsCurrent) tile->FindColorConnectedTiles(true);
        const TileSet* const group = tile->CachedColorConnectedTiles();
        if (!group) continue;
        // A group of one is no match to offer, but the tile still goes on to the merge check.
        if (group->size() > 1 && !offer(MakeMatch(controller, *tile, MatchOrigin::Scan))) return;
        if (!mayMerge(*tile)) continue;

        // A merge may draw random numbers when it is prepared. Looking for a hint must not change what the
        // player gets next.
        KestruneRandom untouched = std::exchange(controller.Random(), KestruneRandom(controller.Random()));
        FoundMerge merge = GetMergeCondition(controller, *tile);
        // Restored before the visitor runs and whether or not a merge was found, so draws made
        // while preparing it fall on the copy only.
        controller.Random() = std::move(untouched);
        if (merge.condition && !offer(std::move(merge.condition))) return;
    }
}

engine::Task<> SameMatchInteractionStrategy::Merge(PlayGameController& controller, Tile& tile,
                                                   FoundMerge& merge) const {
    // The hits run as soon as this is called, before the merge is shown. The returned task still
    // refers to the found merge, so the caller must keep it alive until the task ends, as
    // MergeOrMatch does by awaiting it.
    for (Tile* mergeTile : merge.condition->MergeTiles())
        PlayTileExtension::Hit(*mergeTile, controller, HitType::CHAIN_MERGE, nullptr, false);
    return InteractionHelper::Merge(controller, tile, *merge.first, *merge.second, *merge.condition);
}

// Walks depth first from the tapped tile. A tile without a mergeable piece, with something that
// prevents matching or moving, or already in the cluster ends its branch, so pieces behind it are
// reached only by another way round.
void ChainMergeInteractionStrategy::SelectMergeableTiles(const PlayGameController& controller,
                                                         Tile& pivotTile, std::vector<Tile*>& cluster) {
    if (!HasMergeableKind(controller, pivotTile) || pivotTile.HasPreventMatchOrMoveEntity() ||
        std::ranges::find(cluster, &pivotTile) != cluster.end()) {
        return;
    }
    // One that a hit has set off is about to fire by itself.
    if (pivotTile.Piece()->MatchState() != MatchState::READY) return;
    // Added before its neighbours are visited; otherwise two adjacent special pieces would call
    // each other without end.
    cluster.push_back(&pivotTile);
    for (Tile* adjacent : pivotTile.AdjacentTiles())
        SelectMergeableTiles(controller, *adjacent, cluster);
}

// Tries each pair of the cluster once: four tiles give six pairs. A lone special piece gives none,
// and the tap falls through to matching. The pair need not touch, since both belong to the same
// cluster.
FoundMerge ChainMergeInteractionStrategy::GetMergeCondition(PlayGameController& controller,
                                                            Tile& tile) const {
    std::vector<Tile*> cluster;
    SelectMergeableTiles(controller, tile, cluster);
    BestPair best;
    for (auto first = cluster.begin(); first != cluster.end(); ++first) {
        for (auto second = first + 1; second != cluster.end(); ++second)
            best.Try(controller, *first, *second);
    }
    if (!best.IsFound()) return {};

    // The best pair decides the rule and its ability, while the tapped tile becomes the target.
    // Generate sets the merge tiles to the pair and looks up the first kind among them, so they
    // are widened to the whole cluster only afterwards. Execute then removes the pieces of the
    // entire cluster.
    Pooled<MergeCondition> merge = MergeCondition::Generate(controller, best.a, best.b, &tile);
    merge->SetInputTiles({&tile});
    merge->SetMergeTiles(std::move(cluster));
    return {std::move(merge), best.a, best.b};
}

// The tapped tile goes in second because Generate targets its second tile when no other target is
// given. Among neighbours of equal priority the first in AdjacentTiles order wins.
FoundMerge AdjacentMergeInteractionStrategy::GetMergeCondition(PlayGameController& controller,
                                                               Tile& pivot) const {
    if (!HasMergeableKind(controller, pivot)) return {};
    BestPair best;
    for (Tile* adjacent : pivot.AdjacentTiles())
        best.Try(controller, adjacent, &pivot);
    if (!best.IsFound()) return {};
    // The order is turned round on return: the tapped tile comes first, then the neighbour it
    // merges with.
    return {MergeCondition::Generate(controller, best.a, best.b), best.b, best.a};
}

}  // namespace board
