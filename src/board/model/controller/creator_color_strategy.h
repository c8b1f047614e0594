#pragma once

#include "board/model/controller/play_game_events.h"
#include "board/model/grid/color_index.h"
#include "board/model/grid/tile_set.h"

#include <unordered_map>

namespace board {

class Tile;

// Chooses the colour of the piece that a creator makes. Each play controller has one of its own.
class ICreatorColorStrategy {
public:
    virtual ~ICreatorColorStrategy() = default;
    // The piece comes from the creator on parentTile and enters dropToTile.
    virtual ColorIndex CalculateRandomColor(PlayGameController& controller, Tile& parentTile,
                                            Tile& dropToTile) = 0;
    // For a copy of the controller: take over what the strategy of the other remembers.
    virtual void TakeOver(const ICreatorColorStrategy&) {}
};

// By the level's weights alone.
class SimpleCreatorColorStrategy : public ICreatorColorStrategy {
public:
    ColorIndex CalculateRandomColor(PlayGameController& controller, Tile& parentTile,
                                    Tile& dropToTile) override;
};

// Raises or lowers the colours that would form a group where the piece lands, by the controller's cascading
// rate.
class CascadingCreatorColorStrategy : public ICreatorColorStrategy {
public:
    ColorIndex CalculateRandomColor(PlayGameController& controller, Tile& parentTile,
                                    Tile& dropToTile) override;

protected:
    virtual int ModifyCalculatedProbability(PlayGameController&, int calculatedProbability, ColorIndex,
                                            const Tile& /*parentTile*/) {
        return calculatedProbability;
    }

private:
    // The tiles through which the piece falls, filled by each draw.
    TileSet dropPath;
};

// Also has each creator repeat its last colour, most of all at the start of a turn.
class SameCreatorColorStrategy : public CascadingCreatorColorStrategy,
                                 public IPlayGameStartNewTurnEvent,
                                 public IPlayGameCascadeEvent {
public:
    SameCreatorColorStrategy(PlayGameController& controller, int maxRepeatCount, float multiplier,
                             float decreaseRate);

    ColorIndex CalculateRandomColor(PlayGameController& controller, Tile& parentTile,
                                    Tile& dropToTile) override;
    void TakeOver(const ICreatorColorStrategy& other) override;
    void ResetPreviousColorInfos() { previousColorInfos.clear(); }
    void OnStartNewTurn(PlayGameController& controller) override;
    void OnCascade(int count) override;

protected:
    int ModifyCalculatedProbability(PlayGameController& controller, int calculatedProbability,
                                    ColorIndex colorIndex, const Tile& parentTile) override;

private:
    struct PreviousColorInfo {
        ColorIndex previousColor;
        int repeatCount = 0;
    };

    std::unordered_map<int, PreviousColorInfo> previousColorInfos;  // by the index of the creator's tile
    float multiplier = 0;                                           // the first new turn sets it
    int maxRepeatCount;
    float maxMultiplier;
    float decreaseRate;
};

// Looks for a colour that makes a move when the board offers none.
class MinimizeShuffleCreatorColorStrategy : public ICreatorColorStrategy {
public:
    ColorIndex CalculateRandomColor(PlayGameController& controller, Tile& parentTile,
                                    Tile& dropToTile) override;

protected:
    virtual ColorIndex CalculateMakeActionColor(PlayGameController& clonedController, int dropEndTileIndex);
};

}  // namespace board
