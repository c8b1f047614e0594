#pragma once

#include "tools/editor/popups/message_box_popup.h"
#include "tools/editor/popups/pickers.h"

namespace tools {

// The editor's popups, of which one is open at a time: a new one closes the one before.
class PopupUtility {
public:
    static LevelEditorPopup* CurrentPopup();
    static void CloseCurrent();

    static engine::Task<DialogAnswer> ShowMessageBox(const Dialog& dialog);
    // For what needs no answer.
    static void Tell(std::string title, std::string message);
    // These two open at the pointer.
    static void ShowCollectColorPopup(board::CollectColorPiece& piece, PickerPopup::Action action);
    static void ShowCreatorSelectionPopup(board::Creator& creator, PickerPopup::Action action);

private:
    template <typename Popup>
    static Popup& CreatePopup(std::string_view templateName);
    static void UpdatePopupPositionToMousePosition(LevelEditorPopup& popup);
};

}  // namespace tools
