#pragma once

#include "board/entities/after_match_step.h"
#include "board/model/controller/event_reasons.h"
#include "board/model/grid/entity_list.h"
#include "foundation/core/subject_manager.h"

#include <functional>
#include <span>
#include <vector>

namespace board {

class KestruneRandom;

// One move of a shuffle: what stood on `from` went to `to`.
struct ShuffleHistory {
    Tile* from = nullptr;
    Tile* to = nullptr;
    EntityArray shuffleEntities;
    bool colorChanged = false;
};

// Published on the play controller's event bus.
class IShuffleEvent : public foundation::SubjectEvent<IShuffleEvent> {
public:
    virtual void OnShuffleFailed() = 0;
};

class IShuffleRule {
public:
    virtual ~IShuffleRule() = default;
    virtual engine::Task<StepResult> Shuffle(PlayGameController& controller, ShuffleReason shuffleReason,
                                             bool isUnstable) const = 0;
};

class BaseShuffleRule : public IShuffleRule {
protected:
    // Turns the movable contents of the tiles once round a random order. Empty when nothing can be shuffled.
    virtual std::vector<ShuffleHistory> ShufflePosition(
        std::span<Tile* const> playingTiles, KestruneRandom& random,
        const std::function<ColorIndex()>& randomColorPickFunc, bool changeColor) const;
    // Repeats on the real board what was done on its copy.
    virtual std::vector<ShuffleHistory> CopyEntitiesFromCloned(std::span<const ShuffleHistory> clonedHistory,
                                                               PlayGameController& controller) const;
};

// Tries arrangements on a copy until one offers an interaction.
class ShuffleRuleBasic : public BaseShuffleRule {
public:
    engine::Task<StepResult> Shuffle(PlayGameController& controller, ShuffleReason shuffleReason,
                                     bool isUnstable) const override;
};

class ZeroShuffleRule : public IShuffleRule {
public:
    engine::Task<StepResult> Shuffle(PlayGameController& controller, ShuffleReason shuffleReason,
                                     bool isUnstable) const override;
};

namespace ShuffleImplementation {

// With the game's rule, or the basic one.
engine::Task<StepResult> Shuffle(PlayGameController& controller, ShuffleReason shuffleReason,
                                 bool isUnstable);

}  // namespace ShuffleImplementation

}  // namespace board
