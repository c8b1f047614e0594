/*
 * Registers the scene's own component classes, each under a name given as text. The name does not
 * follow when a class is renamed, and a further kind needs its own line here and the header that
 * defines it, since the template is instantiated with the class.
 */
#include "engine/scene/components.h"

#include "engine/scene/box_collider.h"
#include "engine/scene/drawing/clip_area.h"
#include "engine/scene/drawing/material_drawer.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/template_library.h"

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
