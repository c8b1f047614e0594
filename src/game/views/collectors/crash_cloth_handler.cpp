/*
 * Sizes the roll by the lock's group and runs it as one sequence: up across the cloth, then
 * tilting and falling. Show expects the object in the middle of the group, as it works out the
 * start and end from there.
 */
#include "game/views/collectors/crash_cloth_handler.h"

#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "game/board/pieces/collectors/custom_collect_color_lock.h"
#include "game/board/setup/custom_game_initializer.h"

namespace game {

using namespace engine;

void CrashClothHandler::Show(const CustomCollectColorLock& lock) {
    // The roll is measured so that a tile is 1.23 wide: it must be as wide as its cloth.
    constexpr float unit = CustomGameInitializer::tileWidth / 1.23f;
    const float rise = 1.25f * unit * static_cast<float>(lock.Height());
    // Half the rise below the middle is the bottom edge, and the full rise from there ends at the
    // top.
    const Vec3 bottom = Object().LocalPosition() - Vec3{0, rise / 2};
    Object().SetLocalPosition(bottom);
    Object().SetLocalAngle(0);
    sprite->SetSize({1.23f * unit * static_cast<float>(lock.Width()), 0.66f * unit});

    const double windingSeconds = 0.1 * lock.Height();
    Sequence drop;
    // For a height of 3 the roll climbs for 0.3 s; from 0.4 s it tilts and drops. The climb is
    // over before the drop takes hold of the same axis.
    drop.Insert(0, MoveLocal(Object(), Axis::Y, bottom.y + rise, windingSeconds));
    drop.Insert(windingSeconds + 0.1, RotateTo(Object(), -30, 0.5));
    drop.Insert(windingSeconds + 0.1, MoveWorld(Object(), Axis::Y, -40 * unit, 2));
}

void CrashClothHandler::Describe(Fields& fields) {
    fields.Add("sprite", sprite).Add("SizeX", sizeX).Add("SizeY", sizeY).Add("PosY", posY);
}

}  // namespace game
