#pragma once

#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"

namespace game {

// Keeps its object where another one is, for as long as that exists.
class TransformTracer final : public engine::Component {
public:
    engine::Handle<engine::SceneObject> target;

    void EachFrame() override {
        if (target) Object().SetWorldPosition(target->WorldPosition());
    }
    void Describe(engine::Fields& fields) override {
        fields.Set<engine::SceneObject*>("target", [this](engine::SceneObject* named) { target = named; });
    }
};

}  // namespace game
