#pragma once

#include "ui/popup/popup_handler.h"

namespace engine {
class Animator;
}

namespace game {

// Points at the basket of the ready popup when that is new, until the player taps.
class PicnicBasketTutorialPopup final : public ui::PopupHandler {
public:
    void OnWillEnter(const ui::AnyValue&) override { PlayHandAnim(); }

    void Describe(engine::Fields& fields) override;

private:
    void PlayHandAnim();
    static void OnClickClose();

    engine::Animator* handAnimator = nullptr;
};

}  // namespace game
