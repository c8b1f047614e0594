#pragma once

#include "engine/scene/component.h"

#include <vector>

namespace board {
class PlayGameController;
}
namespace engine {
class Image;
}

namespace game {

class GaugeHandler;

// The score on its way to the level's stars, which stand at even distances on the bar. A level without their
// thresholds shows none.
class ScoreGauge final : public engine::Component {
public:
    // When the level is loaded.
    void Initialize(const board::PlayGameController& controller);
    void SetScore(int score);

    void Describe(engine::Fields& fields) override;

private:
    GaugeHandler* gauge = nullptr;
    std::vector<engine::Image*> stars;
    std::vector<int> thresholds;
    int shownScore = 0;
};

}  // namespace game
