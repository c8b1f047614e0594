/*
 * Registers six components under the names that templates know them by. The names are plain
 * strings, so renaming a class doesn't change what a template has to say.
 */
#include "game/views/shine/components.h"

#include "engine/scene/template_library.h"
#include "game/views/shine/shines.h"
#include "game/views/shine/uv_streams.h"

namespace game {

void RegisterShineComponents() {
    using engine::RegisterComponent;
    RegisterComponent<ClearRibbon>("ClearRibbon");
    RegisterComponent<ShineRotate>("ShineRotate");
    RegisterComponent<TrophyShineHandelr>("TrophyShineHandelr");
    RegisterComponent<UVStreamController>("UVStreamController");
    RegisterComponent<UVStreamController02>("UVStreamController02");
    RegisterComponent<UVStreamMain>("UVStreamMain");
}

}  // namespace game
