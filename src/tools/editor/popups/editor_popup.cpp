/*
 * Ties a popup's hold on the keyboard to its being enabled: hot keys go off and the back key comes
 * to it, and disabling reverses both, so closing needs only to destroy the object.
 */
#include "tools/editor/popups/editor_popup.h"

#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene_object.h"
#include "tools/hot_keys/hot_key_helper.h"
#include "ui/lock/escape_button_handler.h"

namespace tools {

engine::LayoutRect& LevelEditorPopup::GetRootTransform() const {
    return *Object().Rect();
}

void LevelEditorPopup::ClosePopup() {
    Object().Destroy();
}

void LevelEditorPopup::WhenEnabled() {
    HotKeyHelper::DisableHotKey();
    if (const engine::Handle<ui::EscapeButtonHandler> backKey = ui::EscapeButtonHandler::Instance())
        backKey->PushListener(this);
}

// The back key's handler may already be gone, so it is tested before use.
void LevelEditorPopup::WhenDisabled() {
    HotKeyHelper::EnableHotKey();
    if (const engine::Handle<ui::EscapeButtonHandler> backKey = ui::EscapeButtonHandler::Instance())
        backKey->RemoveListener(this);
}

void LevelEditorPopup::Describe(engine::Fields& fields) {
    fields.Add("popupTfm", popupTfm).Operation("ClosePopup", [this] { ClosePopup(); });
}

}  // namespace tools
