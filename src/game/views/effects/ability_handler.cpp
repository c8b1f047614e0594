/*
 * Gives each kind of ability its effect and times the hits on its tiles. AbilityHandler::Find
 * looks up a handler by the ability's exact type, and HandleAbility then draws, vibrates and calls
 * onTileComplete for the affected tiles. Lines, crosses, blockers and the hit-all ability share
 * HitOutward, which spreads the hits from the origin; aimed lines and square bombs loop over the
 * tiles themselves, and rainbows leave it to an animator. Handlers have no fields, so what a
 * firing needs travels in its FiredAbility or lives in its coroutine.
 */
#include "game/views/effects/ability_handler.h"

#include "board/abilities/ability_effect.h"
#include "board/abilities/area_hit_abilities.h"
#include "board/model/controller/then.h"
#include "engine/core/console.h"
#include "engine/core/frame_loop.h"
#include "engine/motion/object_tweens.h"
#include "foundation/diagnostics/debugger.h"
#include "game/board/abilities/blockers/custom_direction_clear_ability.h"
#include "game/board/abilities/blockers/custom_group_blocker_piece_ability.h"
#include "game/board/abilities/custom_hit_all_ability.h"
#include "game/board/abilities/custom_rainbow_convert_abilities.h"
#include "game/board/abilities/custom_rainbow_target_color_ability.h"
#include "game/board/abilities/custom_remove_abilities.h"
#include "game/board/setup/custom_play_game_controller.h"
#include "game/ui/widgets/haptic_helper.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"
#include "game/views/board/custom_tile_extension.h"
#include "game/views/effects/effect_game_view.h"
#include "game/views/effects/rainbow_animator.h"
#include "resources/pool/pool.h"

#include <algorithm>
#include <cstdlib>
#include <memory>
#include <optional>
#include <typeindex>
#include <unordered_map>

