/*
 * Drives the popups that send the player to a level for more stars. Both buttons close with a bool
 * as the result, and a tap on an object counts as quitting. The popup for missing stars turns into
 * a tutorial step when the manager has no record of that step.
 */
#include "game/meta/home/episodes/stars/star_popups.h"

#include "engine/motion/animator.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "game/meta/home/episodes/meta_manager.h"

namespace game {

using namespace engine;

void StarPopup::Describe(Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Operation("OnClickPlay", [this] { OnClickPlay(); }).Operation("OnClickQuit", [this] {
        OnClickQuit();
    });
}

void NotEnoughStarPopup::OnWillEnter(const ui::AnyValue& param) {
    StarPopup::OnWillEnter(param);
    // Read once on entering, so the buttons, OnClickQuit and CanEscape agree for as long as the
    // popup is open.
    isTutorial = !MetaManager::Instance().HasShownMetaTaskTutorial2();
    goQuitButton->SetActive(!isTutorial);
    arrowAnimator->Object().SetActive(isTutorial);
    if (isTutorial) arrowAnimator->SetTrigger("HandClick");
}

void NotEnoughStarPopup::OnClickQuit() {
    // Hiding the button isn't enough, because OnClickObject leads here too.
    if (!isTutorial) StarPopup::OnClickQuit();
}

void NotEnoughStarPopup::Describe(Fields& fields) {
    StarPopup::Describe(fields);
    fields.Add("goQuitButton", goQuitButton).Add("arrowAnimator", arrowAnimator);
}

}  // namespace game
