/*
 * Places the tools on the board and turns the moments of their animations into sound, vibration,
 * shaking and the hit that the waiting task needs. HandleBoosterAnimation sets a tool up and
 * suspends; the operations named in Describe are there for the animation to call, and one of them
 * signals the hit. OnFinishAnimation sends the tool back and undoes what its setup changed on the
 * page. Where a view is kept, it is in a handle that is checked before use, since the view may go
 * first.
 */
#include "game/play/boosters/tool_animation_handlers.h"

#include "board/model/grid/tile.h"
#include "engine/graphics/units.h"
#include "engine/motion/animator.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/economy/boosters/booster_handler.h"
#include "game/meta/economy/boosters/booster_info.h"
#include "game/play/masks/mask_handler.h"
#include "game/ui/widgets/haptic_helper.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"
#include "game/views/play/custom_play_game_view.h"

namespace game {

// -- the scoop

engine::Task<> HammerAnimationHandler::HandleBoosterAnimation(CustomPlayGameView& view,
                                                              std::vector<board::Tile*> tiles) {
    gameView = &view;
    // An empty list throws here, and so does a tile that isn't drawn.
    const engine::Vec3 place = PlaceOf(view, *tiles.at(0));
    Object().SetWorldPosition(place);
    // It swings in from the left, where the screen may end.
    const bool isMirrored = place.x < -2.5f * engine::worldUnit;
    // At an x of -3 world units the tool is flipped and swings in from the right; at -2, or at
    // exactly -2.5, it is not.
    Object().SetLocalScale({isMirrored ? -1.0f : 1.0f, 1, 1});
    co_await WaitForHit();
}

// Adds vibration and sound to OnUseAbility, which an animation can also call by itself. Either one
// signals the hit.
void HammerAnimationHandler::OnUseHammer() {
    HapticHelper::VibrateRepeat(3, HapticHelper::Interval::Short, HapticHelper::Power::Medium);
    SFXSoundIntervalHelper::Play("item_scoop");
    OnUseAbility();
}

void HammerAnimationHandler::OnUseAbility() {
    if (gameView) gameView->ShakeBoard();
    SignalHit();
}

void HammerAnimationHandler::OnFinishAnimation() {
    BoosterAnimationHandler::OnFinishAnimation();
    PutBackButton(BoosterType::HAMMER);
}

void HammerAnimationHandler::Describe(engine::Fields& fields) {
    BoosterAnimationHandler::Describe(fields);
    fields.Operation("OnUseHammer", [this] { OnUseHammer(); }).Operation("OnUseAbility", [this] {
        OnUseAbility();
    });
}

// -- the rolling pin and the pastry bag

engine::Task<> HoneyBrushAnimationHandler::HandleBoosterAnimation(CustomPlayGameView& view,
                                                                  std::vector<board::Tile*> tiles) {
    gameView = &view;
    // A row tool starts at the left end, whichever tile was chosen: from the fourth tile of an
    // unbroken row it steps left three times. A column tool keeps the x of its tile and starts at
    // height 0.
    const bool isRow = line == Line::HORIZONTAL;
    const board::Tile* start = tiles.at(0);
    while (isRow && start->Left())
        start = start->Left();
    engine::Vec3 place = PlaceOf(view, *start);
    if (!isRow) place.y = 0;
    Object().SetWorldPosition(place);
    // co_await binds tighter than &&, so a column waits for its hit too. The second sound is for a
    // row whose tool is still there.
    if (co_await WaitForHit() && isRow) SFXSoundIntervalHelper::Play("item_rollingpin2");
}

// This moment is only seen, heard and felt; the hit itself comes from CanUseAbility. A column tool
// returns before the board shakes.
void HoneyBrushAnimationHandler::OnHitTile() {
    HapticHelper::VibrateRepeat(6, HapticHelper::Interval::Medium, HapticHelper::Power::Medium);
    if (line == Line::VERTICAL) return SFXSoundIntervalHelper::Play("item_pastrybag");
    SFXSoundIntervalHelper::Play("item_rollingpin1");
    if (gameView) gameView->ShakeBoard();
}

void HoneyBrushAnimationHandler::OnFinishAnimation() {
    BoosterAnimationHandler::OnFinishAnimation();
    PutBackButton(line == Line::HORIZONTAL ? BoosterType::HORIZONTAL : BoosterType::VERTICAL);
}

void HoneyBrushAnimationHandler::Describe(engine::Fields& fields) {
    BoosterAnimationHandler::Describe(fields);
    // The line chosen by name decides the path, the sounds and which button is put back.
    fields.Choice("line", line, {{"HORIZONTAL", Line::HORIZONTAL}, {"VERTICAL", Line::VERTICAL}})
        .Operation("OnHitTile", [this] { OnHitTile(); })
        .Operation("CanUseAbility", [this] { CanUseAbility(); });
}

// -- the mixing bowl

engine::Task<> MagicWandAnimationHandler::HandleBoosterAnimation(CustomPlayGameView& view,
                                                                 std::vector<board::Tile*>) {
    SFXSoundIntervalHelper::Play("item_mixingbowl1");
    Object().SetWorldPosition({});
    // The mask, the raised buttons and the bottom layer are all put back in OnFinishAnimation, so
    // a further change made here needs its counterpart there.
    MaskHandler::ToggleShuffleMask(true);
    for (const IngameBoosterInfo& info : BoosterData::IngameBoosterInfoValues()) {
        if (info.boosterHandler) info.boosterHandler->SetSortingOrder("GameFront", 5000);
    }
    customPlayGameView = &view;
    view.SetBottomUILayer(true);
    co_await WaitForHit();
}

void MagicWandAnimationHandler::OnHitTile() {
    HapticHelper::VibrateRepeat(7, HapticHelper::Interval::Long, HapticHelper::Power::Medium);
    SFXSoundIntervalHelper::Play("item_mixingbowl2");
    SignalHit();
}

void MagicWandAnimationHandler::OnFinishAnimation() {
    SFXSoundIntervalHelper::Play("item_mixingbowl3");
    MaskHandler::ToggleShuffleMask(false);
    MaskHandler::UpdateBoosterOrderInLayerToDefault();
    if (customPlayGameView) customPlayGameView->SetBottomUILayer(false);
    // Cleared so that the tool doesn't carry the view of this level into the pool.
    customPlayGameView = nullptr;
    BoosterAnimationHandler::OnFinishAnimation();
}

void MagicWandAnimationHandler::Describe(engine::Fields& fields) {
    BoosterAnimationHandler::Describe(fields);
    fields.Operation("OnHitTile", [this] { OnHitTile(); });
}

// -- the hand

engine::Task<> SwitchAnimationHandler::HandleBoosterAnimation(CustomPlayGameView& view,
                                                              std::vector<board::Tile*> tiles) {
    // The list needs two tiles. Both places are looked up before the wait, so it doesn't matter if
    // the tiles change during it.
    const engine::Vec3 end = PlaceOf(view, *tiles.at(1));
    Object().SetWorldPosition(PlaceOf(view, *tiles.at(0)));
    // The move is a routine of its own, so the booster's task ends at the strike and doesn't wait
    // for the hand to arrive.
    if (co_await WaitForHit()) StartRoutine(DoHandMove(end));
}

engine::Task<> SwitchAnimationHandler::DoHandMove(engine::Vec3 end) {
    co_await engine::MoveWorld(Object(), end, 0.3);
    // Set only after the move has ended, or the hand would begin to disappear on its way.
    Object().Get<engine::Animator>()->SetTrigger(Disappear);
}

void SwitchAnimationHandler::Describe(engine::Fields& fields) {
    BoosterAnimationHandler::Describe(fields);
    fields.Operation("DidAppear", [this] { DidAppear(); });
}

}  // namespace game
