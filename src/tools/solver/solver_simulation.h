#pragma once

#include "board/model/controller/play_game_events.h"
#include "tools/solver/solver.h"

namespace tools {

// What a move achieves, counted on a copy of the board while it is played there.
class SimulationResult final : public board::IPlayGameHitEvent,
                               public board::IPlayGameSplashHitEvent,
                               public board::IPlayGameCreateEntityEvent {
public:
    SimulationResult(std::unique_ptr<board::PlayGameController> copy, IWeightStrategy& weights);
    SimulationResult(const SimulationResult&) = delete;
    ~SimulationResult() override;

    int Score() const { return score; }
    board::PlayGameController& Controller() const { return *controller; }
    bool IsCleared() const;
    // A line for each hit, when the solver's log is on.
    const std::string& Histories() const { return histories; }
    // The copy, for whoever looks further ahead. Nothing is counted any more.
    std::unique_ptr<board::PlayGameController> TakeController();

    void OnHit(board::PlayGameController& controller, board::Tile& tile, board::Entity& entity,
               board::HitType hitType, board::Ability* hitAbility) override;
    void OnSplashHit(board::PlayGameController& controller, board::Tile& tile, board::Tile& caller,
                     board::HitType hitType, board::Entity* hitEntity, board::Entity& entity,
                     board::Ability* hitAbility) override;
    void OnCreateEntity(board::PlayGameController& controller, board::EntityIndex index) override;

private:
    void Count(const char* what, const board::Tile& tile, const board::Entity& entity, board::HitType hitType,
               const board::Ability* hitAbility);
    int GetScore(const board::Tile& tile, const board::Entity& entity) const;
    bool IsForMission(const board::Tile& tile, const board::Entity& entity) const;
    // Of a creator piece that makes neither special pieces nor what a mission still needs.
    bool IsUnderIdleCreator(const board::Tile& tile) const;

    int score = 0;
    std::unique_ptr<board::PlayGameController> controller;
    IWeightStrategy& weights;
    std::string histories;
};

namespace SimulationUtility {

// Plays the move on a copy of the board, where placeholders fall in place of cubes and nothing is shuffled:
// the move earns nothing by luck.
std::unique_ptr<SimulationResult> Simulate(const board::PlayGameController& controller,
                                           const board::IInteraction& interaction, IWeightStrategy& weights);
void Initialize(board::PlayGameController& controller, bool spawnDummyPiece);
// Touches the tiles that the interaction has on another board of the same layout, and lets the board settle.
void ProgressOneStep(board::PlayGameController& controller, const board::IInteraction& interaction);

}  // namespace SimulationUtility

// Tries each move out. With a dimension above 1 the solver also looks at what could follow.
class GetScoreBySimulationStrategy final : public IScoreStrategy {
public:
    explicit GetScoreBySimulationStrategy(int dimension = 1) : dimension(dimension) {}

    int ClearScore() const override { return 10'000'000; }
    ScoredMove GetScore(const board::IInteraction& interaction, const board::PlayGameController& controller,
                        IWeightStrategy& weights) override;
    ScoredMove GetScoreByTwoDepth(const board::IInteraction& interaction,
                                  const board::PlayGameController& controller,
                                  IWeightStrategy& weights) override;
    int Dimension() const override { return dimension; }
    void SetCurrentDimension(int depth) override { currentDimension = depth; }

private:
    ScoredMove TryOut(const board::IInteraction& interaction, const board::PlayGameController& controller,
                      IWeightStrategy& weights) const;
    int GetScore(const SimulationResult& result) const;
    int GetBestScore(board::PlayGameController& controller, IWeightStrategy& weights) const;

    int dimension;
    int currentDimension = 1;
};

}  // namespace tools
