#pragma once

#include "engine/scene/drawing/drawable.h"

#include <vector>

namespace board {
class GameController;
}

namespace engine {
class LayoutRect;
}

namespace tools {

// The whole board in small, a spot for each tile, and a frame around the part that is in sight.
class MiniMapCanvas final : public engine::Drawable {
public:
    // `inSight` is a fraction of the board, from its lower left corner.
    void SetMiniMapArea(const board::GameController& shown, const engine::Rect& inSight);

    void Draw(engine::Painter& painter) override;
    engine::Rect Bounds() const override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Rect MapArea() const;

    engine::LayoutRect* miniMapArea = nullptr;
    int columns = 1;
    std::vector<engine::Color> spots;
};

}  // namespace tools
