/*
 * Shows a tutorial step's words, the skip button and, when asked, the curtain that takes a tap to
 * go on. UpdateDescription begins by hiding all of it, so OfferToContinue has to come after it
 * within a step. Hide also stops the growing tween.
 */
#include "game/meta/tutorials/level/tutorial_text_box.h"

#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/curtain.h"

namespace game {

using namespace engine;

Vec3 TutorialTextBox::GetTextPosition(TutorialTextPos textPos) {
    switch (textPos) {
        case TutorialTextPos::TOP_FAR:
            return {0, 400, 0};
        case TutorialTextPos::TOP_MIDDLE:
            return {0, 300, 0};
        case TutorialTextPos::TOP_CLOSE:
            return {0, 100, 0};
        case TutorialTextPos::BOTTOM_FAR:
            return {0, -400, 0};
        case TutorialTextPos::BOTTOM_MIDDLE:
            return {0, -230, 0};
        case TutorialTextPos::BOTTOM_CLOSE:
            return {0, -100, 0};
        // Any other value puts the box at its parent's origin.
        default:
            return {};
    }
}

void TutorialTextBox::UpdateDescription(const TutorialInfo& step) {
    Hide();
    descriptionHolder->SetLocalPosition(GetTextPosition(step.textPos));
    // Set anew each time, since the last tween left the scale at 1 or, if killed, somewhere on the
    // way. With the defaults it grows from 0.8 to 1 in 0.3 seconds, and OutBack overshoots 1
    // before it settles.
    descriptionHolder->SetLocalScale(descriptionStartScale);
    growing = ScaleTo(*descriptionHolder, 1.f, descriptionScaleDuration).SetEase(Ease::OutBack);
    // A step without words keeps its box hidden, but can still be skipped.
    descriptionHolder->SetActive(!step.description.empty());
    descriptionText->SetText(step.description);
    skipButton->SetActive(true);
}

void TutorialTextBox::OfferToContinue(const std::vector<Rect>& tappable) {
    SceneObject& curtain = continueCurtain->Object();
    std::vector<Curtain::Hole> holes;
    for (const Rect& area : tappable) {
        // Only the corner is converted to the curtain's space. Width and height go over unchanged,
        // which relies on the curtain and the world having the same scale.
        const Vec3 corner = curtain.PointFromWorld({area.x, area.y, 0});
        holes.push_back({{corner.x, corner.y, area.width, area.height}});
    }
    continueCurtain->SetHoles(std::move(holes));
    curtain.SetActive(true);
    continueText->SetActive(true);
}

void TutorialTextBox::Hide() {
    growing.Kill();
    for (SceneObject* part : {descriptionHolder, &continueCurtain->Object(), continueText, skipButton})
        part->SetActive(false);
}

void TutorialTextBox::Describe(Fields& fields) {
    fields.Add("descriptionHolder", descriptionHolder)
        .Add("descriptionText", descriptionText)
        .Add("continueCurtain", continueCurtain)
        .Add("continueText", continueText)
        .Add("skipButton", skipButton)
        .Add("descriptionStartScale", descriptionStartScale)
        .Add("descriptionScaleDuration", descriptionScaleDuration);
}

}  // namespace game
