/*
 * Shows one tile of a jam's cloth and, on the tile that carries it, the jar with its count.
 * Prepare sets what stays the same, such as colour, cloth sprites and the name of the burst
 * effect; Redraw refreshes the count and the jar's place on each update. On destruction the tiles
 * of a group run the same waits, so the jar's burst and the rolling of the cloth keep step without
 * talking to each other.
 */
#include "game/views/collectors/custom_collect_color_lock_view.h"

#include "board/view/play_game_view.h"
#include "engine/core/frame_loop.h"
#include "engine/motion/animator.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "game/board/pieces/collectors/custom_collect_color_lock.h"
#include "game/board/setup/custom_game_initializer.h"
#include "game/ui/widgets/animator_constant.h"
#include "game/ui/widgets/effect_handler.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"
#include "game/views/collectors/crash_cloth_handler.h"
#include "game/views/joined/joints.h"

#include <fmt/format.h>

namespace game {

using namespace engine;

namespace {

// `colorName` is the ending of the burst effect's name, and `textColor` tints the count.
struct JamDrawInfo {
    const char* spriteName;
    Color textColor;
    const char* colorName;
};

constexpr Color Ink(float red, float green, float blue) {
    return {red / 255, green / 255, blue / 255, 1};
}

constexpr JamDrawInfo jamOfAnyColor{"mission_jam", white, "Red"};
// Looked up by the value of the colour index, so the order of the rows matters: value 2 draws the
// green jar.
constexpr std::array<JamDrawInfo, 6> jamDrawInfos{{
    {"blocker_jam_r", Ink(95, 7, 2), "Red"},
    {"blocker_jam_y", Ink(124, 32, 0), "Yellow"},
    {"blocker_jam_g", Ink(14, 72, 0), "Green"},
    {"blocker_jam_b", Ink(9, 60, 126), "Blue"},
    {"blocker_jam_p", Ink(84, 0, 99), "Purple"},
    {"blocker_jam_o", Ink(124, 32, 0), "Orange"},
}};

// Offsets count half tiles, so that the middle of an even number of tiles can be given too: a
// Column of 3 is one and a half tile widths.
Vec2 FromHalfTiles(board::Coordinate offset) {
    return {static_cast<float>(offset.Column) * CustomGameInitializer::tileWidth / 2,
            static_cast<float>(offset.Row) * CustomGameInitializer::tileHeight / 2};
}

}  // namespace

const CustomCollectColorLock& CustomCollectColorLockView::Lock() const {
    // The cast is unchecked, so this view may only be used for a CustomCollectColorLock.
    return static_cast<const CustomCollectColorLock&>(Entity());
}

// -- looks

void CustomCollectColorLockView::Prepare(board::Tile* tile, board::DrawMode) {
    // OnDestroyEntity squeezes the cloth to a height of 0; without this a view used again would
    // stay flat.
    tsMain->SetLocalScale(1);
    SetJarColor();
    // In the mission display there's no cloth to join with neighbours, only the jar.
    if (!IsInMission()) {
        SetSprite(tile);
        SetSpriteMainsPosition();
    }
    Redraw();
    animator->Play(AnimatorConstant::Idle);
}

void CustomCollectColorLockView::OnUpdate(board::Tile* tile, board::Entity& entity,
                                          board::Layer visibleMaxLayer) {
    CustomEntityView::OnUpdate(tile, entity, visibleMaxLayer);
    Redraw();
}

void CustomCollectColorLockView::SetJarColor() {
    const board::ColorIndex color = Lock().Color();
    // These two have no row in the table and must be sorted out before the lookup.
    const bool isOpen = color == board::ColorIndex::NONE || color == board::ColorIndex::RANDOM;
    const JamDrawInfo& info =
        isOpen ? jamOfAnyColor
               : jamDrawInfos.at(NearestDrawn("colour", color.Value(), 0, jamDrawInfos.size() - 1));
    spriteJam->SetSprite(info.spriteName);
    spriteGoal->SetSprite(info.spriteName);
    textDurability->SetTint(info.textColor);
    effectName = fmt::format("CrashCustomCollect_{}", info.colorName);
}

void CustomCollectColorLockView::SetSprite(const board::Tile* tile) {
    // The sprite's name joins the part found from the neighbours with the quadrant's name.
    // `spriteMains` must hold a sprite for each of `quadrants`, in the same order; `at` throws if
    // there are too few.
    const Joints joints = Joints::OfGroup(tile, Lock());
    for (size_t i = 0; const Quadrant& quadrant : quadrants)
        spriteMains.at(i++)->SetSprite(fmt::format("cloth_{}_{}", joints.Part(quadrant), quadrant.name));
}

void CustomCollectColorLockView::SetSpriteMainsPosition() {
    // The icon for placement stands alone, so it's drawn like the top tile of a cloth.
    const bool isTop = Lock().IsTop() || DrawMode() == board::DrawMode::EDITOR_FOR_PLACEMENT;
    PlaceTopQuadrants(*spriteMains.front(), *spriteMains.back(), isTop ? 1.3f : 1,
                      -tsMain->LocalPosition().y);
}

void CustomCollectColorLockView::Redraw() {
    SetDurability();
    ShowEditorNumber(*textGroup, Lock().Group());
}

void CustomCollectColorLockView::SetDurability() {
    const bool isIcon = DrawMode() == board::DrawMode::EDITOR_FOR_PLACEMENT;
    // In the game only the tile with the jar shows it. The placement icon has it in any case, and
    // the other modes show it while there's durability left.
    goJam->SetActive(DrawMode() == board::DrawMode::GAME ? Lock().OnJam() : isIcon || Durability() > 0);
    goJam->SetLocalPosition(isIcon ? Vec2() : FromHalfTiles(Lock().JarOffset()));
    goJam->SetLocalScale(isIcon ? 0.5f : 0.7f);
    textDurability->SetText(std::to_string(Durability()));
}

// -- what happens

void CustomCollectColorLockView::ShowGetAnimation() {
    // Cubes come in quick succession, and each is to be seen.
    animator->PlayFromStart(AnimatorConstant::Get);
    SFXSoundIntervalHelper::Play("jam_match");
}

Task<> CustomCollectColorLockView::OnDestroyEntity(board::PlayGameView& playView, board::Ignored ignored) {
    // Without effects the task ends at once, with none of the waits below.
    if (ignored.Has(board::Ignore::Effect)) co_return;
    if (Lock().OnJam()) {
        animator->Play(AnimatorConstant::Off);
        PlayHitSound("jam_break");
    }
    // Outside the condition on purpose: tiles without the jar must wait as well, or their cloth
    // would roll up before the jar has burst.
    co_await Delay(1);
    if (Lock().OnJam()) {
        animator->Play(AnimatorConstant::Idle);
        // The jar is hidden, but its object still marks the place for the effect.
        goJam->SetActive(false);
        CreateEffectAt(playView, effectName, *goJam);
        ShowCrashCloth(playView);
    }
    // Each row starts later by its scroll count: with 3 it begins after 0.237 s and is flat 0.1 s
    // later. The tween isn't awaited itself; the wait below holds the task open meanwhile.
    ScaleTo(*tsMain, {1, 0, 1}, 0.1).SetDelay(Lock().ScrollCount() * 0.079);
    co_await Delay(0.7);
}

void CustomCollectColorLockView::ShowCrashCloth(board::PlayGameView& playView) {
    SceneObject& parent = playView.EffectParent();
    // The jar may stand anywhere on its cloth.
    const Vec3 middle =
        parent.PointFromWorld(Object().WorldPosition()) + Vec3(FromHalfTiles(Lock().MiddleOffset()));
    EffectHandler* const effect = EffectHandler::CreateEffect("CrashCloth", parent, middle);
    // Without the effect, or without a CrashClothHandler on it, the roll is left out and the
    // destruction goes on.
    if (auto* const cloth = effect ? effect->Object().Get<CrashClothHandler>() : nullptr) cloth->Show(Lock());
}

void CustomCollectColorLockView::Describe(Fields& fields) {
    CustomEntityView::Describe(fields);
    fields.Add("textGroup", textGroup)
        .Add("tsMain", tsMain)
        .Add("spriteMains", spriteMains)
        .Add("goJam", goJam)
        .Add("spriteJam", spriteJam)
        .Add("spriteGoal", spriteGoal)
        .Add("textDurability", textDurability)
        .Add("animator", animator);
}

}  // namespace game
