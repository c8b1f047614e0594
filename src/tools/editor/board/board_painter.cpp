/*
 * Turns mouse, wheel and keys into recorded edits of the board. Each frame UpdateMouseEdits
 * follows the stroke and lets Paint record a step per newly reached tile, while UpdateWheel tunes
 * layers by held keys. The edits are closures given to BoardEdit::Record. They keep a tile's
 * index, not its pointer, and look the tile up when they run, because tiles can be replaced in
 * between. Initialize has to come first: until then EachFrame does nothing.
 */
#include "tools/editor/board/board_painter.h"

#include "board/entities/collectors/collect_color_piece.h"
#include "board/model/controller/creator.h"
#include "board/view/entity_view.h"
#include "engine/scene/scene.h"
#include "engine/ui/scroll_view.h"
#include "tools/editor/board/copy_and_paste_handler.h"
#include "tools/editor/board/edit_game_view.h"
#include "tools/editor/board/edit_tool.h"
#include "tools/editor/board/editor_input.h"
#include "tools/editor/inspector/edit_inspector.h"
#include "tools/editor/level/board_edit.h"
#include "tools/editor/popups/popup_utility.h"
#include "tools/hot_keys/hot_key_helper.h"
#include "tools/panel/tinkerdeck_manager.h"

#include <algorithm>

#include <fmt/format.h>

