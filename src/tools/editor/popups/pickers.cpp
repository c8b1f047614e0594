/*
 * Fills two popups with rows that edit a board record in place. Initialize keeps the closing
 * action and draws the rows; their controls write straight into the record and set isChanged.
 * Every way of closing ends in OnClickSaveAndClose, which hands that flag to the action.
 */
#include "tools/editor/popups/pickers.h"

#include "board/entities/collectors/collect_color_piece.h"
#include "board/entities/special_pieces.h"
#include "board/model/controller/creator.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "tools/panel/form.h"

#include <fmt/format.h>

namespace tools {
namespace {

const char* NameOf(board::LineDirection direction) {
    switch (direction) {
        case board::LineDirection::ALL:
            return "ALL";
        case board::LineDirection::HORIZONTAL:
            return "HORIZONTAL";
        case board::LineDirection::VERTICAL:
            return "VERTICAL";
        default:
            return "RANDOM";
    }
}

// The display type is added only when it isn't 0, the direction only for a line piece: type 2 and
// horizontal give the name followed by ":2:HORIZONTAL".
std::string LabelOf(const board::Entity& entity) {
    std::string label = Name(entity.Index());
    if (entity.DisplayType() != 0) label += fmt::format(":{}", entity.DisplayType());
    if (const auto* const line = entity.As<board::LinePiece>())
        label += fmt::format(":{}", NameOf(line->LineDirection()));
    return label;
}

}  // namespace

void PickerPopup::OnClickSaveAndClose() {
    // The member is emptied before the call, so a second close, even one from within the action,
    // doesn't run it again.
    if (const Action closing = std::exchange(action, {})) closing(isChanged);
    LevelEditorPopup::ClosePopup();
}

void PickerPopup::Describe(engine::Fields& fields) {
    LevelEditorPopup::Describe(fields);
    fields.Add("rows", rows);
}

void CollectColorPopup::Initialize(board::CollectColorPiece& edited, Action onClosed) {
    piece = &edited;
    action = std::move(onClosed);
    DrawRows();
}

void CollectColorPopup::OnClickColorButton(int color) {
    ColorIndices().push_back(color);
    isChanged = true;
    DrawRows();
}

// Looks the list up afresh for each use and creates it when absent, so callers can add to it at
// once. The piece's parameter must be a ColorListAndRectParameter, as the cast doesn't check.
std::vector<int>& CollectColorPopup::ColorIndices() const {
    auto& record = static_cast<board::ColorListAndRectParameter&>(*piece->GetParameter());
    record.OnDeserialize();
    return record.colorIndices ? *record.colorIndices : record.colorIndices.emplace();
}

void CollectColorPopup::DrawRows() {
    const Form form(*rows);
    form.Clear();
    // The controls keep an index and no reference, since adding or erasing can move the elements.
    // Removing 1 of 0, 1, 2 turns the old 2 into 1, which is why the rows are drawn again.
    for (size_t index = 0; index < ColorIndices().size(); ++index) {
        const Form row = form.Row();
        row.Choice("SelectedColor", piece->ColorNames(),
                   {[=, this] { return ColorIndices()[index]; },
                    [=, this](int color) {
                        ColorIndices()[index] = color;
                        isChanged = true;
                    }});
        row.Button("Remove", [=, this] {
            ColorIndices().erase(ColorIndices().begin() + static_cast<ptrdiff_t>(index));
            isChanged = true;
            DrawRows();
        });
    }
    const Form colorButtons = form.Row();
    // Each button captures the number before it is raised, so the stored colour is the name's
    // position in ColorNames.
    for (int color = 0; const std::string& name : piece->ColorNames())
        colorButtons.Button(name, [this, color = color++] { OnClickColorButton(color); });
}

void CreatorSelectionPopup::Initialize(board::Creator& creator, Action onClosed) {
    action = std::move(onClosed);
    auto* const record = static_cast<board::CreatorParameter*>(creator.GetParameter());
    // The action is already set here, so a popup without rows still reports on closing, with
    // false.
    if (!record || !record->creatorSelections) return;
    for (board::CreatorSelectionParameter& selection : *record->creatorSelections) {
        if (!selection.createdEntity) continue;
        Form(*rows).Check(LabelOf(*selection.createdEntity), {[&] { return selection.selected; },
                                                              [&, this](bool selected) {
                                                                  selection.selected = selected;
                                                                  isChanged = true;
                                                              }});
    }
}

}  // namespace tools
