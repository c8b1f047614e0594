// The goals above the board, what flies to them, and the coins that take their place after a win.

#include "board/view/mission_animator.h"
#include "board/view/view_factory.h"
#include "engine/core/random.h"
#include "engine/core/scope_guards.h"
#include "engine/core/stack_trace.h"
#include "engine/motion/object_tweens.h"
#include "foundation/diagnostics/debugger.h"
#include "game/ui/widgets/effect_handler.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"
#include "game/views/custom_entity_view.h"
#include "game/views/goals/custom_view_factory.h"
#include "game/views/goals/mission_holder.h"
#include "game/views/play/custom_play_game_view.h"

#include <fmt/format.h>

namespace game {

using namespace engine;

namespace {

// Cubes fly as the goal shows them; anything else as it was on the board.
class CustomMissionAnimator final : public board::MissionAnimator {
public:
    // Runs the usual flight, but reports a failure instead of passing it on, so that the caller
    // can still finish the count of this item.
    Task<> Animate(board::PlayGameView& view, board::Mission& mission, board::Tile& tile,
                   board::Entity* removedEntity, Vec3 startPosition, Vec3 goalPosition) override {
        try {
            Task<> flight =
                MissionAnimator::Animate(view, mission, tile, removedEntity, startPosition, goalPosition);
            co_await flight;
        } catch (const TaskCancelled&) {
            // Cancellation must go through. Swallowed here, it would let the awaiting coroutine
            // carry on as if the flight had ended normally.
            throw;
        } catch (...) {
            const auto kindOf = [](const board::Entity* entity) {
                return entity ? fmt::to_string(static_cast<int>(entity->Index())) : "";
            };
            // The text says Create when no flying view exists yet, and Animate once there is one.
            // An entity that is null leaves its place in the text empty.
            foundation::Debugger::Assert(
                false, fmt::format("Exception on {} {} ({}) / {}", FlyingView() ? "Animate" : "Create",
                                   kindOf(mission.MissionEntity()), kindOf(removedEntity),
                                   engine::Describe(std::current_exception())));
        }
    }

protected:
    board::EntityView* CreateMissionEntityView(board::PlayGameView& view, board::Mission& mission,
                                               board::Entity* removedEntity) override {
        const board::Entity* const goal = mission.MissionEntity();
        // The base class makes the view when nothing was removed, when the goal has no entity, or
        // when it is a normal piece. Otherwise the removed entity itself is drawn, which may
        // differ from the goal's picture.
        if (!removedEntity || !goal || goal->Index() == board::EntityIndex::NORMAL_PIECE)
            return MissionAnimator::CreateMissionEntityView(view, mission, removedEntity);
        board::EntityView& flying =
            board::ViewFactory::CreateEntityView(nullptr, *removedEntity, board::DrawMode::MISSION);
        flying.ResetRenderers("MissionEffect");
        return &flying;
    }
};

}  // namespace

void CustomPlayGameView::OnCreateMission(board::Mission& mission) {
    CustomMissionView& view =
        CustomViewFactory::CreateMissionViewForUI(Controller(), mission, *missionRow, CurrentTheme());
    AddMissionView(view);
    // Draws the count that remains now, so a goal that is created later in a play doesn't start
    // from its full number.
    view.DrawGoal(mission.GetRemainCount(Controller()));
}

std::vector<board::Mission*> CustomPlayGameView::GetCurrentMissions() const {
    std::vector<board::Mission*> missions;
    for (const board::MissionView* view : MissionViews())
        missions.push_back(&view->Mission());
    return missions;
}

void CustomPlayGameView::UpdateMissionsScale() {
    // The size depends on how many goals there are together: two are drawn at 0.9, three at 0.8.
    // It has to be worked out again for the whole row when a goal is added.
    const int count = static_cast<int>(MissionViews().size());
    for (board::MissionView* view : MissionViews()) {
        view->Object().SetLocalScale(count < 3 ? 0.9f : 0.8f);
        // The cast is unchecked and relies on OnCreateMission, which adds views of this type.
        static_cast<CustomMissionView*>(view)->ScaleTextSize(count);
    }
    missionHolder->SetMissionSpace(count);
}

bool CustomPlayGameView::IsMissionAnimatable(const board::Tile& tile, const board::MissionView& goal) {
    // The cast also gives null when the goal has no entity view. Such goals, and those with
    // another kind of view, let their items fly.
    const auto* const picture = dynamic_cast<const CustomEntityView*>(goal.EntityView());
    return !picture || picture->FliesToGoal(tile);
}

Task<> CustomPlayGameView::AnimateAchievedMission(board::Mission& mission, board::Tile& tile,
                                                  board::Entity* removedEntity) {
    // A handle, because the goal's view may disappear during the flight. It is tested again after
    // the wait.
    const Handle<board::MissionView> goal = GetMissionView(mission);
    const board::TileView* const tileView = GetTileView(tile);
    if (!goal) foundation::Debugger::Warning("mission not found: " + mission.ToString());
    if (!goal || !tileView) co_return;
    // Read before the flight, so the item carries its own number while others are counted. If one
    // item reads 1 and the next 0, only the second plays the closing sound, whichever lands first.
    const int remainCount = mission.GetRemainCount(Controller());
    // Registered here and finished by the guard below under the same entity, so the two calls must
    // stay paired.
    goal->RegisterMissionCounter(removedEntity, remainCount);
    {
        // However the flight ends, the count appears, and the end of the level waits no longer.
        const ScopeExit arrival([shown = Handle<board::MissionView>(goal), removedEntity] {
            if (shown) shown->FinishMissionCounter(removedEntity);
        });
        // The guards unwind in reverse order: the number of flying items drops first, then the
        // counter is finished. Both happen on cancellation too, so WaitForMissionsToFinishMoving
        // can't hang on a flight that was broken off.
        const RaisedCount flying(flyingGoalItems);
        // An item that doesn't fly leaves the block without waiting, and its count is finished at
        // once.
        if (IsMissionAnimatable(tile, *goal)) {
            CustomMissionAnimator animator;
            const Vec3 from = tileView->Object().WorldPosition();
            const Vec3 to = goal->Object().WorldPosition();
            co_await animator.Animate(*this, mission, tile, removedEntity, from, to);
        }
    }
    if (goal) missionGetEffect.Create(EffectParent(), goal->Object().WorldPosition());
    if (remainCount == 0) SFXSoundIntervalHelper::Play("mission_complete", 0.5f);
}

Task<> CustomPlayGameView::WaitForMissionsToFinishMoving() {
    // Looks at the number of items in flight at that moment. Items that set out after it has
    // reached zero are not waited for.
    co_await WaitUntil([this] { return flyingGoalItems == 0; });
}

// -- after a win

void CustomPlayGameView::OnStartBonusTime(int clearReward) {
    missionHolder->ReadyBonusTime(clearReward);
}

// Sends a coin from the tile to the coin counter and adds the reward on arrival. Without a coin
// effect it ends at once and adds nothing.
Task<> CustomPlayGameView::OnDestroyBonusPiece(board::Tile& tile, int clearReward) {
    const auto between = [](double min, double max) {
        return min + (max - min) * Random::Shared().NextDouble();
    };
    SceneObject& parent = EffectParent();
    const EffectHolder coin(EffectHandler::CreateEffect("CoinBonus", parent, GetTilePosition(tile)));
    if (!coin) co_return;
    const Vec3 target = missionHolder->BonusCoinRoot().WorldPosition();
    const double seconds = between(0.5, 1);
    Sequence flight;
    // Each axis has its own random overshoot but the same duration. The coin therefore swings back
    // and flies a bent path that varies from coin to coin, yet reaches the target on both axes
    // together.
    flight.Insert(
        0, MoveWorld(coin->Object(), Axis::X, target.x, seconds).SetEase(Ease::InBack, between(0.5, 2)));
    flight.Insert(0,
                  MoveWorld(coin->Object(), Axis::Y, target.y, seconds).SetEase(Ease::InBack, between(1, 3)));
    co_await flight;
    // The coin may have been removed on the way. Then its reward is not added here.
    if (!coin) co_return;
    missionHolder->AddCoin(clearReward);
    missionGetEffect.Create(EffectParent(), target);
}

void CustomPlayGameView::OnEndBonusTime(int clearReward) {
    missionHolder->SetCoin(clearReward);
}

}  // namespace game
