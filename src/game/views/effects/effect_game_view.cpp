/*
 * Turns what the board reports about merges, abilities, fly-aways and spreads into effects, and
 * gives the board a task that ends when the show is over. Abilities go to the handler that
 * AbilityHandler::Find returns, flights and spreads to an animator that lives in the coroutine,
 * merges to ShowMerge. A failing effect must not stop the board, so the work runs under RunHandler
 * or Guard. Two things are shared between calls: the flights in the air, by which a change of
 * target finds its animator, and the count of running merges.
 */
#include "game/views/effects/effect_game_view.h"

#include "board/abilities/fly_away/fly_away_attack_data.h"
#include "board/model/rules/merge_condition.h"
#include "engine/core/console.h"
#include "engine/core/frame_loop.h"
#include "engine/core/scope_guards.h"
#include "engine/core/stack_trace.h"
#include "engine/motion/object_tweens.h"
#include "foundation/diagnostics/guard.h"
#include "game/board/abilities/custom_remove_abilities.h"
#include "game/board/setup/game_parameters_manager.h"
#include "game/ui/widgets/haptic_helper.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"
#include "game/views/effects/ability_handler.h"
#include "game/views/effects/fly_away_animator.h"
#include "game/views/effects/spin_combine_animation_handler.h"
#include "game/views/effects/spread_animator.h"
#include "resources/pool/pool.h"

