#include "board/entities/blockers/durable_blockers.h"
#include "board/entities/locks/capture.h"
#include "board/entities/locks/covers.h"
#include "board/entities/locks/locks.h"
#include "board/entities/turn_change_step.h"
#include "board/setup/framework_game.h"

namespace board {

void FrameworkGame::AddBlockers() {
    AddTemplate<BlockerLock>(1);
    AddTemplate<PassableBlockerLock>(1);
    AddTemplate<FixedMatchLock>(1);
    AddTemplate<UnmovableMatchLock>(1);
    AddTemplate<MovableMatchLock>(1);
    AddTemplate<PassThroughMatchLock>(1);
    AddTemplate<FixedChangeableLock>(1);
    AddTemplate<CaptureLock>(1);
    AddTemplate<MovableCaptureLock>(1);
    AddTemplate<CapturePiece>();
    AddTemplate<DurableCover>(1);
    AddTemplate<MakeDurableCoverPanel>();
    AddTemplate<NormalShade>(1);

    AddTemplate<FixedBlockerPiece>(1);
    AddTemplate<FixedSpecialBlockerPiece>(1);
    AddTemplate<MixedBlockerPiece>(2);
    Entity* const movable = AddTemplate<MovableBlockerPiece>(1, true);
    AddTemplate<MovableSpecialBlockerPiece>(1);
    AddTemplate<PassThroughBlocker>(1);
    AddTemplate<PermanentBlockerPiece>();
    AddTemplate<HitMissionBlockerPiece>();

    creatorEntities.push_back({"Movable blocker", movable, 1, ""});
    spreaderEntities.push_back({"Movable blocker", movable, 1, ""});
    AddStep<CheckTurnChangeStep<>>(StepPlace::Blockers);
}

}  // namespace board
