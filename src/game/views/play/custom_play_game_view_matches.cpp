// What the play view shows of matches, of the special pieces that they make, and of shuffles.

#include "board/model/rules/shuffle.h"
#include "engine/motion/object_tweens.h"
#include "game/board/pieces/custom_normal_piece.h"
#include "game/board/setup/game_parameters_manager.h"
#include "game/ui/widgets/effect_handler.h"
#include "game/ui/widgets/haptic_helper.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"
#include "game/views/collectors/custom_collect_color_lock_view.h"
#include "game/views/custom_entity_view.h"
#include "game/views/play/custom_play_game_view.h"
#include "game/views/play/game_listener.h"
#include "game/views/play/moves_panel.h"

#include <algorithm>
#include <array>
#include <cmath>

#include <fmt/format.h>

namespace game {

using namespace engine;

void CustomPlayGameView::OnMatch(board::Tile& selectedTile, std::span<board::Tile* const> matchedTiles) {
    HapticHelper::VibrateLevel2();
    // The tapped tile isn't among the others.
    const int groupSize = std::clamp(static_cast<int>(matchedTiles.size()) + 1, 2, 9);
    // Four other tiles and the tapped one play match5. The clamp keeps larger groups at match9.
    SFXSoundIntervalHelper::Play(fmt::format("match{}", groupSize), 0.7f);
    PlayGameView::OnMatch(selectedTile, matchedTiles);
    // Compares the tiles without the tapped one: a minimum of 4 is met by a group of five.
    const bool comesTogether =
        static_cast<int>(matchedTiles.size()) >= Controller().Initializer().MinimumViewMatchEventCount();
    if (!comesTogether) return;
    // Kept for OnCollectEntity, which lets cubes from these tiles set out at the tapped one. The
    // selected tile is added to the list because it isn't in matchedTiles.
    pivotTile = &selectedTile;
    gatheredTiles.assign(matchedTiles.begin(), matchedTiles.end());
    gatheredTiles.push_back(&selectedTile);
    // Runs on its own, so the match goes on being handled while the pause lasts.
    Start(InputLockAsync());
}

Task<> CustomPlayGameView::InputLockAsync() {
    // Lasts until the coroutine ends, so the group is forgotten before the board moves on.
    const BoardPause pause(Play());
    // The parameter is in milliseconds: 300 waits 0.3 seconds.
    co_await Delay(GameParametersManager::Instance().matchDelay * 0.001);
    // All that is collected of the group has set out. What is hit on these tiles from now on was never in it.
    gatheredTiles.clear();
}

Task<> CustomPlayGameView::OnMakeEntity(board::Tile& parentTile, board::Entity& madeEntity,
                                        board::MakeEntityReason reason) {
    // The other tiles hear of the entity only if it has a view here. The base class handles the
    // making in either case.
    if (GetEntityView(parentTile, madeEntity)) {
        for (board::TileView* view : AllTileViews())
            view->OnMakeOtherEntity(parentTile, madeEntity);
    }
    return PlayGameView::OnMakeEntity(parentTile, madeEntity, reason);
}

Task<> CustomPlayGameView::OnConvert(board::Tile& tile, board::Entity& entity,
                                     board::Entity* previousEntity) {
    // The old view goes first, if it is still there, so that it isn't seen beneath the new one.
    if (previousEntity && GetEntityView(tile, *previousEntity))
        GetTileView(tile)->DestroyEntityView(*previousEntity);
    if (auto* const view = dynamic_cast<CustomEntityView*>(GetEntityView(tile, entity)))
        view->AnimateMakeEntity();
    // The animation is started but not waited for, so the caller can go on while it plays.
    return {};
}

Task<> CustomPlayGameView::OnSendBooster(board::Tile& tile, double seconds) {
    SFXSoundIntervalHelper::Play("booster_move", 0.7f);
    SceneObject& parent = EffectParent();
    // Converted from the world to the effect parent's coordinates, in which the star is placed and
    // the curve runs.
    const Vec3 from = parent.PointFromWorld(movesPanel->MoveLeftTransform().WorldPosition());
    const EffectHolder star(EffectHandler::CreateEffect("MoveTrail", parent, from));
    if (star) RotateBy(star->Object(), 360, seconds);
    const Vec3 to = GetTilePosition(tile);
    // Out to the side first, so that the stars of many moves fan out.
    const Vec3 bend{to.x, from.y, 0};
    // From (0, 400) to (200, -100) the curve bends towards (200, 400). Without a star there is
    // nothing to wait for, and the task ends early.
    if (star) co_await CurveLocal(star->Object(), from, bend, to, seconds).SetEase(Ease::InOutSine);
}

// Specials that appear one after another climb in waves, along the notes that all sounds keep to: twenty of
// them end two octaves up.
float CustomPlayGameView::PitchOfNextSpecial() {
    constexpr double pause = 1;
    constexpr std::array semitones{0, 2, 4, 7, 9};
    const double now = FrameLoop::Current().Time();
    // A special less than a second after the last one continues the row, and a longer gap starts
    // again at the lowest note. The time is renewed by each special, so a row can last much longer
    // than a second.
    specialsInRow = now - lastSpecialAt < pause ? specialsInRow + 1 : 0;
    lastSpecialAt = now;
    // Four specials climb one note at a time, and the next four start two notes higher: 0 1 2 3,
    // then 2 3 4 5. The cap of 10 is reached by the nineteenth.
    const int note = std::min(specialsInRow % 4 + specialsInRow / 4 * 2, 10);
    // Five notes make an octave. Note 7 is 12 + 4 = 16 semitones, a pitch of about 2.52; note 10
    // is 24 semitones, a pitch of 4.
    return std::exp2(static_cast<float>(note / 5 * 12 + semitones[note % 5]) / 12);
}

Task<> CustomPlayGameView::OnCreateBooster(board::Tile& tile, board::Entity& entity,
                                           board::Entity* previousEntity, board::CreateBoosterReason) {
    HapticHelper::VibrateLevel2();
    SFXSoundIntervalHelper::Play("specialshow", 1, false, PitchOfNextSpecial());
    EffectHandler::CreateEffect("MergeParticle", EffectParent(), GetTilePosition(tile));
    return OnConvert(tile, entity, previousEntity);
}

Task<> CustomPlayGameView::OnChangeColor(board::Tile& tile, board::Entity& changedEntity) {
    // Asks the views on the whole board, not just those of this tile, since an entity elsewhere
    // may react to the changed colour.
    for (const board::TileView* tileView : AllTileViews()) {
        for (board::EntityView* view : tileView->EntityViews()) {
            if (auto* const own = dynamic_cast<CustomEntityView*>(view))
                own->OnChangeColor(tile, changedEntity);
        }
    }
    return PlayGameView::OnChangeColor(tile, changedEntity);
}

// -- what blockers collect

board::ViewHolder CustomPlayGameView::CreateEntityViewForCollect(board::Entity& entity,
                                                                 const board::Tile& startTile) {
    const board::ColorIndex color = entity.GetColor();
    // An entry is made for the first cube of a colour and used again by later ones. References
    // into a std::map stay valid when other colours are added, so cubes in flight aren't
    // disturbed.
    return CreateFlyingView(flyingCubes.try_emplace(color.Value(), color).first->second, startTile);
}

Task<> CustomPlayGameView::OnCollectEntity(board::Tile& startTile, board::Entity& entity,
                                           board::Tile& endTile, board::Entity& collectEntity, int,
                                           int order) {
    // Decided before the first wait, so it doesn't matter that InputLockAsync clears the list
    // during the flight.
    const bool isGathered = std::ranges::count(gatheredTiles, &startTile) > 0;
    const board::ViewHolder cube = CreateEntityViewForCollect(entity, isGathered ? *pivotTile : startTile);
    SceneObject& object = cube->Object();
    // The order serves as depth and is kept to the end of the flight, so cubes on the same path
    // don't share one depth.
    const auto depth = static_cast<float>(order);
    object.SetLocalPosition({object.LocalPosition().Flat(), depth});

    // Null for collectors of another kind, which are reached at their tile. A handle, because the
    // jar may be gone when the cube arrives.
    const Handle<CustomCollectColorLockView> jam =
        dynamic_cast<CustomCollectColorLockView*>(GetEntityView(endTile, collectEntity));
    const Vec3 goal = jam ? CameraOffset().PointFromWorld(jam->GetJamTransform().WorldPosition())
                          : GetTilePosition(endTile);
    // Into a jar all take as long, so that they drop in one by one.
    const GameParametersManager& parameters = GameParametersManager::Instance();
    const MinMaxParameter& duration = parameters.missionMoveRandomDuration;
    const bool isForJam = collectEntity.Index() == board::EntityIndex::COLLECT_COLOR_LOCK;
    // A longest duration of 1 gives 0.7 seconds for a jar, and other collectors take a random
    // value from the range.
    const double seconds = 0.7 * (isForJam ? duration.max : duration.Any());
    // An unknown name in the parameters falls back to InOutQuad.
    const Ease ease = EaseFromName(parameters.missionMoveEase).value_or(Ease::InOutQuad);
    Sequence flight;
    flight.Insert(0, MoveLocal(object, {goal.Flat(), depth}, seconds).SetEase(ease));
    // Shrinks in the last tenth of the way: in a flight of 0.7 seconds from 0.63 on.
    flight.Insert(seconds * 0.9, ScaleTo(object, 0.6f, seconds * 0.1));
    // From one tile they set out one after another.
    if (isGathered) flight.SetDelay(order * 0.1);
    // The jar reacts only after this wait, when the cube has landed.
    co_await flight;
    if (jam) jam->ShowGetAnimation();
}

// -- swaps and shuffles

static float GetRotation(const board::Tile& from, const board::Tile& to) {
    // The angle for the swipe effect. A difference in Y decides before one in X, and a tile paired
    // with itself gives 0.
    if (to.Y() != from.Y()) return to.Y() > from.Y() ? 0 : 180;
    if (to.X() != from.X()) return to.X() > from.X() ? 90 : 270;
    return 0;
}

Task<> CustomPlayGameView::OnSwap(board::Tile& from, board::Tile& to, board::SwapReason reason) {
    CreateEffect("BlockSwipe", from, GetRotation(from, to));
    return PlayGameView::OnSwap(from, to, reason);
}

Task<> CustomPlayGameView::OnShuffle(std::span<const board::ShuffleHistory> shuffleHistories,
                                     board::ShuffleReason reason) {
    // The listener hears of the shuffle half a second before the sound and the movement start.
    listener->OnShuffle();
    co_await Delay(0.5);
    SFXSoundIntervalHelper::Play("shuffle");
    co_await PlayGameView::OnShuffle(shuffleHistories, reason);
}

Tween CustomPlayGameView::MoveShuffledView(board::EntityView& view) {
    // Out of the board's mask for the way, which may lead over holes.
    view.ResetRenderers("GameEffect");
    // The target is the local origin, so the view slides to the place of whatever parent it has by
    // now.
    Tween slide = MoveLocal(view.Object(), {}, 1);
    // The view is captured by reference and must outlive the slide. The ordinary layer returns
    // only on completion.
    return slide.SetEase(Ease::InOutBack).OnComplete([&view] { view.ResetRenderers("Game"); });
}

}  // namespace game
