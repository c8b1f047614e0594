/*
 * Registers the view components of the game, each class under a string name, in one function. The
 * board's own views, the shine effects and the blockers have registering functions of their own,
 * which are called from here; the other classes are listed directly. It keeps no state, and each
 * name in the list is spelled like its class. A view class added to the game gets its line here or
 * in one of the called functions.
 */
#include "game/views/components.h"

#include "board/view/components.h"
#include "engine/scene/template_library.h"
#include "game/views/blockers/components.h"
#include "game/views/board/board_bounds.h"
#include "game/views/board/crash_two_two_effect_handler.h"
#include "game/views/board/custom_tile_view.h"
#include "game/views/collectors/crash_cloth_handler.h"
#include "game/views/collectors/custom_collect_color_lock_view.h"
#include "game/views/collectors/custom_collect_color_piece_view.h"
#include "game/views/collectors/custom_direction_clear_blocker_piece_view.h"
#include "game/views/cubes/custom_normal_piece_view.h"
#include "game/views/editor/creator_views.h"
#include "game/views/editor/modifier_views.h"
#include "game/views/effects/board_shake_handler.h"
#include "game/views/effects/spin_combine_animation_handler.h"
#include "game/views/goals/custom_mission_view.h"
#include "game/views/goals/mission_holder.h"
#include "game/views/joined/custom_roll_up_view.h"
#include "game/views/joined/group_piece_views.h"
#include "game/views/locks/custom_normal_shade_view.h"
#include "game/views/locks/lock_views.h"
#include "game/views/play/custom_play_game_view.h"
#include "game/views/play/event_effects.h"
#include "game/views/play/main_character_view.h"
#include "game/views/play/move_left_holder.h"
#include "game/views/play/moves_panel.h"
#include "game/views/shine/components.h"
#include "game/views/specials/special_piece_views.h"
#include "game/views/spreaders/spreader_views.h"
#include "game/views/treasure/treasure_views.h"

namespace game {

// The compiler checks the type in the angle brackets but not the string beside it. When a class is
// renamed, the string does not follow by itself, and whatever refers to the old name has to change
// along with it.
void RegisterViewComponents() {
    using engine::RegisterComponent;
    board::RegisterBoardViewComponents();
    RegisterShineComponents();
    RegisterComponent<BoardBounds>("BoardBounds");
    RegisterComponent<CrashTwoTwoEffectHandler>("CrashTwoTwoEffectHandler");
    RegisterComponent<CustomTileView>("CustomTileView");
    // The base class is registered as a view in its own right, too. Its Prepare does nothing, so
    // such a view has no drawing of its own beyond the switch between goGame and goMission. This
    // also means that the class must stay one that can be created, without pure virtual methods.
    RegisterComponent<CustomEntityView>("CustomEntityView");
    // The MatchableView inside this view has no line in the list: it is a plain member that the
    // cube owns, not a component.
    RegisterComponent<CustomNormalPieceView>("CustomNormalPieceView");
    // It sits on the burst effect and not on the cube. The cube looks it up on the burst that it
    // has just created, and skips the step if the burst carries none.
    RegisterComponent<NormalPieceEffectHandler>("NormalPieceEffectHandler");
    RegisterComponent<CustomLinePieceView>("CustomLinePieceView");
    RegisterComponent<CustomBombPieceView>("CustomBombPieceView");
    RegisterComponent<CustomRainbowPieceView>("CustomRainbowPieceView");
    RegisterComponent<CustomFlyAwayPieceView>("CustomFlyAwayPieceView");
    // Blockers are added in their own function, so a new blocker view belongs there and not in
    // this list.
    RegisterBlockerViewComponents();
    RegisterComponent<BoardShakeHandler>("BoardShakeHandler");
    RegisterComponent<SpinCombineAnimationHandler>("SpinCombineAnimationHandler");
    RegisterComponent<CustomTreasurePieceView>("CustomTreasurePieceView");
    RegisterComponent<CustomTreasureGoalView>("CustomTreasureGoalView");
    RegisterComponent<CustomDestroyWithSpreadTreasurePieceView>("CustomDestroyWithSpreadTreasurePieceView");
    RegisterComponent<CustomCollectColorPieceView>("CustomCollectColorPieceView");
    RegisterComponent<CustomCollectColorLockView>("CustomCollectColorLockView");
    RegisterComponent<CrashClothHandler>("CrashClothHandler");
    RegisterComponent<CustomDirectionClearBlockerPieceView>("CustomDirectionClearBlockerPieceView");
    RegisterComponent<CustomGroupBlockerPieceView>("CustomGroupBlockerPieceView");
    RegisterComponent<CustomTurnOnPieceView>("CustomTurnOnPieceView");
    RegisterComponent<CustomRollUpView>("CustomRollUpView");
    RegisterComponent<CustomPassableBlockerLockView>("CustomPassableBlockerLockView");
    RegisterComponent<CustomSpecialPassableBlockerLockView>("CustomSpecialPassableBlockerLockView");
    RegisterComponent<CustomBlockerLockView>("CustomBlockerLockView");
    RegisterComponent<CustomNormalShadeView>("CustomNormalShadeView");
    RegisterComponent<CustomMissionEntitySpreaderView>("CustomMissionEntitySpreaderView");
    // The line is broken only for its length; the string is still the plain class name.
    RegisterComponent<CustomDestroyWithPassableBlockerLockPieceView>(
        "CustomDestroyWithPassableBlockerLockPieceView");
    RegisterComponent<CustomDestroyWithShadeBlockerPieceView>("CustomDestroyWithShadeBlockerPieceView");
    RegisterComponent<CustomDefaultCreatorView>("CustomDefaultCreatorView");
    RegisterComponent<CommentModifierView>("CommentModifierView");
    RegisterComponent<DropDirectionModifierView>("DropDirectionModifierView");
    RegisterComponent<ErasePieceModifierView>("ErasePieceModifierView");
    RegisterComponent<TileModifierView>("TileModifierView");
    RegisterComponent<CustomMissionView>("CustomMissionView");
    RegisterComponent<MissionHolder>("MissionHolder");
    RegisterComponent<MoveLeftHolder>("MoveLeftHolder");
    RegisterComponent<MovesPanel>("MovesPanel");
    RegisterComponent<MainCharacterView>("MainCharacterView");
    RegisterComponent<WinningStreakBoosterEffect>("WinningStreakBoosterEffect");
    RegisterComponent<ZazoviZarerEffect>("ZazoviZarerEffect");
    RegisterComponent<PlayBoneEffectHandler>("PlayBoneEffectHandler");
    RegisterComponent<CustomPlayGameView>("CustomPlayGameView");
}

}  // namespace game
