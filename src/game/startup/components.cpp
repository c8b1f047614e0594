#include "game/startup/components.h"

#include "engine/scene/components.h"
#include "engine/ui/components.h"

namespace game {

void RegisterComponents() {
    engine::RegisterSceneComponents();
    engine::RegisterUiComponents();
}

}  // namespace game
