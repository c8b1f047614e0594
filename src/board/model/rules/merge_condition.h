#pragma once

#include "board/model/grid/entity_index.h"
#include "board/model/grid/tile.h"
#include "board/model/rules/interaction.h"

#include <vector>

namespace board {

class Ability;

// A row of the game's table of merges: two kinds of special pieces, in either order, and what becomes of
// them.
struct MergeRule {
    EntityIndex entityIndex1 = EntityIndex::NONE;
    EntityIndex entityIndex2 = EntityIndex::NONE;
    Ability* mergeAbility = nullptr;  // a template
    bool removePiece = false;         // the merged pieces are destroyed before the ability runs
    bool swapOnMerge = false;         // the pieces change places first, in games that swap
    int hintPriority = 0;
};

// Two or more special pieces that merge into a stronger effect. The game lists its rules as templates; a
// merge that was found is a copy with an ability of its own, which the PLAY state executes.
class MergeCondition final : public IInteraction {
public:
    explicit MergeCondition(const MergeRule& rule) : rule(rule) {}

    // The first of the game's rules that fits the pieces on both tiles, or none.
    static const MergeCondition* Find(const PlayGameController& controller, const Tile* a, const Tile* b);
    // The merge of the pieces on both tiles, or none. It happens on newTarget, or else on b.
    static Pooled<MergeCondition> Generate(PlayGameController& controller, Tile* a, Tile* b,
                                           Tile* newTarget = nullptr);
    // The first that holds an entity of that kind, or none.
    static Tile* GetTileByEntityIndex(EntityIndex index, std::span<Tile* const> tiles);

    bool CanMerge(EntityIndex a, EntityIndex b) const;
    const MergeRule& Rule() const { return rule; }
    Ability* MergeAbility() const { return rule.mergeAbility; }
    int GetHintPriority() const { return rule.hintPriority; }
    // The tiles whose pieces take part.
    std::span<Tile* const> MergeTiles() const { return mergeTiles; }
    void SetMergeTiles(std::vector<Tile*> tiles) { mergeTiles = std::move(tiles); }
    // What the ability gets: the target, the tile of the rule's first kind, that of the second.
    std::span<Tile* const> MergeParameter() const { return mergeParameter; }
    void SetMergeParameter(std::vector<Tile*> tiles) { mergeParameter = std::move(tiles); }
    void SetInputTiles(std::vector<Tile*> tiles) { inputTiles = std::move(tiles); }

    int Priority() const override { return rule.hintPriority + 100; }
    std::span<Tile* const> InputTiles() const override { return inputTiles; }
    std::span<Tile* const> TargetTiles() const override { return mergeTiles; }
    engine::Task<> Execute(PlayGameController& controller, int combo) override;
    std::string ToString() const override;

private:
    MergeRule rule;
    std::vector<Tile*> mergeParameter;
    std::vector<Tile*> mergeTiles;
    std::vector<Tile*> inputTiles;
};

}  // namespace board
