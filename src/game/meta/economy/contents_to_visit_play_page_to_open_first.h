#pragma once

namespace game {

// A feature that shows itself only once the player has come back from a level while it was available.
class IContentsToVisitPlayPageToOpenFirst {
public:
    virtual ~IContentsToVisitPlayPageToOpenFirst() = default;
    virtual bool HasEverOpened() const = 0;
};

}  // namespace game
