/*
 * Carries what the inspector's sections share: a title that folds its siblings away, and a base
 * that draws the controls and reports edits. Initialize stores inspector and setting before
 * DrawEditorUI, because derived sections reach for them while drawing.
 */
#include "tools/editor/inspector/global_setting_editor_ui.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "tools/editor/inspector/edit_inspector.h"

#include <fmt/format.h>

namespace tools {

void GlobalSettingUITitle::SetFolded(bool folded) {
    isFolded = folded;
    DrawFoldButtons();
    for (engine::SceneObject* sibling : Object().Parent()->Children()) {
        // The title itself stays active, or nothing would be left to unfold the section with.
        if (sibling != &Object()) sibling->SetActive(!folded);
    }
    // The member is emptied before the action runs, so the action runs once even if it folds or
    // unfolds the title itself.
    if (!folded && whenUnfolded) std::exchange(whenUnfolded, {})();
}

void GlobalSettingUITitle::OnceUnfolded(std::function<void()> action) {
    whenUnfolded = std::move(action);
    // Applying the present state again runs the action at once in an open section; in a folded one
    // it waits, and a later action would replace it.
    SetFolded(isFolded);
}

void GlobalSettingUITitle::SetText(std::string text) {
    label->SetText(std::move(text));
}

void GlobalSettingUITitle::DrawFoldButtons() {
    foldButton->SetActive(!isFolded);
    unfoldButton->SetActive(isFolded);
}

void GlobalSettingUITitle::Describe(engine::Fields& fields) {
    fields.Add("label", label)
        .Add("foldButton", foldButton)
        .Add("unfoldButton", unfoldButton)
        .Operation("OnClickFold", [this] { SetFolded(true); })
        .Operation("OnClickUnfold", [this] { SetFolded(false); });
}

void GlobalSettingEditorUI::Initialize(EditInspector& owner, board::GlobalSetting* shown) {
    inspector = &owner;
    globalSetting = shown;
    title->DrawFoldButtons();
    DrawEditorUI();
}

EditGameController& GlobalSettingEditorUI::Controller() const {
    return *inspector->Controller();
}

void GlobalSettingEditorUI::OnEdited() const {
    inspector->SetModified();
    Body().Redraw();
}

void GlobalSettingEditorUI::RefuseSetting() const {
    // Ends the drawing; EditInspectorUI catches this and removes the section. Without a setting
    // the message shows 0.
    throw std::invalid_argument(fmt::format("{}: Invalid GlobalSetting: {}", Object().Name(),
                                            globalSetting ? static_cast<int>(globalSetting->Index()) : 0));
}

void GlobalSettingEditorUI::Describe(engine::Fields& fields) {
    fields.Add("title", title).Add("body", body);
}

}  // namespace tools
