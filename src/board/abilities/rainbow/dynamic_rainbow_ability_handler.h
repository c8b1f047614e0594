#pragma once

#include "engine/core/tasks/task.h"

namespace board {

class DynamicRainbowAbility;
class Entity;
class Tile;

struct RainbowBeamData {
    Tile* StartTile = nullptr;
    Tile* TargetTile = nullptr;
    Entity* TargetEntity = nullptr;  // the piece that stood there when the beam started
    int Order = 0;                   // within its effect, from 0
};

// A play view that shows rainbows beam by beam. The rainbow waits for each of these.
class IDynamicRainbowAbilityHandler {
public:
    virtual engine::Task<> OnAppearDynamicRainbow(DynamicRainbowAbility& ability) = 0;
    virtual engine::Task<> OnRainbowBeam(RainbowBeamData beam) = 0;
    virtual engine::Task<> OnDisappearDynamicRainbow(DynamicRainbowAbility& ability) = 0;

protected:
    ~IDynamicRainbowAbilityHandler() = default;
};

}  // namespace board
