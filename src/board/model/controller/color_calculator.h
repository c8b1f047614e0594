#pragma once

#include "board/model/controller/probability_counter.h"
#include "board/model/grid/color_index.h"

#include <functional>
#include <span>

namespace board {

class NormalPieceGlobalSetting;
class PlayGameController;

// The weighted colour draw over the level's normal-piece setting.
namespace ColorCalculator {

using ProbabilityModifier = std::function<int(int probability, ColorIndex color)>;

ProbabilityCounter<ColorIndex> CalculateProbabilityCounter(PlayGameController& controller,
                                                           const NormalPieceGlobalSetting& setting,
                                                           const ProbabilityModifier& probabilityModifier);
// Exclusions that leave no colour are dropped. NONE when the level has no colours.
ColorIndex CalculateRandomColor(PlayGameController& controller, const NormalPieceGlobalSetting& setting,
                                std::span<const ColorIndex> excludeColors = {});
ColorIndex CalculateRandomColor(PlayGameController& controller,
                                std::span<const ColorIndex> excludeColors = {});

}  // namespace ColorCalculator

}  // namespace board
