/*
 * Plays the ribbon's sound, turns an object and sweeps a shine across a material. Turning and
 * sweep scale their steps by the frame's time, so their pace doesn't hang on the frame rate.
 */
#include "game/views/shine/shines.h"

#include "engine/core/frame_loop.h"
#include "engine/scene/drawing/material_drawer.h"
#include "engine/scene/fields.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"

#include <cmath>

namespace game {

using namespace engine;

void ClearRibbon::Enter() {
    SFXSoundIntervalHelper::Play("clear_ribbon");
}

void ClearRibbon::Describe(Fields& fields) {
    fields.Operation("Enter", [] { Enter(); });
}

void ShineRotate::EachFrame() {
    const auto seconds = static_cast<float>(FrameLoop::Current().DeltaTime());
    // At 90 degrees a second, a frame of 0.02 seconds adds 1.8. The remainder keeps the sign: -370
    // becomes -10.
    const Vec3 angles = Object().LocalAngles() + Vec3{xSpeed, ySpeed, zSpeed} * seconds;
    Object().SetLocalAngles(
        {std::fmod(angles.x, 360.f), std::fmod(angles.y, 360.f), std::fmod(angles.z, 360.f)});
}

void ShineRotate::Describe(Fields& fields) {
    fields.Add("xSpeed", xSpeed).Add("ySpeed", ySpeed).Add("zSpeed", zSpeed);
}

Task<> TrophyShineHandelr::Run(MaterialDrawer& material) {
    for (;;) {
        // The progress is a field, so a sweep cut short by disabling goes on from there. A value
        // outside 0 to 1 draws nothing and is set back to 0.
        for (; tintColor >= 0 && tintColor <= 1; tintColor += DeltaTime() * speed) {
            material.SetFloat("_TintAlpha", tintColor);
            // Progress 0, 0.5 and 1 give the offsets 1, 0 and -1.
            material.SetTextureOffset("_MainTex2", {1 - 2 * tintColor, 0});
            co_await NextFrame();
        }
        tintColor = 0;
        co_await Rest(delayTime);
    }
}

void TrophyShineHandelr::Describe(Fields& fields) {
    fields.Add("tintColor", tintColor).Add("speed", speed).Add("delayTime", delayTime);
}

}  // namespace game
