#pragma once

#include "foundation/core/subject_manager.h"

namespace game {

// What a play publishes when it goes on after it was lost.
class IContinueGameEvent : public foundation::SubjectEvent<IContinueGameEvent> {
public:
    // Comes before the moves are added, and before the play can end again.
    virtual void OnContinueGame(int addMoveCount) = 0;
};

}  // namespace game
