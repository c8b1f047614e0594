/*
 * Lets the designer mark tiles on the board, copy what stands on them and paste it at another
 * anchor. EachFrame turns clicks and keys into changes of three shared fields: selected, its
 * anchor cursor, and tempCursor, where a paste lands. The setters end in DrawMarks, which rebuilds
 * the borders from these fields. Whether the clipboard holds a copy decides if input moves the
 * selection or the paste target. While selected has tiles, cursor is one of them, and Copy and the
 * range code rely on that.
 */
#include "tools/editor/board/copy_and_paste_handler.h"

#include "board/level/convert/content_converter.h"
#include "board/level/json/json_serializer.h"
#include "board/view/tile_debug_view.h"
#include "board/view/tile_view.h"
#include "engine/scene/scene.h"
#include "foundation/core/copy_and_paste_helper.h"
#include "tools/editor/board/edit_game_view.h"
#include "tools/editor/board/editor_input.h"
#include "tools/editor/inspector/edit_inspector.h"
#include "tools/editor/level/board_edit.h"
#include "tools/editor/popups/popup_utility.h"

#include <algorithm>

namespace tools {
namespace {

using foundation::CopyAndPasteHelper;
using Place = EditGameViewCopyAndPasteHandler::Place;

constexpr engine::Color cursorColor{1, 0, 0}, selectionColor{1, 0.92156863f, 0.015686275f};
constexpr std::pair<const char*, Place> arrows[]{
    {"Right", {1, 0}}, {"Left", {-1, 0}}, {"Up", {0, 1}}, {"Down", {0, -1}}};

// One tile of a copy. The offset is relative, so a tile at (4, 3) copied with the cursor at (2, 3)
// has offset (2, 0) and lands on (7, 5) when pasted at (5, 5).
struct CopiedTile {
    Place offset;  // from the cursor
    std::vector<board::EntityData> entities;
};

Place operator+(Place place, Place step) {
    return {place.x + step.x, place.y + step.y};
}

// The rectangle with these opposite corners, column by column.
std::vector<Place> GetTilesRange(Place from, Place to) {
    std::vector<Place> places;
    for (int x = std::min(from.x, to.x); x <= std::max(from.x, to.x); ++x) {
        for (int y = std::min(from.y, to.y); y <= std::max(from.y, to.y); ++y)
            places.push_back({x, y});
    }
    return places;
}

void PasteAt(EditGameController& controller, Place anchor, const std::vector<CopiedTile>& pattern) {
    // Places off the board are left out, so a pattern that hangs over an edge is pasted in part.
    // The pointers lead into pattern, which must stay alive through the call.
    std::vector<std::pair<board::Tile*, const CopiedTile*>> targets;
    for (const CopiedTile& copied : pattern) {
        const Place place = anchor + copied.offset;
        if (board::Tile* const tile = controller.GetTile(place.x, place.y))
            targets.emplace_back(tile, &copied);
    }
    // Twice, since a large piece that goes leaves cubes on tiles that were cleared before.
    for (int round = 0; round < 2; ++round) {
        for (const auto& [tile, copied] : targets)
            tile->DestroyAllEntitiesForce();
    }
    const board::JsonSerializer serializer;
    board::ContentConverter converter(controller, serializer);
    // Entities are created only after all targets are cleared, so clearing one tile cannot remove
    // what was just pasted on another.
    for (const auto& [tile, copied] : targets) {
        for (const board::EntityData& data : copied->entities) {
            board::Entity& entity = *converter.CreateEntity(data, controller.Arena());
            // On a tile that is not visible, only entities that answer IsCreator are applied.
            if (tile->Visible() || entity.Answers(board::Rule::IsCreator)) entity.Apply(controller, tile);
        }
        controller.OnUpdateTile(*tile);
    }
}

}  // namespace

// The EditGameView must be on the same object. Replaced tile views need their marks drawn again;
// loading a level drops the selection but leaves the clipboard, so a copy can be pasted there.
void EditGameViewCopyAndPasteHandler::Initialize(EditTool& palette) {
    editTool = &palette;
    view = Object().Get<EditGameView>();
    palette.SubjectManager().SubscribeSubjects(*this);
    replacingTiles = view->OnTilesReplaced.Add([this] { DrawMarks(); });
    loading = view->Inspector().OnLoadLevel.Add([this](EditGameController&) { ForgetSelection(); });
}

void EditGameViewCopyAndPasteHandler::UnSelectAll() {
    CopyAndPasteHelper::RemoveClipboard();
    ForgetSelection();
}

void EditGameViewCopyAndPasteHandler::ForgetSelection() {
    selected.clear();
    cursor = tempCursor = std::nullopt;
    DrawMarks();
}

void EditGameViewCopyAndPasteHandler::SetTileAsCursor(Place place) {
    // Moves the anchor: the old one leaves the selection and other selected tiles stay. Callers
    // that want a single tile clear selected first.
    if (cursor) std::erase(selected, *cursor);
    cursor = place;
    if (!std::ranges::count(selected, place)) selected.push_back(place);
    DrawMarks();
}

void EditGameViewCopyAndPasteHandler::SelectTileRangeFromCursor(Place corner) {
    selected = GetTilesRange(*cursor, corner);
    DrawMarks();
}

void EditGameViewCopyAndPasteHandler::SetTileAsTempCursor(Place place) {
    tempCursor = place;
    DrawMarks();
}

void EditGameViewCopyAndPasteHandler::UnsetTempCursor() {
    tempCursor.reset();
    DrawMarks();
}

std::any EditGameViewCopyAndPasteHandler::Copy() {
    if (!AnySelected()) return {};
    const EditGameController::StoredTiles stored = view->Controller()->SaveTiles();
    std::vector<CopiedTile> pattern;
    for (const Place place : selected) {
        const auto index = static_cast<size_t>(view->Controller()->GetIndex(place.x, place.y));
        pattern.push_back({{place.x - cursor->x, place.y - cursor->y}, *stored[index]->entities});
    }
    // The paste target starts at the cursor, so a paste without a further click lands on the tiles
    // it came from.
    SetTileAsTempCursor(*cursor);
    return pattern;
}

void EditGameViewCopyAndPasteHandler::Paste(const std::any& copied) {
    const auto* const pattern = std::any_cast<std::vector<CopiedTile>>(&copied);
    if (!pattern || !tempCursor) return;
    // Anchor and pattern are captured by value, so the action does not depend on tempCursor or the
    // copied value after this call.
    BoardEdit::Record(
        *view->Controller(),
        [&controller = *view->Controller(), anchor = *tempCursor, pattern = *pattern] {
            PasteAt(controller, anchor, pattern);
        },
        [this] { view->Inspector().SetModified(); });
}

void EditGameViewCopyAndPasteHandler::OnSelectEntity(board::Entity* picked) {
    if (picked) UnSelectAll();
}

void EditGameViewCopyAndPasteHandler::WhenEnabled() {
    CopyAndPasteHelper::Register([this] { return Copy(); },
                                 [this](const std::any& copied) { Paste(copied); });
}

void EditGameViewCopyAndPasteHandler::WhenDisabled() {
    CopyAndPasteHelper::Reset();
    tempCursor.reset();
}

void EditGameViewCopyAndPasteHandler::EachFrame() {
    if (!view || !view->Controller() || editTool->IsSelectedEntity() || PopupUtility::CurrentPopup()) return;
    engine::Input& input = GetScene().Input();
    if (EditorInput::WasLeftPressed(input)) {
        if (const board::Tile* const tile = view->RaycastTile()) OnPress({tile->X(), tile->Y()});
    }
    // Clicks are handled above this check, so taken keys stop only the arrows and Escape.
    if (EditorInput::AreKeysTaken(GetScene())) return;
    for (const auto& [key, step] : arrows) {
        if (input.WasKeyPressed(key)) OnArrow(step);
    }
    // Escape is taken only when there is something to drop; otherwise it stays free for others.
    if (input.WasKeyPressed("Escape") && (AnySelected() || CopyAndPasteHelper::HasCopied())) {
        input.TakeKey("Escape");
        OnEscape();
    }
}

void EditGameViewCopyAndPasteHandler::OnPress(Place place) {
    const engine::Input& input = GetScene().Input();
    // The order decides: with a copy in the clipboard a click only moves the paste target, even
    // with Left Shift or the command key held.
    if (CopyAndPasteHelper::HasCopied()) {
        SetTileAsTempCursor(place);
    } else if (input.IsKeyHeld("Left Shift")) {
        if (cursor && cursor != place) SelectTileRangeFromCursor(place);
    } else if (EditorInput::IsCommandHeld(input)) {
        ToggleSelection(place);
    } else {
        selected.clear();
        SetTileAsCursor(place);
    }
}

void EditGameViewCopyAndPasteHandler::ToggleSelection(Place place) {
    if (std::erase(selected, place) == 0) selected.push_back(place);
    // If there was no anchor or the anchor itself was removed, the front of the list becomes the
    // anchor; with no tile left there is none.
    if (!cursor || cursor == place)
        cursor = selected.empty() ? std::nullopt : std::optional(selected.front());
    DrawMarks();
}

void EditGameViewCopyAndPasteHandler::OnArrow(Place step) {
    if (CopyAndPasteHelper::HasCopied()) {
        if (tempCursor && IsOnBoard(*tempCursor + step)) SetTileAsTempCursor(*tempCursor + step);
    } else if (cursor && GetScene().Input().IsKeyHeld("Left Shift")) {
        // After a range, the farthest tile is the corner opposite the cursor, and the arrow moves
        // it. With the cursor at (2, 2) and the corner at (4, 3), Right extends the range to (5,
        // 3) and Left shrinks it to (3, 3).
        const Place farthest = std::ranges::max(selected, {}, [&](Place place) {
            return std::abs(place.x - cursor->x) + std::abs(place.y - cursor->y);
        });
        if (IsOnBoard(farthest + step)) SelectTileRangeFromCursor(farthest + step);
    } else if (cursor && IsOnBoard(*cursor + step)) {
        selected.clear();
        SetTileAsCursor(*cursor + step);
    }
}

// The first Escape drops the copy and the paste target but keeps the selection; the next one
// clears the selection.
void EditGameViewCopyAndPasteHandler::OnEscape() {
    if (!CopyAndPasteHelper::HasCopied()) return UnSelectAll();
    CopyAndPasteHelper::RemoveClipboard();
    UnsetTempCursor();
}

bool EditGameViewCopyAndPasteHandler::IsOnBoard(Place place) const {
    return view->Controller()->GetTile(place.x, place.y) != nullptr;
}

void EditGameViewCopyAndPasteHandler::DrawMarks() {
    for (const board::TileView* tileView : view->TileViewList()) {
        const Place place{tileView->Tile().X(), tileView->Tile().Y()};
        board::TileDebugView& marks = *tileView->DebugView();
        marks.ResetBorder();
        marks.SetSecondBorderActive(tempCursor == place);
    }
    for (const Place place : selected) {
        if (!IsOnBoard(place)) continue;
        board::TileDebugView& marks =
            *view->GetTileView(*view->Controller()->GetTile(place.x, place.y)).DebugView();
        marks.SetBorderActive(true);
        marks.SetBorderColor(cursor == place ? cursorColor : selectionColor);
        marks.SetBorderTingle(tempCursor.has_value());
    }
}

}  // namespace tools
