#pragma once

#include "board/level/model/setting_parameters.h"
#include "board/model/rules/mission.h"

namespace board {

// Clear so many of a kind.
class DestroyEntityMission : public MissionWithGoal<GoalParameter> {
public:
    explicit DestroyEntityMission(Entity* missionEntity = nullptr);
    Mission* Clone(Arena& arena) const override { return arena.Make<DestroyEntityMission>(*this); }

    bool IsValid(const Tile* tile, const Entity& entity) const override;
};

// Clear all of a kind. What is left is counted on the board, so that entities that appear later count too.
class EliminateEntityMission : public MissionWithParameter<ZeroParameter> {
public:
    explicit EliminateEntityMission(Entity* missionEntity = nullptr,
                                    MissionIndex index = MissionIndex::ELIMINATE_ENTITY);
    Mission* Clone(Arena& arena) const override { return arena.Make<EliminateEntityMission>(*this); }

    bool IsValid(const Tile* tile, const Entity& entity) const override;
    MissionResult OnCreateEntity(Tile& tile, Entity& entity) override;
    MissionResult OnDestroyEntity(Tile& tile, Entity& entity) override;
    int GetRemainCount(const GameController&) const override { return GetGoalCount(); }
    virtual int GetGoalCount() const;
};

// The same, counting the hits that they still take.
class EliminateDurabilityEntityMission final : public EliminateEntityMission {
public:
    explicit EliminateDurabilityEntityMission(Entity* missionEntity = nullptr);
    Mission* Clone(Arena& arena) const override {
        return arena.Make<EliminateDurabilityEntityMission>(*this);
    }

    MissionResult OnHitEntity(Tile& tile, Entity& entity) override;
    MissionResult OnDestroyEntity(Tile&, Entity&) override { return MissionResult::NONE; }
    void AfterInitialize(GameController& controller, std::span<Tile* const> missionTiles) override;
    int GetGoalCount() const override;
    int GetTotalScore() const override;

private:
    int hitScore = 0;
};

// Hit a kind so many times.
class HitEntityMission final : public MissionWithGoal<GoalParameter> {
public:
    explicit HitEntityMission(Entity* missionEntity = nullptr);
    Mission* Clone(Arena& arena) const override { return arena.Make<HitEntityMission>(*this); }

    bool IsValid(const Tile* tile, const Entity& entity) const override;
    MissionResult OnHitEntity(Tile& tile, Entity& entity) override;
    MissionResult OnDestroyEntity(Tile&, Entity&) override { return MissionResult::NONE; }
    void AfterInitialize(GameController& controller, std::span<Tile* const> missionTiles) override;
    int GetMissionCountByEntity(const Entity& entity) const override;
    int GetTotalScore() const override;

private:
    int hitScore = 0;
};

// Have a kind appear on so many tiles.
class FillEntityMission final : public MissionWithGoal<GoalParameter> {
public:
    explicit FillEntityMission(Entity* missionEntity = nullptr);
    Mission* Clone(Arena& arena) const override { return arena.Make<FillEntityMission>(*this); }

    bool IsValid(const Tile* tile, const Entity& entity) const override;
    MissionResult OnCreateEntity(Tile& tile, Entity& entity) override;
    MissionResult OnDestroyEntity(Tile&, Entity&) override { return MissionResult::NONE; }
    int GetAutoCalculatedGoalCount(const GameController& controller) const override;
};

// Merge two given special pieces so many times, in either order.
class MergeSpecialPieceMission final : public MissionWithGoal<EntityAndGoalParameter> {
public:
    explicit MergeSpecialPieceMission(Entity* firstPiece = nullptr, Entity* secondPiece = nullptr);
    Mission* Clone(Arena& arena) const override { return arena.Make<MergeSpecialPieceMission>(*this); }

    bool IsValid(const Tile*, const Entity&) const override { return false; }
    MissionResult OnDestroyEntity(Tile&, Entity&) override { return MissionResult::NONE; }
    MissionResult OnMergeSpecialPiece(const Entity* piece1, const Entity* piece2) override;
    int GetMissionCountByEntity(const Entity&) const override { return 0; }
    int CompareTo(const Mission* other) const override;
};

// Reach a score. What is left may fall below 0.
class ReachScoreMission final : public MissionWithGoal<GoalParameter> {
public:
    // The entity is what the mission panel shows.
    explicit ReachScoreMission(Entity* scoreDisplayer = nullptr);
    Mission* Clone(Arena& arena) const override { return arena.Make<ReachScoreMission>(*this); }

    bool IsValid(const Tile*, const Entity&) const override { return false; }
    MissionResult OnDestroyEntity(Tile&, Entity&) override { return MissionResult::NONE; }
    MissionResult OnScore(int addedScore) override;
    // The score for one star.
    int GetAutoCalculatedGoalCount(const GameController& controller) const override;
};

}  // namespace board
