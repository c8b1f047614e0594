/*
 * Registers the UI component classes under the names by which templates ask for them.
 */
#include "engine/ui/components.h"

#include "engine/scene/template_library.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas_scaler.h"
#include "engine/ui/curtain.h"
#include "engine/ui/drop_shadow.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/image.h"
#include "engine/ui/inverted_mask.h"
#include "engine/ui/layout_element.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/mesh_drawer.h"
#include "engine/ui/safe_area.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/slider.h"
#include "engine/ui/text_field.h"
#include "engine/ui/toggle.h"

namespace engine {

// Each call ties a class to a string, and the string is what a template has to spell. A class can
// be renamed freely, but a changed string would leave templates with the old one without their
// component. This has to run before a template that names one of these is created, such as the
// list that Dropdown opens, which it expects to hold a Button and a ScrollView.
void RegisterUiComponents() {
    RegisterComponent<Button>("Button");
    RegisterComponent<CanvasScaler>("CanvasScaler");
    RegisterComponent<ColumnLayout>("ColumnLayout");
    RegisterComponent<Curtain>("Curtain");
    RegisterComponent<DropShadow>("DropShadow");
    RegisterComponent<Dropdown>("Dropdown");
    RegisterComponent<GridLayout>("GridLayout");
    RegisterComponent<Image>("Image");
    RegisterComponent<InvertedMask>("InvertedMask");
    RegisterComponent<LayoutElement>("LayoutElement");
    RegisterComponent<MeshDrawer>("MeshDrawer");
    RegisterComponent<RowLayout>("RowLayout");
    RegisterComponent<SafeArea>("SafeArea");
    RegisterComponent<ScrollBar>("ScrollBar");
    RegisterComponent<ScrollView>("ScrollView");
    RegisterComponent<SizeFitter>("SizeFitter");
    RegisterComponent<Slider>("Slider");
    RegisterComponent<TextField>("TextField");
    RegisterComponent<Toggle>("Toggle");
    RegisterComponent<ToggleGroup>("ToggleGroup");
}

}  // namespace engine
