#pragma once

#include "game/social/race/treasure/race_data_banner.h"

namespace engine {
class TextLabel;
}

namespace game {

class VantrellRaceTimer;

// A button with the player's place and the time left, which opens the popup that fits. It switches itself off
// when there is no race to join.
class VantrellRaceSceneBanner final : public RaceDataBanner {
public:
    void SetData(const SharedRaceData& data) override;
    void OnClickBanner();

    void WhenCreated() override { ClearDraw(); }
    void Describe(engine::Fields& fields) override;

private:
    static engine::Task<> ClickBannerAsync();
    void ClearDraw();
    void CountTo(engine::Moment finishTime);

    engine::TextLabel* rankLabel = nullptr;
    VantrellRaceTimer* timer = nullptr;
};

}  // namespace game
