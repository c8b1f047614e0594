/*
 * Plays a flash and a sound at the place where an item arrives, at most once per half second for
 * each handler.
 */
#include "game/views/goals/mission_get_effect_handler.h"

#include "engine/core/frame_loop.h"
#include "engine/scene/scene_object.h"
#include "game/ui/widgets/effect_handler.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"

namespace game {

void MissionGetEffectHandler::Create(engine::SceneObject& parent, engine::Vec3 worldPosition) {
    constexpr double flashSeconds = 0.5;
    const double now = engine::FrameLoop::Current().Time();
    if (now < nextFlash) return;
    // Counted from the last flash, not the last arrival: items at 0, 0.3 and 0.5 seconds flash at
    // 0 and 0.5.
    nextFlash = now + flashSeconds;
    SFXSoundIntervalHelper::Play("mission_collect");
    EffectHandler::CreateEffect("MissionGet", parent, parent.PointFromWorld(worldPosition));
}

}  // namespace game
