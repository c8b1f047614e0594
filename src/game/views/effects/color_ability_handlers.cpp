/*
 * Handles abilities that depend on a colour, and rainbows that start without one. Colour values
 * index two parallel tables, one for fragment sprites and one for bomb effects, with HasColorName
 * guarding both. HitSameColorAbilityHandler lets fragments fly to the tiles before it hits them,
 * the rhombus bomb spreads its hits through HitOutward, and the merge rainbow changes its origin
 * and then goes the way of the random one.
 */
#include "game/views/effects/color_ability_handlers.h"

#include "board/abilities/spreading_explosion_abilities.h"
#include "engine/core/frame_loop.h"
#include "engine/core/random.h"
#include "engine/graphics/units.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "game/board/boosters/custom_hit_abilities.h"
#include "game/views/effects/effect_game_view.h"
#include "game/views/effects/heading.h"
#include "game/views/effects/rainbow_animator.h"

#include <array>
#include <deque>

namespace game {

using namespace engine;

namespace {

// The position is the colour's value, and EFFECT_NAMES must keep the same order and length, for
// HasColorName checks against this table alone.
constexpr std::array colorNames{"red", "yellow", "green", "blue", "purple", "orange"};

struct EffectInfo {
    const char* normalEffectName;
    const char* bigEffectName;
};

// Of a bomb, in the same order.
constexpr EffectInfo EFFECT_NAMES[]{
    {"CrashBombRed", "CrashBombRedBig"},       {"CrashBombYellow", "CrashBombYellowBig"},
    {"CrashBombGreen", "CrashBombGreenBig"},   {"CrashBombBlue", "CrashBombBlueBig"},
    {"CrashBombPurple", "CrashBombPurpleBig"}, {"CrashBombOrange", "CrashBombOrangeBig"}};

bool HasColorName(board::ColorIndex color) {
    return color.IsRealColor() && static_cast<size_t>(color.Value()) < colorNames.size();
}

// By which something upright is turned to point that way.
float GetAngle(Vec2 from, Vec2 to) {
    return HeadingOf(to - from) - uprightHeading;
}

void FlyFragment(SceneObject& fragment, Vec2 from, Vec2 to) {
    // Spreads the fragments sideways, as they share an origin: a draw of 0.75 shifts one by a
    // quarter of worldUnit.
    from.x += (static_cast<float>(Random::Shared().NextDouble()) - 0.5f) * worldUnit;
    const Vec2 top = from + Vec2{0, 2.5f * worldUnit};
    fragment.SetLocalPosition(from);
    Sequence flight;
    flight.Insert(0, MoveLocal(fragment, top, 0.3));
    // The turn is measured from the top of the rise, where the flight to the tile begins. It
    // starts 0.2 seconds before that flight, so the fragment is already turning when it sets off.
    flight.Insert(0.3, RotateTo(fragment, GetAngle(top, to), 0.8));
    flight.Insert(0.5, MoveLocal(fragment, to, 0.5));
}

}  // namespace

std::string HitSameColorAbilityHandler::ColorToString(board::ColorIndex color) {
    // A colour without a name falls back to the first entry, red, so the index stays within the
    // table.
    return colorNames[HasColorName(color) ? static_cast<size_t>(color.Value()) : 0];
}

Task<> HitSameColorAbilityHandler::HandleAbility(FiredAbility fired) const {
    // Casting to a reference throws std::bad_cast if the ability is of another kind.
    const auto& ability = dynamic_cast<const CustomHitSameColorAbility&>(fired.ability);
    if (ability.Type() == CustomHitSameColorAbility::TYPE::JAMJAR) {
        // Passes a copy of fired, since its tiles and callback are needed for the hits afterwards.
        // Types other than JAMJAR skip the flight and hit at once.
        Task<> flown = PerformPower(fired, ability.Color());
        co_await flown;
    }
    for (board::Tile* tile : fired.affectedTiles)
        fired.onTileComplete(*tile);
}

Task<> HitSameColorAbilityHandler::PerformPower(FiredAbility fired, board::ColorIndex color) {
    // The holders are kept until the wait below is over. A deque does not move its elements as it
    // grows at the end.
    std::deque<EffectHolder> fragments;
    for (const board::Tile* tile : fired.affectedTiles) {
        const EffectHolder& fragment =
            fragments.emplace_back(fired.view.CreateEffect("Fragments", fired.Origin()));
        if (!fragment) continue;
        SceneObject& object = fragment->Object();
        object.Get<SpriteDrawer>()->SetSprite("block_candyjar_particle_" + ColorToString(color));
        FlyFragment(object, object.LocalPosition().Flat(), fired.view.GetTilePosition(*tile).Flat());
    }
    // The flight to the tile starts at 0.5 and lasts 0.5, so the fragments arrive just as this
    // ends and the hits begin.
    co_await Delay(1);
}

Task<> RemoveRhombusBombWithSpreadAbilityHandler::HandleAbility(FiredAbility fired) const {
    const auto& bomb = dynamic_cast<const board::RemoveRhombusBombWithSpreadAbility&>(fired.ability);
    // A colour without a name gets no picture, but its tiles are hit all the same.
    if (HasColorName(bomb.Color())) {
        const EffectInfo& info = EFFECT_NAMES[static_cast<size_t>(bomb.Color().Value())];
        fired.view.CreateEffect(bomb.ExplosionRange() == 3 ? info.bigEffectName : info.normalEffectName,
                                fired.Origin());
    }
    return HitOutward(std::move(fired), 1);
}

Task<> RainbowByMergeAbilityHandler::HandleAbility(FiredAbility fired) const {
    // Makes the second target the origin and drops the others. at() throws std::out_of_range if
    // there are fewer than two.
    fired.targetTiles = {fired.targetTiles.at(1)};
    // The handler is a temporary, gone before the returned task has to end, so that coroutine must
    // not use its own object after a wait.
    return RainbowRandomAbilityHandler().HandleAbility(std::move(fired));
}

Task<> RainbowRandomAbilityHandler::HandleAbility(FiredAbility fired) const {
    // The ability itself is not asked for a colour: the animator gets NONE.
    RainbowHitAnimator animator(std::move(fired), board::ColorIndex::NONE);
    co_await animator.Animate();
}

}  // namespace game
