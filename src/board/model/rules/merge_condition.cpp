/*
 * Finds the rule that merges two pieces and plays it. The initializer's conditions serve as
 * patterns: Generate copies the rule of the one that fits, gives the copy its own ability and
 * prepares it for the two tiles. Execute later clears the merge tiles, carries spread over and
 * runs that ability.
 */
#include "board/model/rules/merge_condition.h"

#include "board/abilities/ability.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/play_tile_extension.h"

#include <algorithm>

#include <fmt/format.h>

namespace board {

const MergeCondition* MergeCondition::Find(const PlayGameController& controller, const Tile* a,
                                           const Tile* b) {
    if (!a || !b || !a->Piece() || !b->Piece()) return nullptr;
    const auto& rules = controller.Initializer().MergeConditions();
    const auto found = std::ranges::find_if(rules, [&](const MergeCondition* candidate) {
        return candidate->CanMerge(a->Piece()->Index(), b->Piece()->Index());
    });
    return found == rules.end() ? nullptr : *found;
}

// Gives null when no rule fits the pair. Without newTarget the second tile is the target.
Pooled<MergeCondition> MergeCondition::Generate(PlayGameController& controller, Tile* a, Tile* b,
                                                Tile* newTarget) {
    const MergeCondition* const found = Find(controller, a, b);
    if (!found) return nullptr;

    Pooled<MergeCondition> merge(new MergeCondition(found->rule));
    // The clone keeps OnMerge and SetColor from writing to the ability that the initializer's rule
    // holds.
    Ability* const ability = found->MergeAbility()->Clone(controller.Arena());
    merge->rule.mergeAbility = ability;
    merge->mergeTiles = {a, b};
    Tile* const first = GetTileByEntityIndex(found->rule.entityIndex1, merge->mergeTiles);
    // The parameter follows the order of the rule, not of the arguments: if b holds entityIndex1,
    // then b comes first and a second. It is filled before OnMerge, which receives the whole
    // merge.
    merge->mergeParameter = {newTarget ? newTarget : b, first, first == a ? b : a};
    merge->inputTiles = {a, b};
    ability->OnMerge(controller, *merge);
    if (IRainbowByMergeAbility* const rainbow = ability->AsRainbowByMerge()) {
        rainbow->SetColor(first->Piece()->GetColor());
    }
    return merge;
}

Tile* MergeCondition::GetTileByEntityIndex(EntityIndex index, std::span<Tile* const> tiles) {
    const auto found = std::ranges::find_if(tiles, [&](const Tile* tile) { return tile->HasEntity(index); });
    return found == tiles.end() ? nullptr : *found;
}

// The order of the two kinds does not matter.
bool MergeCondition::CanMerge(EntityIndex a, EntityIndex b) const {
    return (a == rule.entityIndex1 && b == rule.entityIndex2) ||
           (a == rule.entityIndex2 && b == rule.entityIndex1);
}

engine::Task<> MergeCondition::Execute(PlayGameController& controller, int) {
    if (rule.removePiece) {
        for (Tile* tile : mergeTiles)
            tile->DestroyEntity(Layer::PIECE);
    }
    // One tile that can infect is enough: in a cluster of five, the other four get spread too,
    // except where it already lies or is prevented.
    if (std::ranges::any_of(mergeTiles, [](const Tile* tile) { return tile->CanInfectSpread(); })) {
        for (Tile* tile : mergeTiles) {
            if (!tile->HasSpread() && !tile->PreventSpread())
                PlayTileExtension::CreateSpread(*tile, controller);
        }
    }
    return rule.mergeAbility->Run(controller, mergeParameter);
}

std::string MergeCondition::ToString() const {
    return fmt::format("[MergeCondition: {}, {}]", rule.mergeAbility->ToString(), JoinTiles(mergeTiles));
}

}  // namespace board
