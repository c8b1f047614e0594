#pragma once

#include "board/model/grid/direction.h"
#include "board/model/grid/tile.h"
#include "board/model/rules/interaction.h"

#include <array>
#include <string>

namespace board {

class MatchCondition;

// How a match came about: from the player's tap or swap, or found by looking at the board.
enum class MatchOrigin { Input, Scan };

// The match of a group of pieces around one tile.
class MatchInteraction final : public IInteraction {
public:
    static Pooled<MatchInteraction> CreateDefault(PlayGameController& controller, MatchOrigin origin,
                                                  std::span<Tile* const> tiles);

    // No tiles change nothing.
    void SetTiles(std::span<Tile* const> tiles);
    // Takes the first of the controller's rules that accepts the match, if one does.
    void ApplyMatchCondition(PlayGameController& controller);

    bool ByInput() const { return origin == MatchOrigin::Input; }
    const board::MatchCondition* MatchCondition() const { return matchCondition; }
    // Also takes the tiles that belong to the match by that rule.
    void SetMatchCondition(const board::MatchCondition* condition);
    Tile* SelectedTile() const { return selectedTile; }
    // The piece that stood on the selected tile when the tiles were set, or none.
    Entity* SelectedPiece() const { return selectedPiece; }
    // For a swap that has not happened: the piece that would come there.
    void SetSelectedPiece(Entity* piece) { selectedPiece = piece; }
    // What the rule takes with the selected tile, without it. Empty without a rule.
    std::span<Tile* const> MatchedTiles() const { return {group.data(), matchedCount}; }
    // The size of the selected tile's colour group when the rule was set, whatever the rule takes of it.
    int ConnectedCount() const { return connectedCount; }
    // The match leaves spread on its tiles.
    bool CanInfectSpread() const;
    void SetAddSpread(bool add) { addSpread = add; }

    // For games that swap: the tiles of one colour that stretch from the selected tile in a direction, and
    // the mark of a match that reaches a locked tile.
    std::vector<Tile*>& Run(Direction direction) { return runs[static_cast<size_t>(direction)]; }
    const std::vector<Tile*>& Run(Direction direction) const { return runs[static_cast<size_t>(direction)]; }
    bool Temporary() const { return temporary; }
    void SetTemporary(bool isTemporary) { temporary = isTemporary; }
    // The matches of two tiles that have changed places.
    static std::vector<Pooled<MatchInteraction>> Generate(PlayGameController& controller, Tile& a, Tile& b);
    // The matches that they would make by changing places.
    static std::vector<Pooled<MatchInteraction>> GenerateBySwap(PlayGameController& controller, Tile& a,
                                                                Tile& b);

    int Priority() const override;
    std::span<Tile* const> InputTiles() const override { return inputTiles; }
    void SetInputTiles(std::span<Tile* const> tiles) { inputTiles.assign(tiles.begin(), tiles.end()); }
    std::span<Tile* const> TargetTiles() const override { return MatchedTiles(); }
    void PreExecute(PlayGameController& controller) override;
    engine::Task<> Execute(PlayGameController& controller, int combo) override;
    void PostExecute(PlayGameController& controller) override;
    std::string ToString() const override;

protected:
    void OnPrepared() override;

private:
    void CalculateScore(PlayGameController& controller, int combo);

    MatchOrigin origin = MatchOrigin::Scan;
    bool addSpread = false;
    bool temporary = false;
    const board::MatchCondition* matchCondition = nullptr;
    Tile* selectedTile = nullptr;
    Entity* selectedPiece = nullptr;
    std::vector<Tile*> inputTiles;
    std::vector<Tile*> group;  // the matched tiles, then the selected one
    size_t matchedCount = 0;
    int connectedCount = 0;
    std::array<std::vector<Tile*>, 8> runs;
};

}  // namespace board
