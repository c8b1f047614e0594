#include "game/play/components.h"

#include "engine/scene/template_library.h"
#include "game/play/end_panel.h"
#include "game/play/play_page.h"

namespace game {

void RegisterPlayComponents() {
    engine::RegisterComponent<EndPanel>("EndPanel");
    engine::RegisterComponent<PlayPage>("PlayPage");
}

}  // namespace game
