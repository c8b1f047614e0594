/*
 * Passes a click on the curtain to a listener found once at the start, or closes a popup through
 * the manager if there is none.
 */
#include "ui/popup/popup_curtain_holder.h"

#include "engine/scene/box_collider.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/ui/button.h"
#include "ui/popup/popup_manager.h"

namespace ui {

using namespace engine;

void PopupCurtainHolder::WhenStarted() {
    auto* const hitArea = Object().Get<BoxCollider>();
    if (hitArea && Object().Rect()) hitArea->SetSize(Object().Rect()->Size());

    // The curtain needs a parent, whereas a grandparent is optional. The nearer listener wins, and
    // later moves in the hierarchy are not noticed.
    const SceneObject& parent = *Object().Parent();
    listener = parent.Get<ICurtainClickListener>();
    if (!listener && parent.Parent()) listener = parent.Parent()->Get<ICurtainClickListener>();
}

void PopupCurtainHolder::OnClickCurtain() {
    Button::SilenceClick();
    if (listener) return listener->OnClickCurtain();
    PopupManager::Close();
}

void PopupCurtainHolder::Describe(Fields& fields) {
    fields.Operation("OnClickCurtain", [this] { OnClickCurtain(); });
}

}  // namespace ui
