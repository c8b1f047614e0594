/*
 * Shows one camera area: SetRect sizes the scene object to the area and centres it there, and
 * Initialize writes the zero-based index counted from one.
 */
#include "tools/editor/board/camera_view.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene_object.h"

namespace tools {

void CameraView::Initialize(int index) {
    indexText->SetText(std::to_string(index + 1));
}

void CameraView::SetRect(const engine::Rect& area) {
    Object().Rect()->SetSize(area.Size());
    Object().SetLocalPosition(area.Centre());
}

void CameraView::Describe(engine::Fields& fields) {
    fields.Add("indexText", indexText);
}

}  // namespace tools
