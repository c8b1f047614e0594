#pragma once

#include "game/play/popups/losses/fail_info.h"

namespace game {

// The chest that this level's berry would have brought.
class FailInfoGaugeZedoZariz final : public BaseFailInfoGauge {
public:
    int Priority() const override { return 2; }
    int CurrentGoalCount() const override;
    bool CanShow() const override;
    void Setup() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Image* chestImage = nullptr;
};

}  // namespace game
