#pragma once

#include "board/model/grid/arena.h"
#include "board/model/grid/color_index.h"
#include "board/model/rules/parameter.h"

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace board {

class Entity;
class GameController;
class Tile;

// A mission's answer to something that happened on the board.
enum class MissionResult : int32_t {
    NONE = 0,
    CHANGED = 1,   // the mission changed
    ACHIEVED = 2,  // the entity counted toward it
};

enum class MissionIndex : int32_t {
    NONE = 0,
    DESTROY_ENTITY = 1,
    ELIMINATE_ENTITY = 3,
    HIT_ENTITY = 4,
    FILL_ENTITY = 5,
    ELIMINATE_DURABILITY_ENTITY = 6,
    MERGE_SPECIAL_PIECE = 7,
    REACH_TO_SCORE = 8,
};
constexpr std::string_view EnumNames(MissionIndex) {
    return "NONE, DESTROY_ENTITY, ELIMINATE_ENTITY = 3, HIT_ENTITY, FILL_ENTITY, "
           "ELIMINATE_DURABILITY_ENTITY, MERGE_SPECIAL_PIECE, REACH_TO_SCORE";
}

// What the player must achieve in a level. Lives in the arena of its controller, or of the game's initializer
// for a template.
class Mission {
public:
    virtual ~Mission() = default;
    Mission& operator=(const Mission&) = delete;
    virtual Mission* Clone(Arena& arena) const = 0;

    MissionIndex Index() const { return index; }
    // A template of the kind that it counts, or none.
    Entity* MissionEntity() const { return missionEntity; }
    void SetMissionEntity(Entity* entity) { missionEntity = entity; }
    int GetInitialGoalCount() const { return initialGoalCount; }
    // The tiles that it watches.
    std::span<Tile* const> Tiles() const { return tiles; }
    // After Clone, for the copy of a board: watches the same places there.
    void MoveToCopy(std::span<Tile* const> copiedTiles);

    // This entity on this tile counts. Spawn settings ask without a tile.
    virtual bool IsValid(const Tile* tile, const Entity& entity) const = 0;
    // What the mission panel shows. The player looks for that very picture, so it looks as its pieces did
    // when the level began: with as many layers as most of them, and in their colour if all had the same.
    virtual Entity* CreateMissionEntity(GameController& controller) const;
    virtual MissionResult OnCreateEntity(Tile&, Entity&) { return MissionResult::NONE; }
    virtual MissionResult OnDestroyEntity(Tile& tile, Entity& entity) = 0;
    virtual MissionResult OnHitEntity(Tile&, Entity&) { return MissionResult::NONE; }
    // Only missions to reach a score answer it.
    virtual MissionResult OnScore(int /*addedScore*/) { return MissionResult::NONE; }
    // Two special pieces merged; either may be none. Only missions to merge answer it.
    virtual MissionResult OnMergeSpecialPiece(const Entity* /*piece1*/, const Entity* /*piece2*/) {
        return MissionResult::NONE;
    }
    virtual int CompareTo(const Mission* other) const;
    bool Equals(const Mission* other) const { return CompareTo(other) == 0; }
    // Complete when less than 1 is left.
    virtual int GetRemainCount(const GameController& controller) const = 0;
    virtual void AfterInitialize(GameController& controller, std::span<Tile* const> missionTiles);
    virtual bool IsSuppressSpawn() const { return true; }
    virtual int GetTotalScore() const;
    virtual std::string ToString() const;

    virtual void SetParameter(const Parameter* parameter) = 0;
    virtual Parameter* GetParameter() = 0;
    virtual const std::type_info& GetParameterType() const = 0;

protected:
    explicit Mission(MissionIndex index) : index(index) {}
    Mission(const Mission&) = default;

    // When the level begins.
    void SetTiles(std::span<Tile* const> missionTiles);
    void SetInitialGoalCount(int count) { initialGoalCount = count; }
    // What stands on its tiles now and would count toward it.
    std::vector<const Entity*> AchievableEntities() const;

private:
    MissionIndex index;
    Entity* missionEntity = nullptr;
    int initialGoalCount = 0;
    std::vector<Tile*> tiles;
    std::optional<int> shownLayers;
    std::optional<ColorIndex> shownColor;
};

template <typename T>
class MissionWithParameter : public WithParameter<T, Mission> {
protected:
    explicit MissionWithParameter(MissionIndex index, T parameter = {})
        : WithParameter<T, Mission>(std::move(parameter), index) {}
};

// A mission that counts down one for each valid destruction. T is a parameter with a goal.
template <typename T>
class MissionWithGoal : public MissionWithParameter<T> {
public:
    MissionResult OnDestroyEntity(Tile& tile, Entity& entity) override {
        if (!this->parameter || this->parameter->Goal() < 1 || !this->IsValid(&tile, entity)) {
            return MissionResult::NONE;
        }
        SetGoal(this->parameter->Goal() - 1);
        return MissionResult::ACHIEVED;
    }
    int GetRemainCount(const GameController&) const override {
        return this->parameter ? this->parameter->Goal() : 0;
    }
    void AfterInitialize(GameController& controller, std::span<Tile* const> missionTiles) override {
        this->SetTiles(missionTiles);
        if (this->parameter && this->parameter->AutoCalculated()) {
            SetGoal(GetAutoCalculatedGoalCount(controller));
        }
        this->SetInitialGoalCount(this->GetRemainCount(controller));
    }
    virtual void SetGoal(int value) {
        if (this->parameter) this->parameter->SetGoal(value);
    }
    virtual int GetMissionCountByEntity(const Entity&) const { return 1; }
    // What the board holds for the mission just now.
    virtual int GetAutoCalculatedGoalCount(const GameController&) const {
        int count = 0;
        for (const Entity* entity : this->AchievableEntities())
            count += GetMissionCountByEntity(*entity);
        return count;
    }

protected:
    using MissionWithParameter<T>::MissionWithParameter;
};

}  // namespace board
