/*
 * Builds a tab's form on the content object of its scroll view, with captions 236 wide instead of
 * the form's default of 170.
 */
#include "tools/panel/form_view.h"

#include "engine/scene/layout_rect.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/scroll_view.h"

namespace tools {

Form FormView::Body() const {
    constexpr float captionWidth = 236;
    return Form(Object().Get<engine::ScrollView>()->Content()->Object(), captionWidth);
}

}  // namespace tools
