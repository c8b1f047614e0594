#pragma once

#include "engine/graphics/geometry.h"
#include "game/views/shine/material_routine.h"

#include <string>

// Three ways to let a texture of a material stream. Each rests between two passes.
namespace game {

// Scrolls down from the offsets A until one of them has reached its B. With a rotation speed it turns the
// texture once round instead.
class UVStreamController final : public MaterialRoutine {
public:
    void Describe(engine::Fields& fields) override;

private:
    engine::Task<> Run(engine::MaterialDrawer& material) override;
    engine::Task<> Turn(engine::MaterialDrawer& material);
    engine::Task<> Scroll(engine::MaterialDrawer& material);

    std::string textureName;
    engine::Vec2 offsetA{1, 1}, offsetB{-1, -1}, speed{1, 1};
    float rotationSpeed = 0, rotationSet = 0;
    float delayTime = 1;
};

// Scrolls from start to end, up or down, each axis until it has arrived.
class UVStreamController02 final : public MaterialRoutine {
public:
    void Describe(engine::Fields& fields) override;

private:
    struct Axis {
        float offsetStart = 0, offsetEnd = 1, speedDefault = 1;

        bool IsFinishedAt(float offset) const;
        float Speed() const;
    };

    engine::Task<> Run(engine::MaterialDrawer& material) override;
    engine::Task<> Scroll(engine::MaterialDrawer& material);

    std::string textureName;
    Axis x, y;
    float rotationSetting = 0, refStrength = 0;
    float delayTime = 1;
};

// Scrolls on for the width of the texture at a time. The texture can repeat as often as another object is
// scaled, so that it keeps its size on a beam that grows.
class UVStreamMain final : public MaterialRoutine {
public:
    void Describe(engine::Fields& fields) override;

private:
    engine::Task<> Run(engine::MaterialDrawer& material) override;
    engine::Task<> FollowScale(engine::MaterialDrawer& material);

    std::string textureName;
    engine::Vec2 speed{0.5f, 0}, offset;
    float interval = 1;
    bool mapTillingToScale = false;
    engine::SceneObject* scaleParent = nullptr;
};

}  // namespace game
