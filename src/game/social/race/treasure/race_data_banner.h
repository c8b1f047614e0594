#pragma once

#include "engine/scene/component.h"
#include "game/social/race/service/vantrell_race_helper.h"

namespace game {

// Fetches the race when it is shown, and from then on hears of everybody's fetches.
class RaceDataBanner : public engine::Component {
public:
    virtual void SetData(const SharedRaceData& data) = 0;

    void WhenEnabled() override;
    void WhenDisabled() override { listening.Cancel(); }

private:
    static engine::Task<> Fetch();

    engine::Subscription listening;
};

}  // namespace game
