/*
 * Registers view components with the engine, each under a name that templates can use, so it has
 * to run before a template that names one is built.
 */
#include "board/view/components.h"

#include "board/view/mission_view.h"
#include "board/view/tile_debug_view.h"
#include "board/view/utility/default_effect.h"
#include "board/view/utility/material_cache_manager.h"
#include "engine/scene/template_library.h"

namespace board {

void RegisterBoardViewComponents() {
    using engine::RegisterComponent;
    // Renaming a class must leave its string alone, since templates know the string.
    RegisterComponent<DefaultEffect>("DefaultEffect");
    RegisterComponent<DestroyEntityByColorMissionView>("DestroyEntityByColorMissionView");
    RegisterComponent<MaterialCacheManager>("MaterialCacheManager");
    RegisterComponent<SceneMaterial>("SceneMaterial");
    RegisterComponent<TileDebugView>("TileDebugView");
}

}  // namespace board
