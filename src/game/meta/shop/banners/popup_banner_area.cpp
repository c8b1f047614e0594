/*
 * Holds the steps that the banner areas share: switching on and setting up, telling the height,
 * and sliding in.
 */
#include "game/meta/shop/banners/popup_banner_area.h"

#include "engine/motion/object_tweens.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene_object.h"

namespace game {

void PopupBannerArea::Init() {
    // An area with nothing to show is left as it was, so its Setup can rely on CanShow.
    if (!CanShow()) return;
    Object().SetActive(true);
    Setup();
}

float PopupBannerArea::Height() const {
    return myRectTransform->Size().y;
}

engine::Task<> PopupBannerArea::SlideIn(float startY) {
    myRectTransform->SetAnchoredPosition({0, startY});
    co_await engine::MoveAnchored(*myRectTransform, engine::Axis::Y, 0, PopupAnimDuration)
        .SetEase(engine::Ease::OutBack, 1.0);
}

void PopupBannerArea::Describe(engine::Fields& fields) {
    fields.Add("myRectTransform", myRectTransform);
}

}  // namespace game
