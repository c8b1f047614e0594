#include "game/views/components.h"

#include "engine/scene/template_library.h"
#include "game/views/board/board_bounds.h"
#include "game/views/board/custom_tile_view.h"
#include "game/views/cubes/custom_normal_piece_view.h"
#include "game/views/effects/board_shake_handler.h"
#include "game/views/effects/spin_combine_animation_handler.h"
#include "game/views/goals/custom_mission_view.h"
#include "game/views/goals/mission_holder.h"
#include "game/views/play/custom_play_game_view.h"
#include "game/views/play/moves_panel.h"
#include "game/views/specials/special_piece_views.h"

namespace game {

void RegisterViewComponents() {
    using engine::RegisterComponent;
    RegisterComponent<BoardBounds>("BoardBounds");
    RegisterComponent<CustomTileView>("CustomTileView");
    RegisterComponent<CustomEntityView>("CustomEntityView");
    RegisterComponent<CustomNormalPieceView>("CustomNormalPieceView");
    RegisterComponent<NormalPieceEffectHandler>("NormalPieceEffectHandler");
    RegisterComponent<CustomLinePieceView>("CustomLinePieceView");
    RegisterComponent<CustomBombPieceView>("CustomBombPieceView");
    RegisterComponent<CustomRainbowPieceView>("CustomRainbowPieceView");
    RegisterComponent<CustomFlyAwayPieceView>("CustomFlyAwayPieceView");
    RegisterComponent<BoardShakeHandler>("BoardShakeHandler");
    RegisterComponent<SpinCombineAnimationHandler>("SpinCombineAnimationHandler");
    RegisterComponent<CustomMissionView>("CustomMissionView");
    RegisterComponent<MissionHolder>("MissionHolder");
    RegisterComponent<MovesPanel>("MovesPanel");
    RegisterComponent<CustomPlayGameView>("CustomPlayGameView");
}

}  // namespace game
