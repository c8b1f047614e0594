#pragma once

#include "game/meta/home/icons/base_icon.h"

namespace engine {
class Animator;
}

namespace game {

class TickTextTimerHolder;

// The wheel's icon. The spin is not offered so far, so its column never shows it.
class DailySpinIcon final : public BaseIcon {
public:
    std::string PopupName() const override;
    int Priority() const override { return 5; }
    bool CanShow() const override { return false; }
    void Redraw() override;
    engine::Task<ui::AnyValue> ShowPopup() override;

    void Describe(engine::Fields& fields) override;

private:
    engine::Animator* animator = nullptr;
    engine::SceneObject* goBadge = nullptr;
    engine::SceneObject* goTimer = nullptr;
    TickTextTimerHolder* timerHolder = nullptr;
};

}  // namespace game
