#include "game/board/setup/game_parameters_manager.h"

#include "board/level/model/score_variable_manager.h"
#include "engine/core/resources.h"
#include "foundation/diagnostics/guard.h"
#include "foundation/settings/simple_json_converter.h"

#include <stdexcept>

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace game {

// What the asset leaves out keeps its value.
template <typename T>
static void Read(const nlohmann::json& json, const char* name, T& field) {
    const auto found = json.find(name);
    if (found == json.end()) return;
    try {
        found->get_to(field);
    } catch (const nlohmann::json::exception& error) {
        throw std::runtime_error(fmt::format("{}: {}", name, error.what()));
    }
}

// [min, max]
static void from_json(const nlohmann::json& json, MinMaxParameter& range) {
    json.at(0).get_to(range.min);
    json.at(1).get_to(range.max);
}

static void from_json(const nlohmann::json& json, BounceInfo& bounce) {
    json.at("modifier").get_to(bounce.modifier);
    json.at("second").get_to(bounce.second);
}

static void from_json(const nlohmann::json& json, GameParametersManager& parameters) {
    Read(json, "matchDelay", parameters.matchDelay);
    Read(json, "bonusScore", parameters.bonusScore);
    Read(json, "endDropSpeed", parameters.endDropSpeed);
    Read(json, "startDropSpeed", parameters.startDropSpeed);
    Read(json, "dropAcceleration", parameters.dropAcceleration);
    Read(json, "bounces", parameters.bounces);
    Read(json, "missionScaleRandomDuration", parameters.missionScaleRandomDuration);
    Read(json, "missionMoveRandomDuration", parameters.missionMoveRandomDuration);
    Read(json, "flyAwaySpeed", parameters.flyAwaySpeed);
    Read(json, "flyAwayAngleSpeed", parameters.flyAwayAngleSpeed);
    Read(json, "flyAwayLastMaxSpeed", parameters.flyAwayLastMaxSpeed);
    Read(json, "flyAwayLastAcceleration", parameters.flyAwayLastAcceleration);
    Read(json, "flyAwayDepartureDelay", parameters.flyAwayDepartureDelay);
    Read(json, "waitTrailSecond", parameters.waitTrailSecond);
    Read(json, "beamChargeInterval", parameters.beamChargeInterval);
    Read(json, "beamExpandRandomDuration", parameters.beamExpandRandomDuration);
    Read(json, "beamDisappearRamdomDelay", parameters.beamDisappearRamdomDelay);
    Read(json, "shockWaveStrength", parameters.shockWaveStrength);
    Read(json, "shockWaveDuration", parameters.shockWaveDuration);
    Read(json, "shockWaveTransmissionTiming", parameters.shockWaveTransmissionTiming);
    Read(json, "shockWaveComebackTiming", parameters.shockWaveComebackTiming);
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
