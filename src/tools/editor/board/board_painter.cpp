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
    replacingTiles = view->OnTilesReplaced.Add([this] {
        tileDragStarted = false;
        draggedTileList.clear();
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
    for (const char digit : std::string_view("123456"))
        AddWheelKeyCodeCombinations(digit, PIECE);
    for (const char letter : std::string_view("jkui"))
        AddWheelKeyCodeCombinations(letter, LOCK);
}

void BoardPainter::AddWheelKeyCodeCombinations(char key, Layer layer) {
    if (std::ranges::count(wheelKeyCodeCombinations, key, &std::pair<char, Layer>::first))
        throw std::invalid_argument(fmt::format("The key {} tunes a layer already", key));
    wheelKeyCodeCombinations.emplace_back(key, layer);
}

void BoardPainter::ShowPiecePopup() {
    Tile* const tile = view->RaycastTile();
    if (!tile) return;
    const auto redraw = [&](Entity* entity) {
        return [this, tile, entity](bool isChanged) {
            view->Controller()->OnChangeEntity(*tile, *entity);
            if (isChanged) MarkModified();
        };
    };
    if (auto* const creator = tile->GetEntity<Creator>()) {
        // One that was painted just now has no list yet.
        creator->OnCreateAfterLoad(*view->Controller(), *tile);
        PopupUtility::ShowCreatorSelectionPopup(*creator, redraw(creator));
    }
    if (auto* const piece = tile->GetEntity<CollectColorPiece>())
        PopupUtility::ShowCollectColorPopup(*piece, redraw(piece));
}

void BoardPainter::WhenEnabled() {
    // With a cursor on the board, these keys move that.
    const auto withoutCursor = [this](std::function<void()> action) {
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
    if (!view || !view->Controller() || PopupUtility::CurrentPopup()) return;
    const engine::Input& input = GetScene().Input();
    if (!view->IsScrolling()) UpdateMouseEdits();
    // So that the wheel tunes a sample, and doesn't scroll it away.
    editTool->ToolScroll().SetEnabled(EditorInput::IsLeftHeld(input) || !input.IsAnyKeyHeld());
    if (!EditorInput::AreKeysTaken(GetScene())) UpdateWheel();
}

void BoardPainter::UpdateMouseEdits() {
    const engine::Input& input = GetScene().Input();
    Entity* const picked =
        editTool->IsSelectedEntity() ? &editTool->GetCurrentEntityView()->Entity() : nullptr;
    if (EditorInput::WasLeftReleased(input) || input.WasReleased(MouseButton::Second)) FinishDrag(picked);
    if (EditorInput::WasLeftPressed(input) || input.WasPressed(MouseButton::Second)) {
        tileDragStarted = view->RaycastTile() != nullptr;
        draggedTileList.clear();
        // Without a brush, the right button does what the key C does.
        if (!picked && input.WasPressed(MouseButton::Second)) ShowPiecePopup();
    }
    Tile* const tile = tileDragStarted && picked ? view->RaycastTile() : nullptr;
    if (!tile) return;
    if (EditorInput::IsLeftHeld(input))
        Paint({tile, picked, Stroke::Place});
    else if (input.IsHeld(MouseButton::Second))
        Paint({tile, picked, Stroke::Erase});
}

void BoardPainter::Paint(const InputData& input) {
    if (std::exchange(cachedInputData, input) == input) return;
    EditGameController& controller = *view->Controller();
    Tile* const tile = input.clickedTile;
    const auto edit = [&] {
        input.stroke == Stroke::Place ? input.selectedEntity->Apply(controller, tile)
                                      : input.selectedEntity->UndoApply(controller, tile);
        controller.OnUpdateTile(*tile);
    };
    lastEdit = BoardEdit::Record(controller, edit, [this] { MarkModified(); });
    if (input.stroke == Stroke::Place && !std::ranges::count(draggedTileList, tile))
        draggedTileList.push_back(tile);
}

void BoardPainter::FinishDrag(Entity* picked) {
    tileDragStarted = false;
    const std::vector<Tile*> dragged = std::exchange(draggedTileList, {});
    if (!picked || dragged.empty()) return;
    lastEdit->Extend([&] { picked->DragFinished(*view->Controller(), dragged); });
}

void BoardPainter::UpdateWheel() {
    const engine::Input& input = GetScene().Input();
    const int amount = ScrollAmountOf(input);
    if (amount == 0) return;
    EditGameController& controller = *view->Controller();
    Tile* const tile = view->RaycastTile();
    EntityView* const sample = editTool->GetToolEntityByMousePosition();
    for (const auto& [key, layer] : wheelKeyCodeCombinations) {
        if (!input.IsKeyHeld(std::string(1, static_cast<char>(std::toupper(key))))) continue;
        if (Entity* const entity = tile ? tile->GetEntity(layer) : nullptr) {
            BoardEdit::Record(
                controller,
                [&, key = key] { entity->OnWheelScrollCombination(controller, *tile, amount, key); },
                [this] { MarkModified(); }, BoardEdit::WhenIdle::Forgotten);
        } else if (sample) {
            editTool->Tune(*sample, amount, key);
        }
        cachedInputData.reset();
    }
}

void BoardPainter::MarkModified() const {
    view->Inspector().SetModified();
}

}  // namespace tools
