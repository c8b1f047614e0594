#include "game/board/setup/game_parameters_manager.h"

#include "board/level/model/score_variable_manager.h"
#include "engine/core/resources.h"
#include "foundation/diagnostics/guard.h"
#include "foundation/settings/simple_json_converter.h"

#include <nlohmann/json.hpp>

namespace game {

static void from_json(const nlohmann::json& json, GameParametersManager& parameters) {
    parameters.matchDelay = json.value("matchDelay", parameters.matchDelay);
    parameters.bonusScore = json.value("bonusScore", parameters.bonusScore);
}

GameParametersManager::GameParametersManager() {
    board::ScoreVariableManager variables;
    variables.Load();
    bonusScore =
        variables.IsLoaded() ? static_cast<int>(variables.GetValue(board::ScoreVariableKey::BonusScore)) : 0;
    foundation::Guard("GameParametersManager", [&] {
        const std::optional<std::string> text = engine::Resources::LoadText("GameParametersManager");
        if (text) foundation::SimpleJsonConverter::DeserializeInto(*text, *this);
    });
}

}  // namespace game
