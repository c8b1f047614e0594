#pragma once

#include "board/level/model/setting_parameters.h"
#include "board/model/controller/dynamic_difficulty.h"
#include "board/model/controller/play_game_events.h"
#include "board/model/rules/configuration.h"
#include "board/model/rules/global_setting.h"

#include <array>
#include <span>

namespace board {

// How often each colour falls onto the board. The level gives each colour a priority; how much a favoured
// colour weighs depends on the player's difficulty.
class NormalPieceGlobalSetting final : public GlobalSettingWithParameter<NormalPieceGlobalSettingParameter>,
                                       public IPlayGameStartNewTurnEvent {
public:
    static constexpr int DEFAULT_PROBABILITY = 100;

    // Throws std::out_of_range when the configuration does not know every difficulty.
    explicit NormalPieceGlobalSetting(size_t colorCount, const Configuration& configuration =
                                                             ConfigurationUtility::GetCurrentConfiguration());
    GlobalSetting* Clone(Arena& arena) const override { return arena.Make<NormalPieceGlobalSetting>(*this); }

    // A weight for each colour, by its index; 0 where the colour does not occur in the level.
    std::span<const int> Probabilities() const { return probabilities; }
    void ResetProbabilities(DynamicDifficulty difficulty);
    // The share of one colour of that priority.
    float GetRatio(DynamicDifficulty difficulty, NormalPieceColorPriority priority) const;

    bool Exclusive() const override { return true; }
    // A list that is too short or too long is made to fit the game's colours.
    void SetParameter(const Parameter* newParameter) override;
    void OnStartGame(PlayGameController& controller) override;
    void OnStartNewTurn(PlayGameController& controller) override;

private:
    int Weight(DynamicDifficulty difficulty, NormalPieceColorPriority priority) const;

    size_t colorCount;
    std::array<int, 3> highWeights;  // by difficulty
    std::vector<int> probabilities;
};

}  // namespace board
