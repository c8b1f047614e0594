/*
 * Makes the view classes of the tutorials known to the engine under text names, in one call that
 * covers the level tutorials, the dialogue stage with its roots, and the page tutorials. Each line
 * pairs a class from the headers included here with its name. A new component needs its header and
 * a line in this function.
 */
#include "game/meta/tutorials/components.h"

#include "engine/scene/template_library.h"
#include "game/meta/tutorials/dialogue/dialogue_object_handler.h"
#include "game/meta/tutorials/dialogue/picture_roots.h"
#include "game/meta/tutorials/dialogue/text_roots.h"
#include "game/meta/tutorials/level/tutorial_masks.h"
#include "game/meta/tutorials/level/tutorial_pointer.h"
#include "game/meta/tutorials/level/tutorial_popup.h"
#include "game/meta/tutorials/level/tutorial_text_box.h"
#include "game/meta/tutorials/page/page_tutorial_object.h"
#include "game/meta/tutorials/page/page_tutorial_roots.h"

namespace game {

void RegisterTutorialComponents() {
    engine::RegisterComponent<TutorialMasks>("TutorialMasks");
    engine::RegisterComponent<TutorialPointer>("TutorialPointer");
    engine::RegisterComponent<TutorialPopup>("TutorialPopup");
    engine::RegisterComponent<TutorialTextBox>("TutorialTextBox");

    // The names leave out the namespace, so the compiler won't notice when two of them clash.
    engine::RegisterComponent<dialogue::BackgroundRoot>("BackgroundRoot");
    engine::RegisterComponent<dialogue::CharacterRoot>("CharacterRoot");
    engine::RegisterComponent<dialogue::CharacterTutorialRoot>("CharacterTutorialRoot");
    engine::RegisterComponent<dialogue::CurtainRoot>("CurtainRoot");
    // The handler that commands ask for the other roots of this group. It looks for an object by
    // name and then for the class on it, so both have to match.
    engine::RegisterComponent<dialogue::DialogueStage>("DialogueStage");
    engine::RegisterComponent<dialogue::HandRoot>("HandRoot");
    engine::RegisterComponent<dialogue::MaskRoot>("MaskRoot");
    engine::RegisterComponent<dialogue::NameRoot>("NameRoot");
    engine::RegisterComponent<dialogue::NarrationRoot>("NarrationRoot");
    engine::RegisterComponent<dialogue::SentenceRoot>("SentenceRoot");
    engine::RegisterComponent<dialogue::TutorialRoot>("TutorialRoot");

    engine::RegisterComponent<page_tutorial::PageTutorialObject>("PageTutorialObject");
    // Not the class name, unlike the others.
    engine::RegisterComponent<page_tutorial::SizeFitter>("TutorialSizeFitter");
    engine::RegisterComponent<page_tutorial::TutorialHandObjectRoot>("TutorialHandObjectRoot");
    engine::RegisterComponent<page_tutorial::TutorialMaskObjectRoot>("TutorialMaskObjectRoot");
    engine::RegisterComponent<page_tutorial::TutorialObjectRoot>("TutorialObjectRoot");
}

}  // namespace game
