#pragma once

#include "board/model/grid/color_index.h"
#include "engine/scene/component.h"

#include <vector>

namespace board {
class SceneMaterial;
}

namespace game {

// On the burst of a fly-away: gives its splinters the colour of a cube.
class CrashTwoTwoEffectHandler final : public engine::Component {
public:
    // A colour without a material changes nothing.
    void ChangeMaterial(board::ColorIndex color);
    void Describe(engine::Fields& fields) override;

private:
    engine::Drawable* piece = nullptr;
    std::vector<board::SceneMaterial*> materials;
};

}  // namespace game
