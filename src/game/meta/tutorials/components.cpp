#include "game/meta/tutorials/components.h"

#include "engine/scene/template_library.h"
#include "game/meta/tutorials/level/tutorial_masks.h"
#include "game/meta/tutorials/level/tutorial_pointer.h"
#include "game/meta/tutorials/level/tutorial_popup.h"
#include "game/meta/tutorials/level/tutorial_text_box.h"

namespace game {

void RegisterTutorialComponents() {
    engine::RegisterComponent<TutorialMasks>("TutorialMasks");
    engine::RegisterComponent<TutorialPointer>("TutorialPointer");
    engine::RegisterComponent<TutorialPopup>("TutorialPopup");
    engine::RegisterComponent<TutorialTextBox>("TutorialTextBox");
}

}  // namespace game
