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
    // Hands the contents of the tiles on in a random order, the last to the first, and colours them anew when
    // a way to pick colours is given. Empty when nothing can be shuffled.
    static std::vector<ShuffleHistory> ShufflePosition(std::span<Tile* const> playingTiles,
                                                       KestruneRandom& random,
                                                       const std::function<ColorIndex()>& pickColor = {});
    // Repeats on the real board what was done on its copy.
    static std::vector<ShuffleHistory> CopyEntitiesFromCloned(std::span<const ShuffleHistory> clonedHistory,
                                                              PlayGameController& controller);
};

enum class ShuffleColors { Keep, Draw };

// Tries arrangements on a copy until one offers an interaction.
class ShuffleRuleBasic : public BaseShuffleRule {
public:
    engine::Task<StepResult> Shuffle(PlayGameController& controller, ShuffleReason shuffleReason,
                                     bool isUnstable) const override;

    using Arrange = std::function<std::vector<ShuffleHistory>(PlayGameController& copy, ShuffleColors)>;
    static std::vector<ShuffleHistory> TryArrangement(PlayGameController& copy, ShuffleColors colors);
    // Makes on the board the first moves that pass, and gives them; none when no try does.
    static std::vector<ShuffleHistory> FindArrangement(PlayGameController& controller, bool isUnstable,
                                                       const Arrange& arrange = TryArrangement);

protected:
    static constexpr int attempts = 100;
    // In the later ones the pieces also take new colours.
    static ShuffleColors ColorsOfAttempt(int attempt) {
        return attempt < attempts / 2 ? ShuffleColors::Keep : ShuffleColors::Draw;
    }
    // Changes the board and gives the moves; none when it finds no way.
    virtual std::vector<ShuffleHistory> Rearrange(PlayGameController& controller, bool isUnstable) const {
        return FindArrangement(controller, isUnstable);
    }
};

// Leaves the board as it is.
class ZeroShuffleRule : public IShuffleRule {
public:
    engine::Task<StepResult> Shuffle(PlayGameController& controller, ShuffleReason shuffleReason,
                                     bool isUnstable) const override;
};

namespace ShuffleImplementation {

// With the game's rule, or the basic one.
engine::Task<StepResult> Shuffle(PlayGameController& controller, ShuffleReason shuffleReason,
                                 bool isUnstable);
void SendOnShuffleFailedEvent(PlayGameController& controller);

}  // namespace ShuffleImplementation

}  // namespace board
