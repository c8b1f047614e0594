#pragma once

#include "engine/scene/component.h"

#include <vector>

namespace game {

// Shows a level's stars by one of three pictures, or by none.
class LevelStarHolder final : public engine::Component {
public:
    // By the number under which StarCount keeps the level.
    void InitLevelStarHolder(int level);
    void Describe(engine::Fields& fields) override;

private:
    std::vector<engine::SceneObject*> stars;  // for one, two and three
};

}  // namespace game
