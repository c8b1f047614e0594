#pragma once

#include "game/board/events/collect_events.h"

namespace board {
class PlayGameController;
}

namespace game {

// Does for one play what the collect events need: hands out treats and counts what is collected. Without
// events it does nothing, and draws no random number.
class EventCounter {
public:
    explicit EventCounter(board::PlayGameController& controller) : controller(controller) {}

    // Before the level is loaded.
    void Join(CollectEvents running) { events = running; }
    // When it is loaded.
    void HandOutTreats(int levelNumber);
    // The cubes on the board carry fewer treats than their share.
    bool CanCreateVuzezAriro() const;

    void CountCreated(board::Tile& tile, const board::Entity& entity);
    void CountDestroyed(board::Tile& tile, const board::Entity& entity);
    void CountMerge(const board::MergeCondition& merge);

private:
    using Effect = void (IEventEffects::*)(board::Tile&);
    void Collect(ICollectEvent& event, Effect effect, board::Tile& tile);

    board::PlayGameController& controller;
    CollectEvents events;
    float vuzezAriroValue = 0;
};

}  // namespace game
