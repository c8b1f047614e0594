/*
 * Turns a level's colour priorities and the difficulty into one weight per colour. The constructor
 * and SetParameter fill the weights for NORMAL; OnStartGame and OnStartNewTurn fill them again for
 * the controller's current difficulty, so a change of difficulty is picked up at the next turn
 * start. The stored weights and GetRatio both go through Weight, which keeps them consistent.
 */
#include "board/level/model/normal_piece_global_setting.h"

#include "board/model/controller/play_game_controller.h"
#include "foundation/core/subject_manager.h"

namespace board {

NormalPieceGlobalSetting::NormalPieceGlobalSetting(size_t colorCount, const Configuration& configuration)
    : GlobalSettingWithParameter(GlobalSettingIndex::NORMAL_PIECE),
      colorCount(colorCount),
      highWeights{configuration.normalPieceHighRatio.at(DynamicDifficulty::EASY),
                  configuration.normalPieceHighRatio.at(DynamicDifficulty::NORMAL),
                  configuration.normalPieceHighRatio.at(DynamicDifficulty::HARD)} {
    parameter->colorPriorities.emplace(colorCount, NormalPieceColorPriority::LOW);
    ResetProbabilities(DynamicDifficulty::NORMAL);
}

int NormalPieceGlobalSetting::Weight(DynamicDifficulty difficulty, NormalPieceColorPriority priority) const {
    switch (priority) {
        case NormalPieceColorPriority::LOW:
            return DEFAULT_PROBABILITY;
        case NormalPieceColorPriority::HIGH:
            // The distance from MIN is the place in highWeights, so the constructor has to list
            // the weights in the order of the difficulty values.
            return highWeights.at(static_cast<size_t>(difficulty.Value() - DynamicDifficulty::MIN.Value()));
        default:
            return 0;
    }
}

void NormalPieceGlobalSetting::ResetProbabilities(DynamicDifficulty difficulty) {
    // Cleared before the check, so that no old weights remain when there is no parameter. A span
    // from an earlier Probabilities() call must not be kept across this refill.
    probabilities.clear();
    if (!parameter) return;
    for (const NormalPieceColorPriority priority : *parameter->colorPriorities) {
        probabilities.push_back(Weight(difficulty, priority));
    }
}

float NormalPieceGlobalSetting::GetRatio(DynamicDifficulty difficulty,
                                         NormalPieceColorPriority priority) const {
    float sum = 0;
    for (const NormalPieceColorPriority each : *parameter->colorPriorities) {
        sum += static_cast<float>(Weight(difficulty, each));
    }
    // With priorities LOW, LOW, HIGH and a high weight of 300, the sum is 500: HIGH gives 0.6 and
    // LOW gives 0.2.
    return static_cast<float>(Weight(difficulty, priority)) / sum;
}

void NormalPieceGlobalSetting::SetParameter(const Parameter* newParameter) {
    GlobalSettingWithParameter::SetParameter(newParameter);
    if (parameter) {
        auto& priorities = parameter->colorPriorities;
        // A missing list makes all colours equal, while a short one leaves the rest out: for four
        // colours, {HIGH, LOW} becomes HIGH, LOW, NONE, NONE.
        if (!priorities) priorities.emplace(colorCount, NormalPieceColorPriority::LOW);
        priorities->resize(colorCount, NormalPieceColorPriority::NONE);
    }
    ResetProbabilities(DynamicDifficulty::NORMAL);
}

void NormalPieceGlobalSetting::OnStartGame(PlayGameController& controller) {
    controller.SubjectManager().SubscribeSubjects(*this);
    ResetProbabilities(controller.CurrentDynamicDifficulty());
}

void NormalPieceGlobalSetting::OnStartNewTurn(PlayGameController& controller) {
    ResetProbabilities(controller.CurrentDynamicDifficulty());
}

}  // namespace board
