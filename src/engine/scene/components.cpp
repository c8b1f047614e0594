#include "engine/scene/components.h"

#include "engine/scene/box_collider.h"
#include "engine/scene/clip_area.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/material_drawer.h"
#include "engine/scene/sorting.h"
#include "engine/scene/sprite_drawer.h"
#include "engine/scene/template_library.h"
#include "engine/scene/text_label.h"

namespace engine {

void RegisterSceneComponents() {
    RegisterComponent<BoxCollider>("BoxCollider");
    RegisterComponent<Canvas>("Canvas");
    RegisterComponent<ClipArea>("ClipArea");
    RegisterComponent<GroupOpacity>("GroupOpacity");
    RegisterComponent<LayoutRect>("LayoutRect");
    RegisterComponent<MaterialDrawer>("MaterialDrawer");
    RegisterComponent<SortingGroup>("SortingGroup");
    RegisterComponent<SpriteDrawer>("SpriteDrawer");
    RegisterComponent<SpriteMask>("SpriteMask");
    RegisterComponent<TextLabel>("TextLabel");
}

}  // namespace engine
