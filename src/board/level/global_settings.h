#pragma once

#include "board/level/camera_parameter.h"
#include "board/model/controller/dynamic_difficulty.h"
#include "board/model/rules/global_setting.h"

#include <span>

namespace board {

class Entity;

// What the turn loop asks of the level's settings.

class NormalPieceGlobalSetting : public GlobalSetting {
public:
    // A weight for each colour, by its index; 0 where the colour does not occur in the level.
    virtual std::span<const int> Probabilities() const = 0;
    virtual void ResetProbabilities(DynamicDifficulty difficulty) = 0;

protected:
    NormalPieceGlobalSetting() : GlobalSetting(GlobalSettingIndex::NORMAL_PIECE) {}
};

class SpawnPieceGlobalSetting : public GlobalSetting {
public:
    // The kind that it lets creators make, or none.
    virtual const Entity* CreatorEntity() const = 0;
    virtual bool CanSpawn(PlayGameController& controller) = 0;
    virtual Entity* Spawn(PlayGameController& controller) = 0;

protected:
    SpawnPieceGlobalSetting() : GlobalSetting(GlobalSettingIndex::SPAWN_PIECE) {}
};

class CameraGlobalSetting : public GlobalSettingWithParameter<CameraParameter> {
public:
    // The sections, in their order. They stay where they are once the level is loaded.
    const std::vector<CameraDetailParameter>& Details() const { return parameter->cameraDetails; }

protected:
    CameraGlobalSetting() : GlobalSettingWithParameter(GlobalSettingIndex::CAMERA) {}
};

class DifficultyGlobalSetting : public GlobalSetting {
public:
    virtual float ExpectedFailCount() const = 0;

protected:
    DifficultyGlobalSetting() : GlobalSetting(GlobalSettingIndex::DIFFICULTY) {}
};

}  // namespace board
