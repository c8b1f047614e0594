#pragma once

#include "engine/scene/component.h"
#include "engine/scene/scene.h"
#include "engine/scene/scene_loader.h"

namespace game {

// Its object outlasts the scene that it came with.
class PreserveSceneObject final : public engine::Component {
public:
    void WhenCreated() override { GetScene().Loader().Preserve(Object()); }
};

}  // namespace game
