#pragma once

#include "engine/scene/drawing/drawable.h"
#include "engine/ui/scroll_view.h"

#include <string>

namespace board {
class GameController;
}

namespace engine {
class TextLabel;
}

namespace tools {

// Drags its content only while a key is held: otherwise a drag paints.
class ActiveKeyScrollRect final : public engine::ScrollView {
public:
    bool IsKeyHeld() const;

    void OnBeginDrag(const engine::PointerEvent& event) override;
    void OnWheel(const engine::PointerEvent& event) override;
    void Describe(engine::Fields& fields) override;

private:
    std::string activeKey = "Left Shift";
};

// The outline of one of the camera's areas, with its number.
class CameraView final : public engine::Component {
public:
    void Initialize(int index);
    void SetRect(const engine::Rect& area);
    void Describe(engine::Fields& fields) override;

private:
    engine::TextLabel* indexText = nullptr;
};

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
