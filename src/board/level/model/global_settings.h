#pragma once

#include "board/level/model/camera_parameter.h"
#include "board/level/model/entity_parameters.h"
#include "board/level/model/setting_parameters.h"
#include "board/model/rules/global_setting.h"

#include <span>
#include <vector>

// The level-wide settings, except for the colours of falling pieces and for spawning, which have files of
// their own. Most only carry what the level says; whoever needs it asks the controller for the setting.

namespace board {

class Ability;
class GameController;
class IGameInitializer;
class ScoreVariableManager;
struct CreatorDetail;

// The scores that the stars take.
class ScoreGlobalSetting final : public GlobalSettingWithParameter<ScoreParameter> {
public:
    // The variables outlive the setting.
    ScoreGlobalSetting(int scoreCount, const ScoreVariableManager& variables);
    GlobalSetting* Clone(Arena& arena) const override { return arena.Make<ScoreGlobalSetting>(*this); }

    // 0 for a number of stars that the level does not know.
    int GetScore(int starCount) const;
    std::vector<int> Scores() const { return parameter ? parameter->scores : std::vector<int>{}; }
    // From the missions, the moves and the game's score variables.
    void CalculateScore(const GameController& controller);
    static int GetMissionScore(const GameController& controller);

    bool Exclusive() const override { return true; }
    void AfterInitialize(GameController& controller) override;

private:
    const ScoreVariableManager* variables;
};

class DifficultyGlobalSetting final : public GlobalSettingWithParameter<DifficultyParameter> {
public:
    DifficultyGlobalSetting() : GlobalSettingWithParameter(GlobalSettingIndex::DIFFICULTY) {}
    GlobalSetting* Clone(Arena& arena) const override { return arena.Make<DifficultyGlobalSetting>(*this); }
    bool Exclusive() const override { return true; }

    float ExpectedFailCount() const { return parameter ? parameter->expectedFailCount : 0; }
    void SetExpectedFailCount(float count) {
        if (parameter) parameter->expectedFailCount = count;
    }
};

// The sections of a level that is larger than the screen, each with missions of its own.
class CameraGlobalSetting final : public GlobalSettingWithParameter<CameraParameter> {
public:
    CameraGlobalSetting() : GlobalSettingWithParameter(GlobalSettingIndex::CAMERA) {}
    GlobalSetting* Clone(Arena& arena) const override;
    void MoveToCopy(std::span<Tile* const> copiedTiles) override;
    bool Exclusive() const override { return true; }
    void InitializeAfterLoad(GameController& controller) override;

    // A play slides the windows of its own.
    std::span<CameraDetailParameter> Details() {
        return parameter ? parameter->cameraDetails : std::span<CameraDetailParameter>();
    }
};

// Travels with the level; the turn loop takes its cascading rate from the configuration.
class CascadingGlobalSetting final : public GlobalSettingWithParameter<CascadingOptionParameter> {
public:
    CascadingGlobalSetting() : GlobalSettingWithParameter(GlobalSettingIndex::CASCADING) {}
    GlobalSetting* Clone(Arena& arena) const override { return arena.Make<CascadingGlobalSetting>(*this); }
    bool Exclusive() const override { return true; }
};

// What mystery pieces turn into.
class MysteryGlobalSetting final : public GlobalSettingWithParameter<MysteryParameter> {
public:
    explicit MysteryGlobalSetting(const std::vector<const Entity*>& mysteryEntities);
    GlobalSetting* Clone(Arena& arena) const override { return arena.Make<MysteryGlobalSetting>(*this); }
    bool Exclusive() const override { return true; }
    // Levels store weights by position, and the game's list of entities may have changed since.
    void InitializeAfterLoad(GameController& controller) override;

    std::span<const MysteryProbability> GeneratableEntities() const {
        return parameter ? std::span<const MysteryProbability>(parameter->generatableEntities)
                         : std::span<const MysteryProbability>();
    }
};

class TimeBombGlobalSetting final : public GlobalSettingWithParameter<TimeBombGlobalSettingParameter> {
public:
    TimeBombGlobalSetting() : GlobalSettingWithParameter(GlobalSettingIndex::TIME_BOMB) {}
    GlobalSetting* Clone(Arena& arena) const override { return arena.Make<TimeBombGlobalSetting>(*this); }
    bool Exclusive() const override { return true; }

    // The countdown of time bombs that are made during play.
    int CreationTimeCount() const { return parameter ? parameter->creationTimeCount : 0; }
};

class SpreaderGlobalSetting final : public GlobalSettingWithParameter<EntityParameter> {
public:
    // The details are the initializer's; the first one is the default.
    explicit SpreaderGlobalSetting(const std::vector<CreatorDetail>& spreaderEntities);
    GlobalSetting* Clone(Arena& arena) const override { return arena.Make<SpreaderGlobalSetting>(*this); }
    bool Exclusive() const override { return true; }

    const Entity* SpreadEntity() const { return parameter ? parameter->entity : nullptr; }
    const std::vector<CreatorDetail>& SpreaderEntities() const { return *spreaderEntities; }

private:
    const std::vector<CreatorDetail>* spreaderEntities;
};

class BossGlobalSetting final : public GlobalSettingWithParameter<BossGlobalSettingParameter> {
public:
    BossGlobalSetting();
    GlobalSetting* Clone(Arena& arena) const override { return arena.Make<BossGlobalSetting>(*this); }
    bool Exclusive() const override { return false; }
    // Bosses come in from one of the four sides, in the colour of those on the board.
    void AfterInitialize(GameController& controller) override;

    const BossGlobalSettingParameter& Boss() const { return *parameter; }
    ColorIndex SpawnColor() const { return spawnColor; }
    void SetSpawnColor(ColorIndex color) { spawnColor = color; }

private:
    ColorIndex spawnColor = ColorIndex::NO_COLOR;
};

class ReverseGravityGlobalSetting final
    : public GlobalSettingWithParameter<ReverseGravityGlobalSettingParameter> {
public:
    ReverseGravityGlobalSetting() : GlobalSettingWithParameter(GlobalSettingIndex::REVERSE_GRAVITY) {}
    GlobalSetting* Clone(Arena& arena) const override {
        return arena.Make<ReverseGravityGlobalSetting>(*this);
    }
    bool Exclusive() const override { return true; }

    int FillLength() const { return parameter ? parameter->fillLength : 1; }
};

// A booster that fills up as the player collects something, and what it puts on the board.
class BoosterGlobalSetting final : public GlobalSettingWithParameter<BoosterGlobalSettingParameter> {
public:
    explicit BoosterGlobalSetting(BoosterGlobalSettingIndex index);
    GlobalSetting* Clone(Arena& arena) const override { return arena.Make<BoosterGlobalSetting>(*this); }
    bool Exclusive() const override { return false; }
    bool IsEqual(const GlobalSetting* other) const override;

    // None without a booster mission.
    Mission* GetClonedMission(Arena& arena) const;
    // Throws its boosters onto the board; none when it has none.
    Ability* GetBoosterAbility(Arena& arena) const;
    bool IsValidTarget(const Entity& collected) const;
    const std::vector<const Entity*>& CreateBoosters() const { return parameter->createBoosters; }
};

}  // namespace board
