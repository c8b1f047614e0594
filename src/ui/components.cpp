#include "ui/components.h"

#include "engine/scene/template_library.h"
#include "ui/lock/indicator_with_message.h"

namespace ui {

void RegisterUiFrameworkComponents() {
    engine::RegisterComponent<IndicatorWithMessage>("IndicatorWithMessage");
}

}  // namespace ui
