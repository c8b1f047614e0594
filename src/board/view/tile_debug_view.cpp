/*
 * Sets up and switches the editor's drawings over one tile. Initialize copies the tile's place and
 * index and brings text, borders and curtain to a known state, because the object may have been
 * used before. After that each part is switched by itself: the text alternates through one flag,
 * the first border is turned by a routine whose id is kept, and the curtain shares the touches
 * with the collider of the tile view. Pointer events end in the curtain's on and off state.
 */
#include "board/view/tile_debug_view.h"

#include "board/view/tile_view.h"
#include "engine/core/frame_loop.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene.h"

#include <cmath>
#include <limits>

#include <fmt/format.h>

namespace board {

using namespace engine;

void TileDebugView::Initialize(const Tile& tile, TileView& newTileView, DrawMode mode) {
    // Must be set before the curtain is disabled below, since that call reaches through it to
    // switch the tile's collider on.
    tileView = &newTileView;
    ActivateDropDirectionArrows(tile.GravityDirections(), mode == DrawMode::EDITOR);
    coordinate = {tile.X(), tile.Y()};
    tileIndex = tile.Index();
    // All tiles of a board show the same of the two, whatever their last use has left.
    toggleText = false;
    // Writes the index and leaves the flag at true, so the first time the text is switched on it
    // shows the coordinates.
    ToggleDebugText();
    ActivateCoordinateText(false);
    EnableTutorialCurtain(false);
    ActivateTutorialCurtain(false);
    ResetBorder();
    SetSecondBorderActive(false);
    // The lowest order there is, so that within its sorting layer no other order is below it.
    SetCanvasLayer(std::numeric_limits<int>::min());
}

void TileDebugView::ActivateDropDirectionArrows(const Directions& directions, bool isOn) {
    dropDirectionArrowUp->SetActive(isOn && directions.Contains(Direction::UP));
    dropDirectionArrowRight->SetActive(isOn && directions.Contains(Direction::RIGHT));
    dropDirectionArrowDown->SetActive(isOn && directions.Contains(Direction::DOWN));
    dropDirectionArrowLeft->SetActive(isOn && directions.Contains(Direction::LEFT));
}

bool TileDebugView::IsActiveCoordinateText() const {
    return coordinateText->Object().IsSwitchedOn();
}

void TileDebugView::ActivateCoordinateText(bool isOn) {
    // Only switching on turns the text over, and it does so even if the text was on already.
    // Switching off keeps what comes next.
    if (isOn) ToggleDebugText();
    coordinateText->Object().SetActive(isOn);
}

void TileDebugView::ToggleDebugText() {
    // For column 3, row 5 and index 48 the text goes from " 48 " to "(3,5)" and back.
    coordinateText->SetText(toggleText ? fmt::format("({},{})", coordinate.Column, coordinate.Row)
                                       : fmt::format(" {} ", tileIndex));
    toggleText = !toggleText;
}

void TileDebugView::SetCanvasLayer(int order) {
    if (!canvas) return;
    canvas->SetOverrideSorting(true);
    canvas->SetSortingLayer("Game");
    canvas->SetSortingOrder(order);
}

void TileDebugView::Describe(Fields& fields) {
    fields.Add("canvas", canvas)
        .Add("dropDirectionArrowUp", dropDirectionArrowUp)
        .Add("dropDirectionArrowRight", dropDirectionArrowRight)
        .Add("dropDirectionArrowDown", dropDirectionArrowDown)
        .Add("dropDirectionArrowLeft", dropDirectionArrowLeft)
        .Add("coordinateText", coordinateText)
        .Add("tutorialCurtainRoot", tutorialCurtainRoot)
        .Add("tutorialCurtain", tutorialCurtain)
        .Add("dottedBorder", dottedBorder)
        .Add("dottedBorder2", dottedBorder2);
}

// -- borders

bool TileDebugView::IsBorderActive() const {
    return dottedBorder->Object().IsSwitchedOn();
}

void TileDebugView::SetBorderActive(bool active) {
    dottedBorder->Object().SetActive(active);
}

bool TileDebugView::IsSecondBorderActive() const {
    return dottedBorder2->Object().IsSwitchedOn();
}

void TileDebugView::SetSecondBorderActive(bool active) {
    dottedBorder2->Object().SetActive(active);
}

Color TileDebugView::BorderColor() const {
    return dottedBorder->Tint();
}

void TileDebugView::SetBorderColor(Color color) {
    dottedBorder->SetTint(color);
}

void TileDebugView::SetBorderTingle(bool tingles) {
    // The running routine is stopped first, so that two calls with true don't leave two of them
    // turning the same border.
    StopRoutine(coTingle);
    if (tingles) coTingle = StartRoutine(Tingle());
}

Task<> TileDebugView::Tingle() {
    SceneObject& border = dottedBorder->Object();
    // It has no end of its own and runs until SetBorderTingle stops it. Half a turn every 0.25
    // seconds takes the angle from 0 to 180 and, as 360 modulo 360, back to 0; the modulo keeps it
    // from growing.
    for (;;) {
        border.SetLocalAngle(std::fmod(border.LocalAngles().z + 180, 360.f));
        co_await Delay(0.25);
    }
}

void TileDebugView::ResetBorder() {
    SetBorderTingle(false);
    SetBorderActive(false);
    SetBorderColor(white);
}

// -- the curtain

bool TileDebugView::IsEnabledTutorialCurtain() const {
    return tutorialCurtainRoot->IsTouchable();
}

void TileDebugView::EnableTutorialCurtain(bool isOn) {
    // Collider and curtain are switched against each other, so that only one of the two is set to
    // take the touches.
    tileView->EnableCollider(!isOn);
    tutorialCurtainRoot->SetTouchable(isOn);
}

bool TileDebugView::IsOnTutorialCurtain() const {
    return tutorialCurtain->IsSwitchedOn();
}

void TileDebugView::ActivateTutorialCurtain(bool isOn) {
    tutorialCurtain->SetActive(isOn);
}

void TileDebugView::OnEnterTutorialCurtain() {
    const Input& input = GetScene().Input();
    // The main button is asked first: with both held, the curtain is wiped away.
    if (input.IsHeld(MouseButton::Main)) {
        ActivateTutorialCurtain(false);
    } else if (input.IsHeld(MouseButton::Second)) {
        ActivateTutorialCurtain(true);
    }
}

void TileDebugView::OnPointerEnter(const PointerEvent& event) {
    // A press enters the tile, too. It must not undo the click that follows.
    const Touch* const touch = GetScene().Input().FindTouch(event.id);
    // If a press on a visible curtain were handled here, the main button would hide it and the
    // click would then show it again. A pointer without a touch, or one that began elsewhere, does
    // paint.
    if (!touch || touch->phase != TouchPhase::Began) OnEnterTutorialCurtain();
}

}  // namespace board
