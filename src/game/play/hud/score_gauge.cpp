/*
 * Turns a score into the fill of the bar and the stars reached. Initialize must come first, since
 * it loads the thresholds and decides whether the gauge is seen at all. SetScore then lights stars
 * and passes the eased fill on to the GaugeHandler.
 */
#include "game/play/hud/score_gauge.h"

#include "board/level/model/global_settings.h"
#include "board/model/controller/play_game_controller.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "game/play/hud/gauge_handler.h"
#include "game/ui/widgets/gauge.h"

#include <algorithm>

namespace game {

void ScoreGauge::Initialize(const board::PlayGameController& controller) {
    const auto* const setting =
        controller.GetGlobalSetting<board::ScoreGlobalSetting>(board::GlobalSettingIndex::SCORE);
    thresholds = setting ? setting->Scores() : std::vector<int>();
    // With fewer thresholds than stars the gauge is switched off, and SetScore returns early. That
    // keeps its reading of thresholds[i] within range.
    Object().SetActive(thresholds.size() >= stars.size());
    shownScore = 0;
    gauge->UpdateGauge(0, GaugeHandler::Change::Instant);
    for (engine::Image* star : stars)
        star->SetSprite("star_empty");
}

void ScoreGauge::SetScore(int score) {
    if (score == shownScore || !IsActive()) return;
    // Each star counts for one equal part. With thresholds 100, 300 and 600, a score of 200 gives
    // 1 + 0.5 + 0, and the bar stands at 1.5 / 3 = 0.5.
    float reached = 0;
    for (size_t i = 0; i < stars.size(); ++i) {
        const auto from = static_cast<float>(i == 0 ? 0 : thresholds[i - 1]);
        const float part =
            Gauge::GetTargetValue(static_cast<float>(score), static_cast<float>(thresholds[i]), from);
        reached += std::clamp(part, 0.f, 1.f);
        // A star that is already lit is passed over, so it jumps only once.
        if (score < thresholds[i] || stars[i]->Shown()->name == "star") continue;
        stars[i]->SetSprite("star");
        engine::PunchScale(stars[i]->Object(), {0.6f, 0.6f, 0}, 0.4, 5);
    }
    shownScore = score;
    gauge->UpdateGauge(reached / static_cast<float>(stars.size()));
}

void ScoreGauge::Describe(engine::Fields& fields) {
    fields.Add("gauge", gauge).Add("stars", stars);
}

}  // namespace game