namespace tools {
namespace {

using namespace board;
using engine::MouseButton;

// Arrow keys win over the wheel, of which only the sign counts: 3.5 gives 1 and -0.2 gives -1, so
// a frame tunes by one step at most.
int ScrollAmountOf(const engine::Input& input) {
    if (input.WasKeyPressed("Left")) return -1;
    if (input.WasKeyPressed("Right")) return 1;
    return (input.Wheel() > 0) - (input.Wheel() < 0);
}

}  // namespace

void BoardPainter::Initialize(EditTool& palette) {
    editTool = &palette;
    view = Object().Get<EditGameView>();
    InitializeWheelKeyCodeCombinations();
    // The cached input holds a pointer to a tile and the dragged places belong to the old board,
    // so both are dropped. Painting resumes only with a new press.
    replacingTiles = view->OnTilesReplaced.Add([this] {
        tileDragStarted = false;
        draggedTiles.clear();
        cachedInputData.reset();
    });
}

void BoardPainter::InitializeWheelKeyCodeCombinations() {
    using enum Layer;
    // The framework's kinds, then this game's.
    wheelKeyCodeCombinations = {
        {'b', BOSS},
        {'c', CONVEYOR},
        {'d', PIECE},
        {'n', CONVEYOR},
        {'o', PIECE},
        {'p', PORTAL},
        {'q', PORTAL},
        {'r', PIECE},
        {'s', PANEL},
        {'t', PIECE},
        {'v', REVERSE_GRAVITY_PORTAL},
        {'w', LOCK},
        {'x', LOCK},
    };
    // Added one by one, so that a key already in the table above throws here. That table is
    // assigned afresh, so a second Initialize doesn't clash with itself.
    for (const char digit : std::string_view("123456"))
        AddWheelKeyCodeCombinations(digit, PIECE);
    for (const char letter : std::string_view("jkui"))
        AddWheelKeyCodeCombinations(letter, LOCK);
}

void BoardPainter::AddWheelKeyCodeCombinations(char key, Layer layer) {
    // A key stands for one layer, but a layer may have several keys.
    if (std::ranges::count(wheelKeyCodeCombinations, key, &std::pair<char, Layer>::first))
        throw std::invalid_argument(fmt::format("The key {} tunes a layer already", key));
    wheelKeyCodeCombinations.emplace_back(key, layer);
}

void BoardPainter::ShowPiecePopup() {
    Tile* const tile = view->RaycastTile();
    if (!tile) return;
    // Clones the entity before the picker opens, as the picker edits it in place. The returned
    // callback records a step only if something changed.
    const auto record = [&](Entity* entity) {
        Entity* const before = entity->Clone(view->Controller()->Arena());
        return [this, tile, entity, before](bool isChanged) {
            if (isChanged) RecordPicks(*tile, *entity, *before);
        };
    };
    if (auto* const creator = tile->GetEntity<Creator>()) {
        // One that was painted just now has no list yet.
        creator->OnCreateAfterLoad(*view->Controller(), *tile);
        PopupUtility::ShowCreatorSelectionPopup(*creator, record(creator));
    }
    if (auto* const piece = tile->GetEntity<CollectColorPiece>())
        PopupUtility::ShowCollectColorPopup(*piece, record(piece));
}

// The picker has edited the entity in place: that becomes a step of the history, like any other edit.
void BoardPainter::RecordPicks(Tile& tile, Entity& picked, const Entity& before) {
    EditGameController& controller = *view->Controller();
    // Keeps the picked result in a clone and puts the old parameter back, so that the recorded
    // step starts from the state before the picker and makes the change itself.
    Entity* const after = picked.Clone(controller.Arena());
    picked.SetParameter(before.GetParameter());
    const auto pick = [&controller, after, place = tile.Index()] {
        Tile& edited = *controller.GetTile(place);
        Entity* const entity = edited.GetEntity(after->Layer());
        // When the step runs again, the tile may hold something else in that layer. An entity of
        // another index is left alone.
        if (!entity || entity->Index() != after->Index()) return;
        entity->SetParameter(after->GetParameter());
        controller.OnChangeEntity(edited, *entity);
    };
    BoardEdit::Record(controller, pick, [this] { MarkModified(); });
}

void BoardPainter::WhenEnabled() {
    // With a cursor on the board, these keys move that.
    const auto withoutCursor = [this](std::function<void()> action) {
        // Tested at the key press, not at binding, since view is null until Initialize. The
        // coordinate key isn't wrapped and works with a cursor too.
        return [this, action] {
            if (view && !Object().Get<EditGameViewCopyAndPasteHandler>()->AnySelected()) action();
        };
    };
    HotKeyHelper::AddKeyBindings(
        *this,
        {{"레이어 한 칸 올리기", "Up", {}, withoutCursor([this] { view->LayerUp(); })},
         {"레이어 한 칸 내리기", "Down", {}, withoutCursor([this] { view->LayerDown(); })},
         {"인덱스, 좌표 보이기", ",", {}, [this] { Object().Get<EditGameView>()->ShowCoordinate(); }},
         {"Creator, ColorCollect피스 설정 팝업 열기", "C", {}, withoutCursor([this] { ShowPiecePopup(); })}});
    HotKeyHelper::ReserveKeys(*this, {"Left", "Right", "Up", "Down"});
    // The right button is a brush here.
    TinkerdeckManager::Instance().ActivateGestureDetector(false);
}

void BoardPainter::WhenDisabled() {
    HotKeyHelper::RemoveKeyBindings(*this);
    TinkerdeckManager::Instance().ActivateGestureDetector(true);
}

void BoardPainter::EachFrame() {
    // An open popup blocks everything below, so that a click in a picker doesn't paint the board
    // behind it.
    if (!view || !view->Controller() || PopupUtility::CurrentPopup()) return;
    const engine::Input& input = GetScene().Input();
    // A drag that scrolls the view must not paint as well.
    if (!view->IsScrolling()) UpdateMouseEdits();
    // So that the wheel tunes a sample, and doesn't scroll it away.
    editTool->ToolScroll().SetEnabled(EditorInput::IsLeftHeld(input) || !input.IsAnyKeyHeld());
    if (!EditorInput::AreKeysTaken(GetScene())) UpdateWheel();
}

void BoardPainter::UpdateMouseEdits() {
    const engine::Input& input = GetScene().Input();
    Entity* const picked =
        editTool->IsSelectedEntity() ? &editTool->GetCurrentEntityView()->Entity() : nullptr;
    // The release is handled before the press: if both fall in one frame, the old stroke is
    // finished with its tiles before the press clears the list.
    if (EditorInput::WasLeftReleased(input) || input.WasReleased(MouseButton::Second)) FinishDrag(picked);
    if (EditorInput::WasLeftPressed(input) || input.WasPressed(MouseButton::Second)) {
        // A stroke has to begin on a tile. Pressing beside the board and dragging onto it paints
        // nothing.
        tileDragStarted = view->RaycastTile() != nullptr;
        draggedTiles.clear();
        // Without a brush, the right button does what the key C does.
        if (!picked && input.WasPressed(MouseButton::Second)) ShowPiecePopup();
    }
    Tile* const tile = tileDragStarted && picked ? view->RaycastTile() : nullptr;
    if (!tile) return;
    // With both buttons held, placing wins.
    if (EditorInput::IsLeftHeld(input))
        Paint({tile, picked, Stroke::Place});
    else if (input.IsHeld(MouseButton::Second))
        Paint({tile, picked, Stroke::Erase});
}

void BoardPainter::Paint(const InputData& input) {
    // Stores the new input and compares it with the previous one, as this runs every frame while a
    // button is held. Resting on a tile records one edit; going from A to B and back to A records
    // three.
    if (std::exchange(cachedInputData, input) == input) return;
    EditGameController& controller = *view->Controller();
    // The sample in the palette may be tuned before the edit is redone.
    Entity* const brush = input.selectedEntity->Clone(controller.Arena());
    const int place = input.clickedTile->Index();
    const auto edit = [&controller, brush, place, stroke = input.stroke] {
        Tile* const tile = controller.GetTile(place);
        // Erasing is done by the picked brush too, through its UndoApply, so it also needs a
        // selection.
        stroke == Stroke::Place ? brush->Apply(controller, tile) : brush->UndoApply(controller, tile);
        controller.OnUpdateTile(*tile);
    };
    lastEdit = BoardEdit::Record(controller, edit, [this] { MarkModified(); });
    // Lists placed tiles once each: A, B, A gives A and B. Erased tiles are not passed to
    // DragFinished.
    if (input.stroke == Stroke::Place && !std::ranges::count(draggedTiles, place))
        draggedTiles.push_back(place);
}

void BoardPainter::FinishDrag(Entity* picked) {
    tileDragStarted = false;
    // Empties the list while taking it, so that a second release finds nothing to finish.
    const std::vector<int> dragged = std::exchange(draggedTiles, {});
    if (!picked || dragged.empty()) return;
    EditGameController& controller = *view->Controller();
    // Adds the end of the drag to the last recorded edit, not as a step of its own. Paint sets
    // lastEdit before it lists a tile, so a list that isn't empty means there is an edit to
    // extend.
    lastEdit->Extend([&controller, dragged, brush = picked->Clone(controller.Arena())] {
        std::vector<Tile*> tiles;
        for (const int place : dragged)
            tiles.push_back(controller.GetTile(place));
        brush->DragFinished(controller, tiles);
    });
}

void BoardPainter::UpdateWheel() {
    const engine::Input& input = GetScene().Input();
    const int amount = ScrollAmountOf(input);
    if (amount == 0) return;
    EditGameController& controller = *view->Controller();
    Tile* const tile = view->RaycastTile();
    EntityView* const sample = editTool->GetToolEntityByMousePosition();
    for (const auto& [key, layer] : wheelKeyCodeCombinations) {
        // The table is in lower case and the input's key names in upper case: 'b' asks for "B",
        // while digits stay the same. With several keys held, each tunes its own layer.
        if (!input.IsKeyHeld(std::string(1, static_cast<char>(std::toupper(key))))) continue;
        // The board goes before the palette: the sample is tuned only if no tile with this layer
        // lies under the pointer.
        if (tile && tile->HasLayer(layer)) {
            const auto tune = [&controller, place = tile->Index(), layer = layer, amount, key = key] {
                Tile& tuned = *controller.GetTile(place);
                // Looked up again, because the layer may be empty by the time the step is
                // repeated.
                if (Entity* const entity = tuned.GetEntity(layer))
                    entity->OnWheelScrollCombination(controller, tuned, amount, key);
            };
            BoardEdit::Record(
                controller, tune, [this] { MarkModified(); }, BoardEdit::WhenIdle::Forgotten);
        } else if (sample) {
            editTool->Tune(*sample, amount, key);
        }
        // Without this, painting the same tile with the same brush right after tuning would pass
        // for a repeat and be skipped.
        cachedInputData.reset();
    }
}

// Handed to each Record call here, so that an edit also marks the inspector as modified.
void BoardPainter::MarkModified() const {
    view->Inspector().SetModified();
}

}  // namespace tools
