#pragma once

#include "engine/core/listeners.h"
#include "engine/scene/component.h"
#include "tools/editor/board/edit_tool.h"

#include <any>
#include <optional>
#include <vector>

namespace tools {

class EditGameView;

// Selects tiles while nothing is picked in the palette, copies what stands on them and pastes it elsewhere.
// It lies beside the EditGameView. What is copied is what a file would hold, so it may go to another level.
class EditGameViewCopyAndPasteHandler final : public engine::Component, public IEditToolEvent {
public:
    struct Place {
        bool operator==(const Place&) const = default;

        int x = 0, y = 0;
    };

    void Initialize(EditTool& palette);

    bool AnySelected() const { return !selected.empty(); }
    // The anchor of the selection.
    std::optional<Place> Cursor() const { return cursor; }
    // Where the anchor of what was copied lands.
    std::optional<Place> TempCursor() const { return tempCursor; }
    const std::vector<Place>& Selected() const { return selected; }

    void UnSelectAll();
    void SetTileAsCursor(Place place);
    void SelectTileRangeFromCursor(Place corner);
    void SetTileAsTempCursor(Place place);
    void UnsetTempCursor();

    std::any Copy();
    void Paste(const std::any& copied);

    void OnSelectEntity(board::Entity* picked) override;
    void WhenEnabled() override;
    void WhenDisabled() override;
    void EachFrame() override;

private:
    void OnPress(Place place);
    void ToggleSelection(Place place);
    void OnArrow(Place step);
    void OnEscape();
    void ForgetSelection();
    bool IsOnBoard(Place place) const;
    void DrawMarks();

    EditGameView* view = nullptr;
    EditTool* editTool = nullptr;
    std::optional<Place> cursor, tempCursor;
    std::vector<Place> selected;
    engine::Subscription replacingTiles, loading;
};

}  // namespace tools