namespace game {

using namespace board;
using engine::Delay;
using engine::Task;

namespace {

using Interval = HapticHelper::Interval;
using Power = HapticHelper::Power;

// -- outward from where it fires

Task<> DelayTileExplosionFromDistance(Tile& tile, Tile& origin, TileCallback onTileComplete) {
    // The callback is held as a copy, since it is called only after this wait.
    co_await CustomTileExtension::DelayFromDistance(tile, origin);
    onTileComplete(tile);
}

constexpr float alongColumn = 0, alongRow = 90;

// HandleAbility is no coroutine here: the picture and its sound start during the call itself, and
// the task it returns covers only the hits.
class RemoveLineWithSpreadAbilityHandler final : public AbilityHandler {
    Task<> HandleAbility(FiredAbility fired) const override {
        const auto& line = static_cast<const CustomRemoveLineWithSpreadAbility&>(fired.ability);
        DrawLinePieceEffect(fired, line.LineDirection() == LineDirection::VERTICAL ? alongColumn : alongRow);
        return SpreadAlongLines(std::move(fired));
    }
};

class RemoveCrossWithSpreadAbilityHandler final : public AbilityHandler {
    Task<> HandleAbility(FiredAbility fired) const override {
        const auto& cross = static_cast<const CustomRemoveCrossAbility&>(fired.ability);
        if (cross.Colors().empty()) {
            // No merge has made it. Its tiles are hit all the same, for their locks wait for that.
            foundation::Debugger::Warning("RemoveCrossWithSpreadAbility's Color Must Exist");
        } else if (cross.DisplayType() == CustomRemoveCrossAbility::DISPLAY_COMBINATION) {
            // Other display types get no line effect from this handler, only the lock and the
            // hits.
            DrawLinePieceEffect(fired, alongRow);
            DrawLinePieceEffect(fired, alongColumn);
        }
        // Runs beside the hits and is not awaited. The list is copied into the task, so moving
        // fired on the next line does not disturb it.
        fired.view.Start(LockAdjacentTiles(fired.targetTiles));
        return SpreadAlongLines(std::move(fired));
    }
};

class RemoveWideCrossWithSpreadAbilityHandler final : public AbilityHandler {
    Task<> HandleAbility(FiredAbility fired) const override {
        fired.view.CreateEffect("LineBomb", fired.Origin());
        SFXSoundIntervalHelper::Play("firecracker");
        return SpreadAlongLines(std::move(fired));
    }
};

// What a breaking blocker sets off. Its own view shows that: here the hits are only timed.
class BlockerAbilityHandler final : public AbilityHandler {
    // At least 0.55 seconds pass even if no tile is affected.
    Task<> HandleAbility(FiredAbility fired) const override { return HitOutward(std::move(fired), 0.55); }
};

using CustomDirectionClearAbilityHandler = BlockerAbilityHandler;
using CustomGroupBlockerPieceAbilityHandler = BlockerAbilityHandler;

// -- from one end of a row or column to the other: a booster that the player has aimed

class RemoveLineAbilityHandler final : public AbilityHandler {
    Task<> HandleAbility(FiredAbility fired) const override {
        const auto& line = static_cast<const RemoveLineAbility&>(fired.ability);
        // The pause comes before each tile, the first included: nine tiles of a row take about 0.4
        // seconds, nine of a column about 0.09.
        const double secondsPerTile = line.LineDirection() == LineDirection::HORIZONTAL ? 0.045 : 0.01;
        // Both locks are locals of the coroutine, so they last until the final tile has been hit,
        // or until the task is dropped.
        const InputLock inputLock(fired.view.Controller());
        const std::vector<TileLock> dropLocks = LockTiles(fired.affectedTiles, TileLock::Kind::Drop);
        // The hits must run along the line in order, whatever order the ability listed its tiles
        // in.
        std::ranges::sort(fired.affectedTiles, {}, &Tile::Index);
        for (Tile* tile : fired.affectedTiles) {
            co_await Delay(secondsPerTile);
            fired.onTileComplete(*tile);
        }
    }
};

// -- bombs

void DrawBombEffect(const FiredAbility& fired, int range) {
    SFXSoundIntervalHelper::Play("bomb");
    if (range >= 3) {
        fired.view.ShakeBoard();
        fired.view.CreateEffect("CrashBombBig", fired.Origin());
        return;
    }
    // Where a rainbow lets many go off together, the later ones show less: nobody sees more, and it has to be
    // drawn.
    constexpr size_t mostAtOnce = 5;
    // Counted before the new effect is made: with four CrashBomb in use the next is still a full
    // one, with five it is the small one.
    const bool isSeen = resources::Pool::GetUsingItems("CrashBomb").size() < mostAtOnce;
    fired.view.CreateEffect(isSeen ? "CrashBomb" : "CrashBombSmall", fired.Origin());
}

// What stands around the square is pushed away.
void PushNeighbours(const FiredAbility& fired, int range) {
    Tile& origin = fired.Origin();
    for (Tile* tile : fired.view.Controller().PlayingTiles()) {
        // The larger of the two offsets, so equal distances form a square ring. For range 1, a
        // tile 2 across and 1 up has distance 2 and is pushed, while one at 1 and 1 lies inside
        // the square and is left alone.
        const int distance = std::max(std::abs(tile->X() - origin.X()), std::abs(tile->Y() - origin.Y()));
        if (distance != range + 1) continue;
        fired.view.Start(CustomTileExtension::DoShockWaveMove(*tile, fired.view, &origin, 2 * distance, 1));
    }
}

class RemoveSquareBombAbilityHandler final : public AbilityHandler {
    Task<> HandleAbility(FiredAbility fired) const override {
        const auto& bomb = static_cast<const CustomRemoveSquareBombAbility&>(fired.ability);
        DrawBombEffect(fired, bomb.ExplosionRange());
        HapticHelper::VibrateRepeat(4, Interval::Short, Power::Medium);
        // The explosion gets a short start. After it the push and all hits follow in one go, with
        // no wait between tiles.
        co_await Delay(0.1);
        PushNeighbours(fired, bomb.ExplosionRange());
        for (Tile* tile : fired.affectedTiles)
            fired.onTileComplete(*tile);
    }
};

// -- rainbows

class RainbowTargetColorAbilityHandler final : public AbilityHandler {
    Task<> HandleAbility(FiredAbility fired) const override {
        const ColorIndex color = static_cast<const CustomRainbowTargetColorAbility&>(fired.ability).Color();
        // The animator takes over fired, so the colour is read before. It lives in the coroutine's
        // frame and so lasts as long as its animation.
        RainbowHitAnimator animator(std::move(fired), color);
        co_await animator.Animate();
    }
};

class RainbowConvertAbilityHandler final : public AbilityHandler {
    Task<> HandleAbility(FiredAbility fired) const override {
        // Kept apart because fired is moved into the animator, and the view is needed again after
        // it.
        EffectGameView& view = fired.view;
        const ColorIndex color = static_cast<const CustomRainbowConvertAbility&>(fired.ability).Color();
        view.ShowMainCharacterAnimation("play_special");
        RainbowConvertAnimator animator(std::move(fired), color);
        co_await animator.Animate();
        view.ShowMainCharacterAnimation("play_specialEnd");
    }
};

// Glides to the middle between the two that have merged.
void DrawDoubleRainbow(const FiredAbility& fired) {
    EffectHandler* const effect = fired.view.CreateEffect("RainbowRainbow", fired.Origin());
    // Without a second merged tile there is no middle to go to, and the effect stays at the
    // origin.
    if (!effect || fired.targetTiles.size() < 2) return;
    const engine::Vec3 other = fired.view.GetTilePosition(*fired.targetTiles[1]);
    // Half the sum of both positions is the middle: x of 2 and 4 give 3.
    MoveLocal(effect->Object(), (fired.view.GetTilePosition(fired.Origin()) + other) * 0.5f, 0.2);
}

// The page's bar stays in sight over the rainbow's light, and goes back however the effect ends.
class LiftedBottomBar {
public:
    explicit LiftedBottomBar(EffectGameView& view) : view(view) { view.SetBottomUILayer(true); }
    // A copy would put the bar back when it was destroyed, while the original still needs it
    // lifted.
    LiftedBottomBar(const LiftedBottomBar&) = delete;
    ~LiftedBottomBar() { view.SetBottomUILayer(false); }

private:
    EffectGameView& view;
};

class CustomHitAllAbilityHandler final : public AbilityHandler {
    Task<> HandleAbility(FiredAbility fired) const override {
        const auto* const hitAll = dynamic_cast<const CustomHitAllAbility*>(&fired.ability);
        // A different type is only logged. The tiles are still hit below, without the double
        // rainbow's show.
        if (!hitAll) engine::Console::Write(engine::ConsoleEntry::Log, "Not CustomHitAllAbility!!");
        // Stays empty except for RAINBOW_DOUBLE. It is declared outside the branch so that the bar
        // stays lifted during the hits too, until the coroutine ends.
        std::optional<LiftedBottomBar> lifted;
        if (hitAll && hitAll->CustomType() == CustomHitAllAbility::Type::RAINBOW_DOUBLE) {
            lifted.emplace(fired.view);
            HapticHelper::VibrateRepeat(8, Interval::Medium, Power::Medium);
            fired.view.ShowMainCharacterAnimation("play_special");
            DrawDoubleRainbow(fired);
            SFXSoundIntervalHelper::Play("bigrainbow");
            // The hits wait for this, so a double rainbow takes at least 1.6 + 0.8 = 2.4 seconds.
            co_await Delay(1.6);
            fired.view.ShowMainCharacterAnimation("play_specialEnd");
            fired.view.ShakeBoard();
            HapticHelper::VibrateRepeat(4, Interval::Short, Power::Medium);
        }
        Task<> hits = HitOutward(std::move(fired), 0.8);
        co_await hits;
    }
};

// -- which is whose

using Handlers = std::unordered_map<std::type_index, std::unique_ptr<const AbilityHandler>>;

// Nothing ties Ability to Handler at compile time, yet the handlers use static_cast: a wrong pair
// here would compile and then read the ability as something it is not. A second entry for the same
// ability is ignored, as emplace keeps the first.
template <typename Ability, typename Handler>
void Add(Handlers& handlers) {
    handlers.emplace(typeid(Ability), std::make_unique<Handler>());
}

Handlers MakeHandlers() {
    Handlers handlers;
    Add<RemoveLineAbility, RemoveLineAbilityHandler>(handlers);
    Add<CustomRemoveLineWithSpreadAbility, RemoveLineWithSpreadAbilityHandler>(handlers);
    Add<CustomRemoveCrossAbility, RemoveCrossWithSpreadAbilityHandler>(handlers);
    Add<CustomRemoveWideCrossAbility, RemoveWideCrossWithSpreadAbilityHandler>(handlers);
    Add<CustomRemoveSquareBombAbility, RemoveSquareBombAbilityHandler>(handlers);
    Add<CustomRainbowTargetColorAbility, RainbowTargetColorAbilityHandler>(handlers);
    // The three conversions share a handler, which needs only the colour from their common base.
    // Each still needs its own entry, because the lookup does not consider base classes.
    Add<CustomRainbowFlyAwayAbility, RainbowConvertAbilityHandler>(handlers);
    Add<CustomRainbowLineAbility, RainbowConvertAbilityHandler>(handlers);
    Add<CustomRainbowBombAbility, RainbowConvertAbilityHandler>(handlers);
    Add<CustomHitAllAbility, CustomHitAllAbilityHandler>(handlers);
    Add<CustomGroupBlockerPieceAbility, CustomGroupBlockerPieceAbilityHandler>(handlers);
    Add<CustomDirectionClearAbility, CustomDirectionClearAbilityHandler>(handlers);
    return handlers;
}

}  // namespace

const AbilityHandler* AbilityHandler::Find(const Ability& ability) {
    // Built at the first call and kept until the program ends. The map owns the handlers, so
    // callers must not delete what they get.
    static const Handlers ABILITY_HANDLERS = MakeHandlers();
    // typeid of the reference gives the object's real class. A class derived from a registered one
    // is therefore not found and gives null.
    const auto found = ABILITY_HANDLERS.find(typeid(ability));
    return found == ABILITY_HANDLERS.end() ? nullptr : found->second.get();
}

Task<> AbilityHandler::HitOutward(FiredAbility fired, double seconds) {
    // One task for each tile, so they wait side by side and not one after another. The origin is
    // targetTiles[0], so that list must not be empty when there are tiles to hit.
    TaskGroup hits;
    for (Tile* tile : fired.affectedTiles)
        hits.Add(DelayTileExplosionFromDistance(*tile, fired.Origin(), fired.onTileComplete));
    co_await Delay(seconds);
    // Both waits must end: near tiles do not shorten the given time, and a far one can prolong it.
    co_await hits.End();
}

Task<> AbilityHandler::SpreadAlongLines(FiredAbility fired) {
    // Vibrates during the call, before the returned task is awaited.
    HapticHelper::VibrateRepeat(3, Interval::Medium, Power::Medium);
    return HitOutward(std::move(fired), 0.55);
}

Task<> AbilityHandler::LockAdjacentTiles(std::vector<Tile*> targetTiles) {
    if (targetTiles.size() < 3) co_return;
    // The first entry is the origin, and one of the next two may be the same tile; the lock
    // belongs on the other. A, A, B locks B through index 2, and A, B, A locks B through index 1.
    // The lock ends with this coroutine, 0.35 seconds later.
    const TileLock lock(*targetTiles[targetTiles[1] == targetTiles[0] ? 2 : 1], TileLock::Kind::Drop);
    co_await Delay(0.35);
}

void AbilityHandler::DrawLinePieceEffect(const FiredAbility& fired, float angle, engine::Vec2 offset) {
    // Flat() drops the depth, and the offset is added before the turn, so it is not rotated with
    // the picture.
    const engine::Vec2 place = fired.view.GetTilePosition(fired.Origin()).Flat() + offset;
    EffectHandler::CreateEffect("LinePieceEffect", fired.view.EffectParent(), place, {0, 0, angle});
    SFXSoundIntervalHelper::Play("firecracker");
}

}  // namespace game
