#include "game/ui/widgets/components.h"

#include "engine/scene/template_library.h"
#include "game/ui/widgets/animator_sound.h"
#include "game/ui/widgets/effect_handler.h"

namespace game {

void RegisterWidgetComponents() {
    engine::RegisterComponent<AnimatorSound>("AnimatorSound");
    engine::RegisterComponent<EffectHandler>("EffectHandler");
}

}  // namespace game
