#pragma once

#include "game/views/shine/material_routine.h"

namespace game {

// On the ribbon of a won level, whose animation calls "Enter".
class ClearRibbon final : public engine::Component {
public:
    static void Enter();
    void Describe(engine::Fields& fields) override;
};

// Turns its object for ever, by so many degrees a second.
class ShineRotate final : public engine::Component {
public:
    void EachFrame() override;
    void Describe(engine::Fields& fields) override;

private:
    float xSpeed = 0, ySpeed = 0, zSpeed = 0;
};

// Sweeps the shine of a material from left to right, ever brighter, then rests.
class TrophyShineHandelr final : public MaterialRoutine {
public:
    void Describe(engine::Fields& fields) override;

private:
    engine::Task<> Run(engine::MaterialDrawer& material) override;

    float tintColor = 0;  // how far the sweep has come, from 0 to 1
    float speed = 1;
    float delayTime = 1;
};

}  // namespace game
