/*
 * Fills the template table with blockers, locks and large blockers, and files two steps under the
 * Blockers place. AddBlockers is the way in: it adds its own kinds, then calls AddLocks and
 * AddRectBlockers, and last lists the movable blocker for creators and spreaders. It has to run
 * before AddSpecials, which looks up the movable blocker, and before AddPanels, which reads the
 * spreader list.
 */
#include "board/entities/blockers/changing_blockers.h"
#include "board/entities/blockers/check_grow_step.h"
#include "board/entities/blockers/color_blockers.h"
#include "board/entities/blockers/durable_blockers.h"
#include "board/entities/blockers/firing_blockers.h"
#include "board/entities/blockers/group_blockers.h"
#include "board/entities/blockers/grow_pieces.h"
#include "board/entities/blockers/multi_color_blocker_piece.h"
#include "board/entities/blockers/rect_blockers.h"
#include "board/entities/locks/capture.h"
#include "board/entities/locks/covers.h"
#include "board/entities/locks/locks.h"
#include "board/entities/turn_change_step.h"
#include "board/setup/framework_game.h"

namespace board {

void FrameworkGame::AddLocks() {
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
}

void FrameworkGame::AddRectBlockers() {
    constexpr int most = 9;
    AddTemplate<FixedSpecialRectBlockerPiece>(4, most, 2, 2);
    AddTemplate<DestroyWithShadeBlockerPiece>(2, most, 2, 2);
    AddTemplate<DestroyWithSpreadTreasurePiece>(2, most, 2, 2);
    AddTemplate<ChangeColorBlockerPiece>(ColorIndex::RANDOM, 2, 2, 2);
    AddTemplate<HitAllPiece>(2, most, 2, 2);
    AddTemplate<SpinHitPiece>(2, most, 2, 2);
    AddTemplate<PermanentRechargeableBlockerPiece>(2, 2, 2, 1);
    AddTemplate<MultiColorBlockerPiece>(ColorNames(), 2, 2);
    // The mission is built around a template that must be in the table by now, since at throws
    // when the key is absent. AddBlockers adds the permanent blocker before it calls this method.
    const auto* const pattern =
        arena.Make<HitEntityMission>(templates.at(EntityIndex::PERMANENT_BLOCKER_PIECE));
    AddTemplate<CollectMissionPiece>(*pattern, 2, 2);
}

void FrameworkGame::AddBlockers() {
    AddTemplate<FixedBlockerPiece>(1);
    AddTemplate<FixedSpecialBlockerPiece>(1);
    AddTemplate<MixedBlockerPiece>(2);
    // Kept in a variable because both lists at the end refer to this one template, not to two of
    // the same kind.
    Entity* const movable = AddTemplate<MovableBlockerPiece>(1, true);
    AddTemplate<MovableSpecialBlockerPiece>(1);
    AddTemplate<PassThroughBlocker>(1);
    AddTemplate<PermanentBlockerPiece>();
    AddTemplate<HitMissionBlockerPiece>();
    AddTemplate<SquareExplosionPiece>(1);
    AddTemplate<ChainObstaclePiece>(1);
    AddTemplate<LineResistancePiece>(1);
    AddTemplate<FlyAwayBlockerPiece>(1, 1);
    AddTemplate<AddMovePiece>(1, 3);
    AddTemplate<MovableDestroyWithShadeBlockerPiece>(1);
    AddTemplate<FixedColorBlockerPiece>(ColorIndex::RANDOM);
    AddTemplate<MovableColorBlockerPiece>(ColorIndex::RANDOM);
    AddTemplate<FixedDurableColorBlockerPiece>(ColorIndex::RANDOM, 2);
    AddTemplate<AbsorbPiece>(1, EntityIndex::ABSORBED_COLOR_PIECE);
    AddTemplate<AbsorbedColorPiece>(ColorIndex::RANDOM);
    AddTemplate<RegenerateBlockerPiece>(RegenerateType::RegenerateByOne, 3);
    AddTemplate<MovableTurnInvincibleBlockerPiece>(true, 1);
    AddTemplate<HitReactionMobilityChangeableBlockerPiece>(false, 3);
    AddTemplate<TurnOnPiece>(1);
    AddTemplate<GroupBlockerPiece>(1);
    AddTemplate<GrowPiece>(1, 2);
    AddTemplate<GenerateGrowPiece>();
    AddTemplate<MakeGrowPiece>(1);
    // Levels store nothing that has no record.
    const DurabilityParameter record;
    AddTemplate<PropagatePiece>(EntityIndex::PROPAGATE_PIECE)->SetParameter(&record);
    AddLocks();
    AddRectBlockers();

    creatorEntities.push_back({"Movable blocker", movable, 1, ""});
    // AddPanels takes the front entry of this list for its mission spreader, so an entry put
    // before this one would change that spreader.
    spreaderEntities.push_back({"Movable blocker", movable, 1, ""});
    // Both steps have the same place, so the growth check runs before the turn change check
    // because it is added first. The 0 is copied into the maker and given to each CheckGrowStep
    // that it makes.
    AddStep<CheckGrowStep>(StepPlace::Blockers, 0);
    AddStep<CheckTurnChangeStep<>>(StepPlace::Blockers);
}

}  // namespace board