namespace game {

using namespace engine;

EffectHandler* EffectGameView::CreateEffect(const std::string& effectName, const board::Tile& tile,
                                            float angle) {
    return EffectHandler::CreateEffect(effectName, EffectParent(), GetTilePosition(tile), {0, 0, angle});
}

// -- abilities

// Ends well whatever becomes of the effect: the board then hits what it has left out.
static Task<> RunHandler(const AbilityHandler& handler, FiredAbility fired) {
    try {
        Task<> handled = handler.HandleAbility(std::move(fired));
        co_await handled;
    } catch (const TaskCancelled&) {
        // Cancelling has to reach the caller, so it is the one exception that passes. Others are
        // written to the console and the task ends normally.
        throw;
    } catch (...) {
        Console::Write(ConsoleEntry::Error, "Exception :" + engine::Describe(std::current_exception()));
    }
}

Task<> EffectGameView::OnPrepareAbility(board::Ability& ability, std::span<board::Tile* const> targetTiles,
                                        std::span<board::Tile* const> affectedTiles,
                                        board::TileCallback onTileComplete) {
    // Without target tiles, or for an ability that Find does not know, the base class takes over.
    // The callback is then still unused and can be moved there.
    const AbilityHandler* const handler = targetTiles.empty() ? nullptr : AbilityHandler::Find(ability);
    if (!handler) {
        return PlayGameView::OnPrepareAbility(ability, targetTiles, affectedTiles, std::move(onTileComplete));
    }
    // The spans belong to the caller and may be gone when the handler resumes, so the tiles are
    // copied. RunHandler takes the whole by value and keeps it in its own frame.
    FiredAbility fired{*this,
                       ability,
                       {targetTiles.begin(), targetTiles.end()},
                       {affectedTiles.begin(), affectedTiles.end()},
                       std::move(onTileComplete)};
    return RunHandler(*handler, std::move(fired));
}

// -- fly-aways

Task<> EffectGameView::OnDynamicFlyAway(board::FlyAwayAttackData& flight, int) {
    if (!flight.StartTile()) co_return;
    FlyAwayAnimator animator(*this, flight);
    flyAwayAnimators[&flight] = &animator;
    // The map points into this coroutine's frame. The entry goes on every way out, also by
    // cancelling or an exception, so that OnDynamicFlyAwayChangeTarget cannot reach an animator
    // that has ended.
    const ScopeExit flightEnd([this, key = &flight] { flyAwayAnimators.erase(key); });
    // It lands whatever was to be seen.
    Task<int> flown = foundation::Guard("FlyAway", animator.Animate());
    co_await flown;
}

void EffectGameView::OnDynamicFlyAwayChangeTarget(board::FlyAwayAttackData& flight) {
    // A flight that is not in the air has no entry, and the change is ignored.
    const auto found = flyAwayAnimators.find(&flight);
    if (found != flyAwayAnimators.end()) found->second->OnChangeTarget();
}

// -- spreads

Task<> EffectGameView::OnSpreadPiece(board::Tile& start, std::span<board::Tile* const> end,
                                     board::Entity& createdEntity, board::TileCallback onTileComplete) {
    // The animator takes over the callback and has to stay in this frame until the task below has
    // ended.
    SpreadAnimator animator(*this, start, std::move(onTileComplete));
    // The board places what has not landed, whatever was to be seen.
    Task<int> shown =
        foundation::Guard("OnSpreadPiece", animator.Animate({end.begin(), end.end()}, createdEntity));
    co_await shown;
}

// -- merges

Task<> EffectGameView::OnMerge(std::span<board::Tile* const> origins, board::Tile& dest,
                               board::MergeCondition& mergeCondition) {
    Task<int> shown =
        foundation::Guard("OnMerge", ShowMerge({origins.begin(), origins.end()}, dest, mergeCondition));
    // The merge goes on whatever was to be seen.
    co_await shown;
}

// A bomb has merged with a line or another bomb.
static bool CanShowCombineAnimation(const board::Ability* ability) {
    return dynamic_cast<const CustomRemoveWideCrossAbility*>(ability) ||
           dynamic_cast<const CustomRemoveSquareBombAbility*>(ability);
}

Task<> EffectGameView::ShowMerge(std::vector<board::Tile*> origins, board::Tile& dest,
                                 const board::MergeCondition& mergeCondition) {
    // Raised until this coroutine ends, however it ends. It is a count because merges may overlap:
    // IsMergeAnimating stays true until the last one is over.
    const RaisedCount running(runningMerges);
    co_await MergeEntities(origins, dest);

    const board::Ability* const ability = mergeCondition.MergeAbility();
    // Other merges are over once the pieces have slid together.
    if (!CanShowCombineAnimation(ability)) co_return;
    // CanShowCombineAnimation has let only two kinds through, so what is not the square bomb is
    // the wide cross, which gets the spin.
    const bool isBombAndBomb = dynamic_cast<const CustomRemoveSquareBombAbility*>(ability);
    ShowMainCharacterAnimation("play_special");
    CreateEffect("CombineItem", dest);
    HapticHelper::VibrateRepeat(5, HapticHelper::Interval::Long, HapticHelper::Power::Light);
    Task<> combination =
        isBombAndBomb ? ShowBombBombMergeAnimation(dest) : ShowSpinMergeAnimation(dest, mergeCondition);
    co_await combination;
    ShowMainCharacterAnimation("play_specialEnd");
}

// All pieces slide into the tapped tile.
Tween EffectGameView::MergeEntities(std::span<board::Tile* const> origins, const board::Tile& dest) {
    // From milliseconds to seconds: 200 becomes 0.2.
    const double seconds = GameParametersManager::Instance().matchDelay * 0.001;
    Sequence slide;
    for (const board::Tile* origin : origins) {
        const board::TileView* const tileView = GetTileView(*origin);
        if (!tileView) continue;
        // From the origin's tile to the destination: from (1, 0) to (3, 0) it is (2, 0). For the
        // destination itself it is zero, and its pieces stay in place.
        const Vec2 way = (GetTilePosition(dest) - GetTilePosition(*origin)).Flat();
        for (board::EntityView* view : tileView->GetCanMoveEntityView()) {
            view->StopMove();
            // Out of the board's mask, which would cut what swings over the frame.
            view->ResetRenderers("GameEffect");
            // Inserted at 0, all slides run at the same time, so the sequence lasts as long as one
            // of them.
            slide.Insert(0, MoveLocal(view->Object(), way, seconds).SetEase(Ease::InBack));
        }
    }
    return slide;
}

Task<> EffectGameView::ShowSpinMergeAnimation(board::Tile& dest,
                                              const board::MergeCondition& mergeCondition) {
    // Takes the entries at 1 and 2, so the parameter must hold at least three tiles. These two are
    // the pieces that spin.
    const std::span<board::Tile* const> pair = mergeCondition.MergeParameter().subspan(1, 2);
    for (const board::Tile* tile : mergeCondition.MergeTiles()) {
        board::EntityView* const bystander = GetPieceView(*tile);
        // Pieces that merge but are not of the pair are hidden, or they would lie under the
        // animation.
        if (bystander && std::ranges::count(pair, tile) == 0) bystander->Object().SetActive(false);
    }
    board::EntityView* const first = GetPieceView(*pair[0]);
    board::EntityView* const second = GetPieceView(*pair[1]);
    if (!first || !second) co_return;
    auto* const animation =
        resources::Pool::GetItem<SpinCombineAnimationHandler>("CombineAnimation", &EffectParent());
    animation->Object().SetLocalPosition(GetTilePosition(dest));
    // Setup has to come before DestroyAsync, which gives back the pieces that Setup has taken.
    animation->Setup(*first, *second);
    co_await animation->DestroyAsync();
}

Task<> EffectGameView::ShowBombBombMergeAnimation(board::Tile& dest) {
    CreateEffect("BombBombCombine", dest);
    SFXSoundIntervalHelper::Play("bigfirebomb");
    // A fixed time that does not follow the effect's own length. ShowMerge lets the character end
    // its special pose after it.
    co_await Delay(1.1);
}

board::EntityView* EffectGameView::GetPieceView(const board::Tile& tile) const {
    // Null for a tile without a piece; callers have to check.
    return tile.Piece() ? GetEntityView(tile, *tile.Piece()) : nullptr;
}

}  // namespace game
