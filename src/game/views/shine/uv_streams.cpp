/*
 * Moves a texture over a material by changing its offset or its rotation a little in each frame.
 * Every Run is an endless loop of a pass and a rest, and the rest takes at least a frame, so a
 * pass that ends at once is harmless to the loop. The first two controllers begin each pass at
 * their configured start, while the third keeps its offset in a field and carries it over from
 * pass to pass.
 */
#include "game/views/shine/uv_streams.h"

#include "engine/core/frame_loop.h"
#include "engine/scene/drawing/material_drawer.h"
#include "engine/scene/fields.h"

#include <cmath>

namespace game {

using namespace engine;

// -- UVStreamController

Task<> UVStreamController::Run(MaterialDrawer& material) {
    for (;;) {
        // The rotation speed picks the kind of pass, and it is read again before each one.
        co_await (rotationSpeed != 0 ? Turn(material) : Scroll(material));
        co_await Rest(delayTime);
    }
}

Task<> UVStreamController::Turn(MaterialDrawer& material) {
    constexpr float halfRound = 3.14f;
    material.SetTextureOffset(textureName, {});
    // The angle is in radians, from -3.14 to 3.14. At a speed of 3.14 the round takes about two
    // seconds.
    for (float angle = -halfRound; std::abs(angle) <= halfRound; angle += DeltaTime() * rotationSpeed) {
        material.SetFloat("_UVRotation", angle);
        co_await NextFrame();
    }
}

Task<> UVStreamController::Scroll(MaterialDrawer& material) {
    const auto isBetween = [this](Vec2 offset) {
        return offset.x >= offsetB.x && offset.x <= offsetA.x && offset.y >= offsetB.y &&
               offset.y <= offsetA.y;
    };
    // Speed is subtracted, so positive speeds lead from A down to B: from 1 to -1 at speed 1 in
    // about two seconds. The first axis to leave its range ends the pass for both, and the offset
    // outside is not drawn. If an A lies below its B, the pass has no frame at all.
    for (Vec2 offset = offsetA; isBetween(offset); offset += -speed * DeltaTime()) {
        material.SetTextureOffset(textureName, offset);
        material.SetFloat("_UVRotation", rotationSet);
        co_await NextFrame();
    }
}

void UVStreamController::Describe(Fields& fields) {
    fields.Add("TextureName", textureName).Add("delayTime", delayTime);
    fields.Add("xOffsetA", offsetA.x).Add("xOffsetB", offsetB.x).Add("xSpeed", speed.x);
    fields.Add("yOffsetA", offsetA.y).Add("yOffsetB", offsetB.y).Add("ySpeed", speed.y);
    fields.Add("RotationSpeed", rotationSpeed).Add("rotationSet", rotationSet);
}

// -- UVStreamController02

float UVStreamController02::Axis::Speed() const {
    // The order of start and end gives the sign, and that of the configured speed is ignored: from
    // 1 to 0, both 2 and -2 give -2.
    return offsetStart > offsetEnd ? -std::abs(speedDefault) : std::abs(speedDefault);
}

bool UVStreamController02::Axis::IsFinishedAt(float offset) const {
    // Multiplying by the speed lets one comparison serve both directions. From 1 to 0 at speed -1,
    // offset 0.5 compares -0.5 with 0 and goes on; offset -0.1 compares 0.1 with 0 and is
    // finished. An axis without speed counts as finished, or the other could never end the pass.
    return speedDefault == 0 || offset * Speed() > offsetEnd * Speed();
}

Task<> UVStreamController02::Run(MaterialDrawer& material) {
    for (;;) {
        if (x.speedDefault != 0 || y.speedDefault != 0) co_await Scroll(material);
        co_await Rest(delayTime);
    }
}

Task<> UVStreamController02::Scroll(MaterialDrawer& material) {
    material.SetFloat("_UVRotation", rotationSetting);
    material.SetFloat("_RefStrength", refStrength);
    for (Vec2 offset{x.offsetStart, y.offsetStart};;) {
        material.SetTextureOffset(textureName, offset);
        co_await NextFrame();
        // Tested after the frame, so the step that passes the end is still drawn. An axis that
        // arrives first stays where it is until the other has arrived too.
        if (x.IsFinishedAt(offset.x) && y.IsFinishedAt(offset.y)) co_return;
        if (!x.IsFinishedAt(offset.x)) offset.x += x.Speed() * DeltaTime();
        if (!y.IsFinishedAt(offset.y)) offset.y += y.Speed() * DeltaTime();
    }
}

void UVStreamController02::Describe(Fields& fields) {
    fields.Add("TextureName", textureName).Add("delayTime", delayTime);
    fields.Add("xoffsetStart", x.offsetStart)
        .Add("xoffsetEnd", x.offsetEnd)
        .Add("xSpeedDefault", x.speedDefault);
    fields.Add("yoffsetStart", y.offsetStart)
        .Add("yoffsetEnd", y.offsetEnd)
        .Add("ySpeedDefault", y.speedDefault);
    fields.Add("RotationSetting", rotationSetting).Add("refStrength", refStrength);
}

// -- UVStreamMain

Task<> UVStreamMain::Run(MaterialDrawer& material) {
    // Runs beside the loop below, which never returns, and so has to be started before it.
    if (mapTillingToScale && scaleParent) StartRoutine(FollowScale(material));
    for (;;) {
        // Only x ends a pass; y just moves along. At the default speed of 0.5 a pass from 0 takes
        // about two seconds. With an x speed of 0 and x below 1 the pass doesn't end, and y
        // streams on without a rest.
        for (; speed.x >= 0 ? offset.x < 1 : offset.x > -1; offset += speed * DeltaTime()) {
            material.SetTextureOffset(textureName, offset);
            co_await NextFrame();
        }
        // Also from exactly 1, where it would stand for ever.
        offset = {std::fmod(offset.x, 1.f), std::fmod(offset.y, 1.f)};
        co_await Rest(interval);
    }
}

Task<> UVStreamMain::FollowScale(MaterialDrawer& material) {
    for (;;) {
        material.SetTextureScale(textureName, scaleParent->LocalScale().Flat());
        co_await NextFrame();
    }
}

void UVStreamMain::Describe(Fields& fields) {
    fields.Add("TextureName", textureName).Add("interval", interval);
    fields.Add("XSpeed", speed.x).Add("YSpeed", speed.y).Add("XOffset", offset.x).Add("YOffset", offset.y);
    fields.Add("mapTillingToScale", mapTillingToScale).Add("scaleParent", scaleParent);
}

}  // namespace game
