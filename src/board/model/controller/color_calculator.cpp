/*
 * Draws a colour by the weights of the normal-piece setting, in which the position of a weight is
 * the index of its colour. The plain draw works directly on the weights;
 * CalculateProbabilityCounter instead fills a counter for callers that want to modify each weight.
 */
#include "board/model/controller/color_calculator.h"

#include "board/level/model/normal_piece_global_setting.h"
#include "board/model/controller/play_game_controller.h"

#include <algorithm>

namespace board::ColorCalculator {
namespace {

// Draws by the weights that the modifier gives, without making a list of them first. NONE when all are 0.
template <typename Modifier>
ColorIndex Draw(KestruneRandom& random, std::span<const int> weights, Modifier modify) {
    // With weights 2, 0, 3 the total is 5. A draw of 2 falls to 0 at the first colour, stays 0 at
    // the second and drops below 0 at the third, which is taken. The modifier runs twice for each
    // colour and must give the same answer both times.
    int total = 0;
    for (size_t index = 0; index < weights.size(); ++index)
        total += modify(static_cast<int>(index), weights[index]);
    if (total <= 0) return ColorIndex::NONE;
    int rest = random.Next(0, total);
    for (size_t index = 0; index < weights.size(); ++index) {
        rest -= modify(static_cast<int>(index), weights[index]);
        if (rest < 0) return ColorIndex(static_cast<int>(index));
    }
    return ColorIndex::NONE;
}

}  // namespace

ProbabilityCounter<ColorIndex> CalculateProbabilityCounter(PlayGameController& controller,
                                                           const NormalPieceGlobalSetting& setting,
                                                           const ProbabilityModifier& probabilityModifier) {
    ProbabilityCounter<ColorIndex> counter(controller.Random());
    int index = 0;
    for (const int probability : setting.Probabilities()) {
        const ColorIndex color(index++);
        // A colour that the level has switched off does not reach the modifier, so no modifier can
        // bring it back. The index has already moved on.
        if (probability == 0) continue;
        counter.Add(probabilityModifier ? probabilityModifier(probability, color) : probability, color);
    }
    return counter;
}

ColorIndex CalculateRandomColor(PlayGameController& controller, const NormalPieceGlobalSetting& setting,
                                std::span<const ColorIndex> excludeColors) {
    const std::span<const int> weights = setting.Probabilities();
    if (!excludeColors.empty()) {
        const ColorIndex color = Draw(controller.Random(), weights, [&](int index, int weight) {
            const bool isExcluded = std::find(excludeColors.begin(), excludeColors.end(),
                                              ColorIndex(index)) != excludeColors.end();
            // Negative weights count as 0, or they would take away from the share of other
            // colours.
            return isExcluded ? 0 : std::max(weight, 0);
        });
        if (color != ColorIndex::NONE) return color;
    }
    return Draw(controller.Random(), weights, [](int, int weight) { return std::max(weight, 0); });
}

ColorIndex CalculateRandomColor(PlayGameController& controller, std::span<const ColorIndex> excludeColors) {
    const auto* const setting =
        controller.GetGlobalSetting<NormalPieceGlobalSetting>(GlobalSettingIndex::NORMAL_PIECE);
    return setting ? CalculateRandomColor(controller, *setting, excludeColors) : ColorIndex::NONE;
}

}  // namespace board::ColorCalculator
