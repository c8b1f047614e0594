/*
 * Rates a move by playing it on a clone of the board and adding up weights for what it hits and
 * creates. Simulate clones and prepares the board, wraps it in a SimulationResult that subscribes
 * to its events, and lets ProgressOneStep play until the board rests. The strategy turns the count
 * into a score, or into the clear score when the missions are done, and can pass the played clone
 * on for a further step. The board that was asked about is not played on.
 */
#include "tools/solver/solver_simulation.h"

#include "board/abilities/ability.h"
#include "board/model/controller/creator.h"
#include "board/model/controller/headless_play.h"
#include "board/model/rules/interaction_helper.h"
#include "board/model/rules/interaction_strategy.h"
#include "engine/core/frame_loop.h"
#include "foundation/diagnostics/colored_debug.h"
#include "tools/solver/solver_utility.h"

#include <algorithm>

#include <fmt/format.h>

namespace tools {

using namespace board;
using foundation::ColoredDebug;
using foundation::DebugColor;

namespace {

// The nearest tile above in the same column that holds the kind, or none.
const Tile* FindAbove(const Tile& tile, EntityIndex kind) {
    const Tile* above = tile.Up();
    while (above && !above->HasEntity(kind))
        above = above->Up();
    return above;
}

bool IsSpecialPiece(EntityIndex kind) {
    switch (kind) {
        case EntityIndex::LINE_PIECE:
        case EntityIndex::BOMB_PIECE:
        case EntityIndex::RAINBOW_PIECE:
        case EntityIndex::CROSS_PIECE:
            return true;
        default:
            return false;
    }
}

void LogStep(int depth, const IInteraction& interaction, int score, const SimulationResult& result,
             DebugColor color) {
    // Leaves before any text is built, since this runs for each simulated move.
    if (!SolverUtility::IsLogEnabled()) return;
    const std::string inputs = InteractionHelper::GetInputIndexString(interaction);
    ColoredDebug::Log(fmt::format("Step {} [{}] : {}", depth, inputs, score), color);
    ColoredDebug::Log(result.Histories(), DebugColor::White);
}

}  // namespace

// -- counting

SimulationResult::SimulationResult(std::unique_ptr<PlayGameController> copy, IWeightStrategy& weights)
    : controller(std::move(copy)), weights(weights) {
    // The subjects now refer to this very object, so it must stay at one address; that is why
    // copying is deleted and Simulate makes it on the heap.
    controller->SubjectManager().SubscribeSubjects(*this);
}

SimulationResult::~SimulationResult() {
    // Null after TakeController, when the new holder has charge of the board.
    if (controller) controller->DestroySelf();
}

bool SimulationResult::IsCleared() const {
    return controller->IsMissionCompleted();
}

// Unsubscribes first, because the board outlives this result and later hits must not reach it.
// Afterwards Score and Histories still work, but IsCleared and Controller need the board and must
// not be called.
std::unique_ptr<PlayGameController> SimulationResult::TakeController() {
    controller->SubjectManager().UnsubscribeSubjects(*this);
    return std::move(controller);
}

void SimulationResult::OnHit(PlayGameController&, Tile& tile, Entity& entity, HitType hitType,
                             Ability* hitAbility) {
    Count("Hit", tile, entity, hitType, hitAbility);
}

void SimulationResult::OnSplashHit(PlayGameController&, Tile& tile, Tile&, HitType hitType, Entity*,
                                   Entity& entity, Ability* hitAbility) {
    // Of the two tiles and two entities in the event, the first tile and the last entity are the
    // ones rated.
    Count("SPLASH", tile, entity, hitType, hitAbility);
}

void SimulationResult::OnCreateEntity(PlayGameController&, EntityIndex index) {
    // FLY_AWAY_PIECE earns the bonus here, yet is not among the special pieces that
    // IsUnderIdleCreator looks for.
    if (!IsSpecialPiece(index) && index != EntityIndex::FLY_AWAY_PIECE) return;
    score += static_cast<int>(weights.GetExtraWeight());
}

void SimulationResult::Count(const char* what, const Tile& tile, const Entity& entity, HitType hitType,
                             const Ability* hitAbility) {
    const int added = GetScore(tile, entity);
    score += added;
    // The score is added before this test, so logging changes the history text but not the rating.
    if (!SolverUtility::IsLogEnabled()) return;
    histories += fmt::format("{} >> {}, {}, {}, Score >> {}\n", what, tile.Index(), Name(hitType),
                             hitAbility ? hitAbility->ToString() : "", added);
}

// The first case that fits decides, so a time bomb that a mission needs gets the mission weight
// and not its bomb score. Fractions are cut: weights of 2.5 and 3 give 7.
int SimulationResult::GetScore(const Tile& tile, const Entity& entity) const {
    if (IsForMission(tile, entity)) {
        return static_cast<int>(weights.GetMissionWeight() * weights.GetMissionEntityWeight(entity));
    }
    // Looks up the whole column, not just at the next tile. A tile on a conveyor gets no bonus for
    // a treasure above it.
    const bool isUnderTreasure = !tile.Conveyor() && FindAbove(tile, EntityIndex::TREASURE_PIECE);
    if (isUnderTreasure || IsUnderIdleCreator(tile)) return static_cast<int>(weights.GetExtraWeight());
    if (const ITimeBomb* const bomb = entity.As<ITimeBomb>()) {
        return static_cast<int>(weights.GetTimeBombScore(bomb->TimeCount()));
    }
    return static_cast<int>(weights.GetEntityWeight(entity));
}

bool SimulationResult::IsForMission(const Tile& tile, const Entity& entity) const {
    return std::ranges::any_of(controller->Missions(), [&](const Mission* mission) {
        // The remaining count is read from the clone at the moment of the hit, so a mission
        // fulfilled earlier in the same move no longer raises the weight.
        return mission && mission->GetRemainCount(*controller) > 0 &&
               entity.IsValidMission(&tile, mission->MissionEntity());
    });
}

bool SimulationResult::IsUnderIdleCreator(const Tile& tile) const {
    const Tile* const above = FindAbove(tile, EntityIndex::CREATOR_PIECE);
    if (!above) return false;
    const auto isNeeded = [&](EntityIndex kind) {
        return std::ranges::any_of(controller->Missions(), [&](const Mission* mission) {
            return mission && mission->GetRemainCount(*controller) > 0 && mission->MissionEntity() &&
                   mission->MissionEntity()->Index() == kind;
        });
    };
    // Relies on each CREATOR_PIECE being a Creator; the cast is not checked.
    const Creator& creator = *above->GetEntity(EntityIndex::CREATOR_PIECE)->As<Creator>();
    // Just the nearest creator above is asked. One with an empty list of details counts as idle,
    // since nothing in it speaks against that.
    return std::ranges::none_of(creator.CreatorDetails(), [&](const CreatorDetail& detail) {
        return IsSpecialPiece(detail.entity->Index()) || isNeeded(detail.entity->Index());
    });
}

// -- playing the move

std::unique_ptr<SimulationResult> SimulationUtility::Simulate(const PlayGameController& controller,
                                                              const IInteraction& interaction,
                                                              IWeightStrategy& weights) {
    // What the copy waits for passes here and now, whatever the loop outside does.
    constexpr double frameSeconds = 0.25;
    // Made before the clone and kept until the move is played out, so that waits begun during
    // either fall to this loop.
    engine::FrameLoop frames(engine::MakeVirtualClock(frameSeconds));
    std::unique_ptr<PlayGameController> copy = controller.Clone();
    // Has to come before the move, as creators drop pieces while it is played.
    Initialize(*copy, true);
    auto result = std::make_unique<SimulationResult>(std::move(copy), weights);
    ProgressOneStep(result->Controller(), interaction);
    return result;
}

void SimulationUtility::Initialize(PlayGameController& controller, bool spawnDummyPiece) {
    // A board may lack this state, in which case only its creators are set up.
    if (GameState* const afterPlay = controller.State(GameStateIndex::AFTER_PLAY)) {
        afterPlay->PrepareSimulation();
    }
    for (const Tile* tile : controller.Tiles()) {
        for (Entity* entity : tile->Entities()) {
            if (Creator* const creator = entity->As<Creator>())
                creator->SetForceSpawnDummyPiece(spawnDummyPiece);
        }
    }
}

void SimulationUtility::ProgressOneStep(PlayGameController& controller, const IInteraction& interaction) {
    constexpr int longestTurn = 100;
    std::vector<Tile*> touched;
    // The interaction points at tiles of the board it was offered on, so the same places are
    // looked up here by their coordinates.
    for (const Tile* tile : interaction.InputTiles())
        touched.push_back(controller.GetTile(tile->X(), tile->Y()));
    controller.HandleUserInput(touched);

    // The last move is played out like any other: having no moves left does not end it.
    HeadlessPlay play(controller);
    for (int frame = 0; frame < longestTurn; ++frame) {
        play.Advance();
        // Tested after the first frame, so the input has had a chance to act. Stopping at
        // completion loses nothing, because the clear score then replaces the count.
        if (play.IsAtRest() || controller.IsMissionCompleted()) return;
    }
    // After 100 frames the board is left as it is, and the move is rated by what was counted up to
    // then.
    SolverUtility::LogEndlessLoop();
}

// -- the strategy

int GetScoreBySimulationStrategy::GetScore(const SimulationResult& result) const {
    return result.IsCleared() ? ClearScore() : result.Score();
}

// The dimension set at construction decides whether the board is kept, not the current depth.
// CalculateExtraScores depends on that board whenever the dimension is 2 or more.
ScoredMove GetScoreBySimulationStrategy::GetScore(const IInteraction& interaction,
                                                  const PlayGameController& controller,
                                                  IWeightStrategy& weights) {
    ScoredMove move = TryOut(interaction, controller, weights);
    // Many boards that nobody looks at would only crowd the memory.
    if (dimension < 2) move.after.reset();
    return move;
}

ScoredMove GetScoreBySimulationStrategy::TryOut(const IInteraction& interaction,
                                                const PlayGameController& controller,
                                                IWeightStrategy& weights) const {
    const auto result = SimulationUtility::Simulate(controller, interaction, weights);
    // Score and log come before TakeController, since both need the result while it still holds
    // its board.
    const int score = GetScore(*result);
    LogStep(currentDimension, interaction, score, *result, DebugColor::White);
    return {score, result->TakeController()};
}

// Calls TryOut and not GetScore, which would drop the board at dimension 1 though the second step
// needs it. With a multiple of 0.5, a first step of 90 and a best second step of 61 give 90 + 30 =
// 120.
ScoredMove GetScoreBySimulationStrategy::GetScoreByTwoDepth(const IInteraction& interaction,
                                                            const PlayGameController& controller,
                                                            IWeightStrategy& weights) {
    // Sets the step number for the log; GetBestScore passes its own 2.
    currentDimension = 1;
    ScoredMove move = TryOut(interaction, controller, weights);
    const float multiple = SolverUtility::Instance().settings.simulationMultiple;
    const int weighted = static_cast<int>(multiple * static_cast<float>(GetBestScore(*move.after, weights)));
    const int total = move.score + weighted;
    ColoredDebug::Log(fmt::format("Step1 {} + Step2*{} {} = {}", move.score, multiple, weighted, total),
                      DebugColor::Cyan);
    move.score = total;
    return move;
}

// Tries each move the board offers on a clone of its own and stops at the first that clears the
// level. Without a move, or with none above zero, the answer is 0, so a second step does not lower
// the total for a positive multiple.
int GetScoreBySimulationStrategy::GetBestScore(PlayGameController& controller,
                                               IWeightStrategy& weights) const {
    int best = 0;
    const auto tryOut = [&](const InteractionPtr& offered) {
        const auto result = SimulationUtility::Simulate(controller, *offered, weights);
        const int score = GetScore(*result);
        LogStep(2, *offered, score, *result, DebugColor::Purple);
        best = std::max(best, score);
        return best < ClearScore();
    };
    controller.Initializer().InteractionStrategy().CreateInteractionInfos(
        controller, controller.CreateCurrentCameraBoardArea(), tryOut);
    return best;
}

}  // namespace tools
