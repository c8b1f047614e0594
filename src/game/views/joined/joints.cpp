/*
 * Names the shape of a tile's outline quadrant by quadrant, from the joined neighbours, and sizes
 * the two upper quadrant sprites.
 */
#include "game/views/joined/joints.h"

#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/scene_object.h"
#include "game/board/setup/custom_game_initializer.h"

namespace game {

bool Joints::HasNotch(const Quadrant& quadrant) const {
    return Has(quadrant.vertical) && Has(quadrant.horizontal) && !Has(quadrant.diagonal);
}

std::string_view Joints::Part(const Quadrant& quadrant) const {
    if (Has(quadrant.vertical)) return Has(quadrant.horizontal) ? "inner" : "vertical";
    return Has(quadrant.horizontal) ? "horizontal" : "corner";
}

std::string Joints::PartWithTurn(const Quadrant& quadrant) const {
    // With UP and UP_LEFT joined but not LEFT, the top left quadrant gives
    // "vertical_corner_inner"; without UP_LEFT it is plain "vertical".
    const bool turns = Has(quadrant.vertical) != Has(quadrant.horizontal) && Has(quadrant.diagonal);
    return std::string(Part(quadrant)) + (turns ? "_corner_inner" : "");
}

void PlaceTopQuadrants(engine::SpriteDrawer& left, engine::SpriteDrawer& right, float stretch, float base) {
    const engine::Vec2 size{CustomGameInitializer::tileWidth * 0.5f,
                            CustomGameInitializer::tileHeight * 0.5f * stretch};
    left.SetSize(size);
    // The centre rises by half the height, so the lower edge stays on base: with a stretch of 1.25
    // the sprite is 0.625 of a tile high and its centre lies 0.3125 above base.
    left.Object().SetLocalPosition({-size.x / 2, base + size.y / 2});
    right.SetSize(size);
    right.Object().SetLocalPosition({size.x / 2, base + size.y / 2});
}

}  // namespace game
