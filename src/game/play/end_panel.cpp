/*
 * Fills the panel from the Content it is opened with, keeps that one's choice as the answer for
 * closing, and lets the earned stars pop up one after another. The goal views are put into their
 * row on entering and taken care of by CustomViewFactory after leaving.
 */
#include "game/play/end_panel.h"

#include "engine/motion/object_tweens.h"
#include "engine/scene/fields.h"
#include "engine/scene/text_label.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"
#include "game/views/goals/custom_view_factory.h"

namespace game {

using namespace engine;

void EndPanel::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    const auto content = param.Or<Content>();
    title->SetText(content.title);
    message->SetText(content.message);
    buttonText->SetText(content.button);
    choice = content.choice;
    // Below 0 the whole row is hidden. With 0 the row is shown, but none of its stars grows.
    starRow->SetActive(content.stars >= 0);
    if (content.stars >= 0) ShowStars(content.stars);
    if (content.addGoals) content.addGoals(*goalRow);
}

void EndPanel::OnDidLeave() {
    CustomViewFactory::ResetMissionsParent(*goalRow);
}

void EndPanel::ShowStars(int count) {
    constexpr double firstStar = 0.4;
    constexpr double nextStar = 0.25;
    Sequence starEntrance;
    starEntrance.SetTarget(Object());
    for (int i = 0; i < starRow->ChildCount(); ++i) {
        // Each child of the row needs a child named "Star", as the result is used without a check.
        SceneObject& star = *starRow->Child(i).Find("Star");
        // All stars start at no size, also those not earned, which then stay that way.
        star.SetLocalScale(0);
        if (i >= count) continue;
        // Three stars start at 0.4, 0.65 and 0.9 seconds. Each takes 0.35 to grow, so a star is
        // still growing when the next one starts.
        const double at = firstStar + nextStar * i;
        starEntrance.InsertCallback(at, [] { SFXSoundIntervalHelper::Play("star_earn"); });
        starEntrance.Insert(at, ScaleTo(star, 1, 0.35).SetEase(Ease::OutBack, 2.5));
    }
}

void EndPanel::Describe(Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("title", title)
        .Add("message", message)
        .Add("buttonText", buttonText)
        .Add("starRow", starRow)
        .Add("goalRow", goalRow);
}

}  // namespace game
