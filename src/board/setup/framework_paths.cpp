/*
 * Adds portals, conveyors, roads and their like, then panels, collectors and tile modifiers, with
 * the steps that go with them. AddPaths appends three pieces to the creator list, from which the
 * default creator and the spawn settings are made afterwards. AddPanels reads lists filled before
 * it: the special pieces from AddSpecials and the spreaders from AddBlockers. Steps are filed
 * under a place, so the order of the calls here is not the whole order in which they run.
 */
#include "board/entities/camera/camera_move_step.h"
#include "board/entities/collectors/collect_color_lock.h"
#include "board/entities/collectors/collect_color_piece.h"
#include "board/entities/collectors/direction_clear_blocker_piece.h"
#include "board/entities/collectors/eat_color.h"
#include "board/entities/modifiers/auxiliary_entities.h"
#include "board/entities/modifiers/modifiers.h"
#include "board/entities/panels/check_cover_panel_step.h"
#include "board/entities/panels/check_time_count_step.h"
#include "board/entities/panels/color_changers.h"
#include "board/entities/panels/special_piece_panel.h"
#include "board/entities/panels/spread.h"
#include "board/entities/panels/spreaders.h"
#include "board/entities/panels/switch_panel.h"
#include "board/entities/paths/check_climber_step.h"
#include "board/entities/paths/check_follower_step.h"
#include "board/entities/paths/climbers.h"
#include "board/entities/paths/conveyor_step.h"
#include "board/entities/paths/conveyors.h"
#include "board/entities/paths/followers.h"
#include "board/entities/paths/moving_mole.h"
#include "board/entities/paths/portals.h"
#include "board/entities/paths/reverse_gravity_panel.h"
#include "board/entities/paths/roads.h"
#include "board/entities/paths/roll_up.h"
#include "board/entities/paths/treasure.h"
#include "board/entities/paths/walls.h"
#include "board/level/model/missions.h"
#include "board/model/controller/creator.h"
#include "board/setup/framework_game.h"

namespace board {

void FrameworkGame::AddPaths() {
    AddTemplate<CreatorPiece>(creatorEntities);
    AddTemplate<TopWall>();
    AddTemplate<RightWall>();
    AddTemplate<EntrancePortal>(Direction::DOWN, 0);
    AddTemplate<ExitPortal>(Direction::UP, 0);
    AddTemplate<ReverseGravityPanel>();
    AddTemplate<ReverseGravityEntrancePortal>(Direction::UP, 0);
    AddTemplate<ReverseGravityExitPortal>(Direction::DOWN, 0);

    AddTemplate<RollUp>(PathType::SINGLE, Direction::LEFT, Direction::RIGHT);
    AddTemplate<NormalConveyor>(PathType::SINGLE, Direction::LEFT, Direction::RIGHT, 0);
    AddTemplate<ClockwiseConveyor>(PathType::SINGLE, Direction::LEFT, Direction::RIGHT);
    AddTemplate<CounterClockwiseConveyor>(PathType::SINGLE, Direction::LEFT, Direction::RIGHT);
    AddTemplate<PermanentRoad>(Direction::LEFT, Direction::RIGHT);
    AddTemplate<RemovableRoad>(Direction::LEFT, Direction::RIGHT);
    AddTemplate<FollowerBlockerPiece>();
    AddTemplate<FollowerReceiverPiece>();
    AddTemplate<FollowerGoal>();
    AddTemplate<MovingMolePiece>();
    AddTemplate<ClimberChanger>(Direction::UP);
    AddTemplate<TreasureGoal>(Direction::DOWN);
    AddTemplate<Puzzle>(2, 2);
    // These land at places 8, 9 and 10 of the creator list, after the movable blocker at 0, the
    // four specials at 1 to 4, and the time bomb, mystery and boss at 5 to 7.
    creatorEntities.push_back({"Treasure", AddTemplate<TreasurePiece>(), 1, ""});
    creatorEntities.push_back({"Climber", AddTemplate<ClimberPiece>(ColorIndex::RANDOM), 1, ""});
    creatorEntities.push_back({"Sender", AddTemplate<FollowerSenderPiece>(ColorIndex::RANDOM), 1, ""});

    AddStep<CheckFollowerStep>(StepPlace::Paths);
    AddStep<ConveyorStep>(StepPlace::Paths);
    // Filed by hand because AddStep copies its arguments into the maker, and a unique_ptr cannot
    // be copied. Here the strategy is made inside the maker, so each climber step owns a new one.
    steps.emplace(StepPlace::Paths, [] {
        return std::make_unique<CheckClimberStep>(std::make_unique<ClimberTopRandomNormalStrategy>());
    });
    AddStep<CheckMovingMoleStep>(StepPlace::Paths);
    // These two share a place, so their order here counts: this step runs before the camera step.
    // Both run after the panel steps, although AddPanels adds those later.
    AddStep<DestroyPreventEntityBeforeCameraMoveStep>(StepPlace::Camera, 0.05);
    AddStep<CameraMoveStep>(StepPlace::Camera);
}

void FrameworkGame::AddPanels() {
    AddTemplate<CreateSpecialPiecePanel>(specialPieceEntities);
    AddTemplate<ChangeColorPanel>(ColorIndex::ALL);
    AddTemplate<PlumethPiece>(ColorIndex::RANDOM);
    AddTemplate<SwitchPanel>(0);
    AddTemplate<Spread>();
    // Calling front on an empty list is undefined behaviour, so AddBlockers must have put its
    // movable blocker there before.
    AddTemplate<MissionEntitySpreader>(spreaderEntities.front().entity);
    AddTemplate<PermanentNormalPieceSpreader>(ColorIndex(0));
    AddTemplate<PermanentPieceSpreader>(2, 2);

    AddTemplate<CollectColorPiece>(ColorNames(), 2, 2);
    AddTemplate<CollectColorLock>(3, ColorIndex(0));
    AddTemplate<DirectionClearBlockerPiece>(3, ColorIndex(0), Direction::UP, 1, 1);
    AddTemplate<EatColorPanel>(ColorIndex(0));

    AddTemplate<TileModifier>(TileModifier::Status{.visible = false, .canPassPiece = false});
    AddTemplate<DropDirectionModifier>(Direction::DOWN);
    AddTemplate<BlankModifier>();
    AddTemplate<ErasePieceModifier>();
    AddTemplate<MultiEntity>();
    // AddMissionsAndSettings assigns the whole mission map and would drop this entry if it ran
    // later, so the constructor calls it first.
    missionTemplates[MissionIndex::REACH_TO_SCORE] =
        arena.Make<ReachScoreMission>(AddTemplate<ScoreDisplayerEntity>());

    AddStep<CheckSwitchStep>(StepPlace::Panels);
    AddStep<CheckSpecialPieceCreatorStep>(StepPlace::Panels);
    AddStep<CheckPlumethStep>(StepPlace::Panels);
    AddStep<CheckChangeColorStep>(StepPlace::Panels);
    AddStep<CheckCoverPanelStep>(StepPlace::Panels);
    // Countdown comes after Boss in the order of places, so this step runs after the boss step and
    // not with the panel steps above.
    AddStep<CheckTimeCountStep>(StepPlace::Countdown);
}

}  // namespace board
