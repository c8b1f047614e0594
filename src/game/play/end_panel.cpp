#include "game/play/end_panel.h"

#include "engine/motion/animator.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/fields.h"
#include "engine/scene/text_label.h"
#include "engine/ui/image.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"

namespace game {

using namespace engine;

void EndPanel::Show(const Content& content, std::function<void()> onButton) {
    title->SetText(content.title);
    message->SetText(content.message);
    buttonText->SetText(content.button);
    buttonAction = std::move(onButton);
    Object().SetActive(true);
    animator->Play("open");
    SFXSoundIntervalHelper::Play("popup_in");
    starRow->SetActive(content.stars >= 0);
    if (content.stars >= 0) ShowStars(content.stars);
}

void EndPanel::ShowStars(int count) {
    constexpr double firstStar = 0.4;
    constexpr double nextStar = 0.25;
    starEntrance = Sequence();
    for (int i = 0; i < starRow->ChildCount(); ++i) {
        SceneObject& star = *starRow->Child(i).Find("Star");
        star.SetLocalScale(0);
        if (i >= count) continue;
        const double at = firstStar + nextStar * i;
        starEntrance.InsertCallback(at, [] { SFXSoundIntervalHelper::Play("star_earn"); });
        starEntrance.Insert(at, ScaleTo(star, 1, 0.35).SetEase(Ease::OutBack, 2.5));
    }
}

void EndPanel::OnClickButton() {
    SFXSoundIntervalHelper::Play("button_click");
    // Once: the panel is on its way out.
    if (const auto action = std::exchange(buttonAction, nullptr)) action();
}

void EndPanel::Hide() {
    if (!Object().IsActive()) return;
    buttonAction = nullptr;
    starEntrance.Kill();
    animator->Play("close");
    SFXSoundIntervalHelper::Play("popup_out");
}

void EndPanel::Describe(Fields& fields) {
    fields.Add("animator", animator)
        .Add("title", title)
        .Add("message", message)
        .Add("buttonText", buttonText)
        .Add("starRow", starRow)
        .Add("goalRow", goalRow)
        .Operation("OnClickButton", [this] { OnClickButton(); })
        .Operation("DidClose", [this] { Object().SetActive(false); });
}

}  // namespace game
