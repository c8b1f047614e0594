#pragma once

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

    // None changes nothing.
    void SetTiles(std::span<Tile* const> tiles);
    // Takes the first of the controller's rules that accepts the match.
    void ApplyMatchCondition(PlayGameController& controller);

    bool ByInput() const { return origin == MatchOrigin::Input; }
    board::MatchCondition* MatchCondition() const { return matchCondition; }
    void SetMatchCondition(board::MatchCondition* condition) { matchCondition = condition; }
    Tile* SelectedTile() const { return selectedTile; }
    // The piece that stood on the selected tile when the tiles were set.
    Entity* SelectedPiece() const { return selectedPiece; }
    // What the rule takes with the selected tile, without it.
    const std::vector<Tile*>& MatchedTiles();
    // The match leaves spread on its tiles.
    bool CanInfectSpread();
    void SetAddSpread(bool add) { addSpread = add; }
    std::string ToString() const;

    int Priority() const override;
    std::span<Tile* const> InputTiles() const override { return inputTiles; }
    std::span<Tile* const> TargetTiles() override { return MatchedTiles(); }
    void PreExecute(PlayGameController& controller) override;
    engine::Task<> Execute(PlayGameController& controller, int combo) override;
    void PostExecute(PlayGameController& controller) override;

protected:
    void OnPrepared() override;

private:
    MatchOrigin origin = MatchOrigin::Scan;
    bool addSpread = false;
    board::MatchCondition* matchCondition = nullptr;
    Tile* selectedTile = nullptr;
    Entity* selectedPiece = nullptr;
    std::vector<Tile*> inputTiles;
    std::vector<Tile*> matchedTiles;
};

}  // namespace board
