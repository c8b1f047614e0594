// What the timed events bring to the board, and the marks of what they count there.

#include "board/model/controller/then.h"
#include "engine/core/random.h"
#include "engine/graphics/units.h"
#include "engine/motion/object_tweens.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"
#include "game/views/play/custom_play_game_view.h"
#include "game/views/play/event_effects.h"
#include "game/views/play/game_listener.h"

namespace game {

using namespace engine;

// Opens the basket first, then lets the boosters jump out together and ends when the jumps have.
// Without a basket effect the jumps still take place.
Task<> CustomPlayGameView::CreatePicnicBasketEffect(std::span<board::Tile* const> end,
                                                    std::span<board::Entity* const> createdEntity) {
    // Copied before the first wait, because the spans only point into the caller's storage, which
    // may be gone when the coroutine resumes.
    const std::vector<board::Tile*> tiles(end.begin(), end.end());
    const std::vector<board::Entity*> boosters(createdEntity.begin(), createdEntity.end());
    const Vec3 middle = EffectParent().PointFromWorld({});
    if (EffectHandler* const basket =
            EffectHandler::CreateEffect("WinningStreakBooster", EffectParent(), middle)) {
        Task<> opened =
            basket->Object().Get<WinningStreakBoosterEffect>()->ShowAnimation(listener->PicnicBasketCount());
        co_await opened;
    }
    SFXSoundIntervalHelper::Play("booster_move");
    board::TaskGroup jumps;
    // Pairs tile and booster by index and stops at the shorter list: three tiles and two boosters
    // make two jumps.
    for (size_t i = 0; i < std::min(tiles.size(), boosters.size()); ++i)
        jumps.Add(JumpFromBasket(middle, *tiles[i], *boosters[i]));
    co_await jumps.End();
}

// Only a picture: the board puts the booster there afterwards.
Task<> CustomPlayGameView::JumpFromBasket(Vec3 basket, board::Tile& tile, board::Entity& booster) {
    // Held in the coroutine until the jump is over, so that the picture lasts as long as its
    // flight.
    const board::ViewHolder flying = CreateFlyingView(booster, tile);
    flying->ResetRenderers("GameEffect");
    SceneObject& object = flying->Object();
    const Vec3 goal = GetTilePosition(tile);
    const auto chance = [] { return static_cast<float>(Random::Shared().NextDouble()); };
    // Starts up to half a unit to either side of the basket's middle and 2.5 to 3 units above it,
    // so that the boosters don't leave from one point.
    const Vec2 opening = Vec2{chance() - 0.5f, 2.5f + chance() / 2} * worldUnit;
    object.SetLocalPosition({basket.Flat() + opening, -1});
    object.SetLocalScale(1.4f);
    Sequence jump;
    jump.SetEase(Ease::Linear);
    // The height is half the flat distance from basket to tile, so a tile 400 away gives a jump of
    // 200.
    jump.Insert(0, JumpLocal(object, goal, (goal - basket).Flat().Length() / 2, 1, 0.4));
    // Shrinks from 0.35 to 0.45 seconds, across the landing at 0.4. With the interval the whole
    // jump takes 0.5 seconds.
    jump.Insert(0.35, ScaleTo(object, 1, 0.1)).AppendInterval(0.05);
    co_await jump;
}

void CustomPlayGameView::CreateZazoviZarerEffect(board::Tile& tile) {
    if (EffectHandler* const effect = CreateEffect("ZazoviZarerEffect", tile))
        effect->Object().Get<ZazoviZarerEffect>()->Play();
}

void CustomPlayGameView::CreateVuzezAriroEffect(board::Tile& tile) {
    EffectHandler* const effect = CreateEffect("PlayBone", tile);
    // Does nothing when the effect wasn't created or doesn't carry the component.
    if (auto* const bone = effect ? effect->Object().Get<PlayBoneEffectHandler>() : nullptr) bone->Play();
}

}  // namespace game
