#include "engine/ui/components.h"

#include "engine/scene/template_library.h"
#include "engine/ui/button.h"
#include "engine/ui/curtain.h"
#include "engine/ui/image.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/safe_area.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text_field.h"

namespace engine {

void RegisterUiComponents() {
    RegisterComponent<Button>("Button");
    RegisterComponent<ColumnLayout>("ColumnLayout");
    RegisterComponent<Curtain>("Curtain");
    RegisterComponent<GridLayout>("GridLayout");
    RegisterComponent<Image>("Image");
    RegisterComponent<RowLayout>("RowLayout");
    RegisterComponent<SafeArea>("SafeArea");
    RegisterComponent<ScrollView>("ScrollView");
    RegisterComponent<TextField>("TextField");
}

}  // namespace engine
