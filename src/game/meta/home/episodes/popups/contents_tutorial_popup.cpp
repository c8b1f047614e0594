/*
 * Borrows a button from another feature for the length of a tutorial. On entering, the button and
 * its companions get temporary canvases above the popup, its listeners are set aside for one that
 * closes the popup, and the message and arrow are placed around it. On leaving, the listeners and
 * the canvases are dealt with in turn. The button is held by a handle and checked again then, as
 * it may be gone by that time.
 */
#include "game/meta/home/episodes/popups/contents_tutorial_popup.h"

#include "engine/motion/animator.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/ui/image.h"
#include "ui/popup/popup_manager.h"

#include <array>

namespace game {

using namespace engine;

void ContentsTutorialPopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    tutorialData = param.Or<ContentsTutorialParam>();
    // Without a button nothing is borrowed or placed, and CanEscape lets the player out.
    if (!tutorialData.button) return;
    if (!tutorialData.useCurtain) curtainImage->SetOpacity(0);
    for (const auto& object : tutorialData.liftObjects) {
        if (object) SetLayer(*object);
    }
    SetLayer(tutorialData.button->Object());
    SetButtonAction();
    SetMessage();
    SetArrowTransform();
    SetArrowAnim();
}

void ContentsTutorialPopup::SetLayer(SceneObject& object) {
    Canvas& lift = object.Add<Canvas>();
    lift.SetOverrideSorting(true);
    lift.SetSortingLayer(DrawRoot()->SortingLayer());
    // One above the popup's own root: with the root at order 10 the object is drawn at 11, over
    // the curtain.
    lift.SetSortingOrder(DrawRoot()->SortingOrder() + 1);
    addedCanvases.emplace_back(&lift);
}

void ContentsTutorialPopup::SetButtonAction() {
    // Taken away and not just added to, or the tutorial's tap would also run the button's usual
    // action.
    formerListeners = tutorialData.button->TakeListeners();
    tap = tutorialData.button->OnClick([] { ui::PopupManager::CloseByName(Name); });
}

void ContentsTutorialPopup::SetMessage() {
    message->SetText(tutorialData.message);
    messageRectTf->Object().SetWorldPosition(tutorialData.button->Object().WorldPosition());
    // The world position was set only for its height. X goes back to 0, and a height of -200 with
    // a distance of 150 ends at -50.
    messageRectTf->SetAnchoredPosition(
        {0, messageRectTf->AnchoredPosition().y + tutorialData.messagePosDistance});
}

void ContentsTutorialPopup::SetArrowTransform() {
    // In the order of TutorialArrowType, which indexes it. For Right and a button of 200 by 100,
    // the shift is 100 + 40 along x and none along y.
    static constexpr std::array<Vec2, 4> sides{{{0, 1}, {0, -1}, {-1, 0}, {1, 0}}};
    const Vec2 side = sides.at(static_cast<size_t>(tutorialData.arrowType));
    const SceneObject& button = tutorialData.button->Object();
    const Vec2 size = button.Rect() ? button.Rect()->Size() : Vec2();
    arrowPrentRectTf->SetSize(size);
    arrowPrentRectTf->Object().SetWorldPosition(button.WorldPosition());
    arrowPrentRectTf->SetAnchoredPosition(arrowPrentRectTf->AnchoredPosition() +
                                          side * (size * 0.5f + Vec2{40, 40}));
}

void ContentsTutorialPopup::SetArrowAnim() {
    // Same order as the enum, but named for the movement: an arrow standing above the button moves
    // down towards it.
    static constexpr std::array states{"ArrowMoveDown", "ArrowMoveUp", "ArrowMoveLeft", "ArrowMoveRight"};
    arrowAnimator->Play(states.at(static_cast<size_t>(tutorialData.arrowType)));
}

void ContentsTutorialPopup::OnWillLeave() {
    BasePopupHandler::OnWillLeave();
    ReleaseButton();
    ReleaseCanvas();
}

void ContentsTutorialPopup::ReleaseButton() {
    // Dropped first, so that the popup's closing action is off the button before other listeners
    // return.
    tap = {};
    if (!tutorialData.button) return;
    if (tutorialData.originButtonEvent) {
        tutorialData.button->AddListener(tutorialData.originButtonEvent);
    } else {
        tutorialData.button->PutBackListeners(std::move(formerListeners));
    }
}

void ContentsTutorialPopup::ReleaseCanvas() {
    // The list is emptied as it is walked, so a second call finds nothing; canvases that went with
    // their objects are skipped.
    for (const auto& canvas : std::exchange(addedCanvases, {})) {
        if (canvas) canvas->Destroy();
    }
}

void ContentsTutorialPopup::Describe(Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("curtainImage", curtainImage)
        .Add("arrowPrentRectTf", arrowPrentRectTf)
        .Add("arrowAnimator", arrowAnimator)
        .Add("message", message)
        .Add("messageRectTf", messageRectTf);
}

}  // namespace game
