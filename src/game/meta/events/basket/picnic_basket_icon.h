#pragma once

#include "game/ui/widgets/popups/popup_event_icon.h"

#include <functional>
#include <string>

namespace engine {
class Animator;
class Image;
}  // namespace engine

namespace game {

// Puts its object where the basket hangs from.
class PicnicBasketPlace final : public engine::Component {
public:
    void WhenCreated() override;
};

// The basket that comes down over the ready, clear and fail popups. It shows each change of the streak once.
class PicnicBasketIcon final : public PopupEventIcon {
public:
    static std::string SpriteName(int count);

    // Out of sight. The callback runs when the host is back from the basket's own popup.
    void Init(std::function<void()> onHostBack = {});
    engine::Task<> Show();
    void StartShow() { StartRoutine(Show()); }
    // Not before the player was taught the basket.
    void StartShowIfKnown();
    engine::Task<> Hide();
    engine::Task<> AnimationOut() override;

    void Describe(engine::Fields& fields) override;

private:
    void Change();
    void OnClick();
    engine::Task<> OpenPicnicBasketPopup();

    engine::Animator* animator = nullptr;
    engine::Image* picture = nullptr;
    std::function<void()> action;
};

}  // namespace game
