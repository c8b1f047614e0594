#pragma once

#include "board/model/grid/entity_index.h"
#include "board/model/grid/tile.h"
#include "board/model/rules/interaction.h"

#include <string>

namespace board {

// Two kinds of special pieces that merge into a stronger effect, in either order. The game lists its rules; a
// merge that was found is a copy with an ability of its own, which the PLAY state executes.
class MergeCondition final : public IInteraction {
public:
    MergeCondition(EntityIndex entityIndex1, EntityIndex entityIndex2, Ability* mergeAbility,
                   bool removePiece, bool swapOnMerge, int hintPriority);

    // The merge of the pieces on both tiles, or none. It ends on newTarget, or else on b.
    static Pooled<MergeCondition> Generate(PlayGameController& controller, Tile* a, Tile* b, Tile* newTarget);

    bool CanMerge(EntityIndex a, EntityIndex b) const;
    EntityIndex EntityIndex1() const { return entityIndex1; }
    EntityIndex EntityIndex2() const { return entityIndex2; }
    Ability* MergeAbility() const { return mergeAbility; }
    bool SwapOnMerge() const { return swapOnMerge; }
    int GetHintPriority() const { return hintPriority; }
    std::span<Tile* const> MergeTiles() const { return mergeTiles; }
    void SetMergeTiles(std::vector<Tile*> tiles) { mergeTiles = std::move(tiles); }
    void SetInputTiles(std::vector<Tile*> tiles) { inputTiles = std::move(tiles); }
    std::string ToString() const;

    int Priority() const override { return hintPriority + 100; }
    std::span<Tile* const> InputTiles() const override { return inputTiles; }
    std::span<Tile* const> TargetTiles() override { return mergeTiles; }
    engine::Task<> Execute(PlayGameController& controller, int combo) override;

private:
    EntityIndex entityIndex1;
    EntityIndex entityIndex2;
    Ability* mergeAbility;
    bool removePiece;
    bool swapOnMerge;
    int hintPriority;
    std::vector<Tile*> mergeParameter;  // the target, then the two merged tiles
    std::vector<Tile*> mergeTiles;
    std::vector<Tile*> inputTiles;
};

}  // namespace board
