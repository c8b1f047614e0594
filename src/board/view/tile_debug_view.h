#pragma once

#include "board/model/grid/tile.h"
#include "engine/graphics/color.h"
#include "engine/scene/component.h"
#include "engine/scene/touch_events.h"

namespace engine {
class SpriteDrawer;
class TextLabel;
}  // namespace engine

namespace board {

class TileView;

// What the editor draws over a tile: where its pieces fall, its place, the dotted borders of selection and
// cursor, and a curtain that is painted on and off to plan a tutorial.
class TileDebugView final : public engine::Component,
                            public engine::ClickListener,
                            public engine::HoverListener {
public:
    // With text, borders and curtain hidden. The tile's view outlives this use.
    void Initialize(const Tile& tile, TileView& newTileView, DrawMode mode);

    // There are no arrows for the diagonals.
    void ActivateDropDirectionArrows(const Directions& directions, bool isOn);
    bool IsActiveCoordinateText() const;
    // Each time that it is switched on, it shows the other of coordinates and index.
    void ActivateCoordinateText(bool isOn);

    // -- borders
    bool IsBorderActive() const;
    void SetBorderActive(bool active);
    bool IsSecondBorderActive() const;
    void SetSecondBorderActive(bool active);
    engine::Color BorderColor() const;
    void SetBorderColor(engine::Color color);
    // The dots of the first border jump to and fro.
    bool IsBorderTingle() const { return IsRunning(coTingle); }
    void SetBorderTingle(bool tingles);
    // The first one: hidden, still and white.
    void ResetBorder();

    // -- the curtain. While it is enabled it takes the tile's touches; while it is on it is to be seen.
    bool IsEnabledTutorialCurtain() const;
    void EnableTutorialCurtain(bool isOn);
    bool IsOnTutorialCurtain() const;
    void ActivateTutorialCurtain(bool isOn);
    void OnClickTutorialCurtain() { ActivateTutorialCurtain(!IsOnTutorialCurtain()); }
    // The main button wipes it away, the second one paints it.
    void OnEnterTutorialCurtain();

    void OnPointerClick(const engine::PointerEvent&) override { OnClickTutorialCurtain(); }
    void OnPointerEnter(const engine::PointerEvent& event) override;
    void OnPointerExit(const engine::PointerEvent&) override {}
    void Describe(engine::Fields& fields) override;

private:
    void ToggleDebugText();
    void SetCanvasLayer(int order);
    engine::Task<> Tingle();

    engine::Canvas* canvas = nullptr;
    engine::SceneObject* dropDirectionArrowUp = nullptr;
    engine::SceneObject* dropDirectionArrowRight = nullptr;
    engine::SceneObject* dropDirectionArrowDown = nullptr;
    engine::SceneObject* dropDirectionArrowLeft = nullptr;
    engine::TextLabel* coordinateText = nullptr;
    engine::Drawable* tutorialCurtainRoot = nullptr;
    engine::SceneObject* tutorialCurtain = nullptr;
    engine::SpriteDrawer* dottedBorder = nullptr;
    engine::SpriteDrawer* dottedBorder2 = nullptr;

    TileView* tileView = nullptr;
    Coordinate coordinate;
    int tileIndex = 0;
    bool toggleText = false;  // the coordinates are next
    engine::RoutineId coTingle = 0;
};

}  // namespace board
