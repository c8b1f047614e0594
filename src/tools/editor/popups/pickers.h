#pragma once

#include "tools/editor/popups/editor_popup.h"

#include <functional>

namespace board {
class CollectColorPiece;
class Creator;
}  // namespace board

namespace tools {

// Edits a list of an entity in place: each change is stored at once. However it is closed, its action runs,
// with whether anything was changed.
class PickerPopup : public LevelEditorPopup {
public:
    using Action = std::function<void(bool isChanged)>;

    void OnClickSaveAndClose();
    void ClosePopup() override { OnClickSaveAndClose(); }
    void Describe(engine::Fields& fields) override;

protected:
    engine::SceneObject* rows = nullptr;
    Action action;
    bool isChanged = false;
};

// The colours that a piece collects, in their order.
class CollectColorPopup final : public PickerPopup {
public:
    void Initialize(board::CollectColorPiece& edited, Action onClosed);
    void OnClickColorButton(int color);

private:
    std::vector<int>& ColorIndices() const;
    void DrawRows();

    board::CollectColorPiece* piece = nullptr;
};

// What a creator may make.
class CreatorSelectionPopup final : public PickerPopup {
public:
    void Initialize(board::Creator& creator, Action onClosed);
};

}  // namespace tools
