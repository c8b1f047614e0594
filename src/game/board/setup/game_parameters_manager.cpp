/*
 * Holds the tunable numbers of the game and reads them from JSON. Construction goes in layers: the
 * members' defaults, then the bonus score from the score variables, then the text resource, which
 * is read last and can replace both. The small parameter types check the shape of their arrays and
 * throw when it is wrong.
 */
#include "game/board/setup/game_parameters_manager.h"

#include "board/level/model/score_variable_manager.h"
#include "engine/core/resources.h"
#include "foundation/diagnostics/guard.h"
#include "foundation/settings/simple_json_converter.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace game {

// An array of two, the same shape that FromJson accepts.
engine::JsonValue MinMaxParameter::ToJson() const {
    return engine::JsonArray{min, max};
}

MinMaxParameter MinMaxParameter::FromJson(const engine::JsonValue& json) {
    const auto ends = engine::FromJson<std::vector<float>>(json);
    if (ends.size() != 2) throw std::invalid_argument("expected [min, max]");
    return {ends[0], ends[1]};
}

// Spreads the values evenly over 0 to 1 and blends the two neighbours. With 0, 10, 40 and part
// 0.75, place is 1.5, so the result lies halfway between 10 and 40: 25. Parts outside the range
// give the end values. There must be at least one value, or last would wrap around.
float CurveParameter::At(float part) const {
    const auto last = values.size() - 1;
    const float place = std::clamp(part, 0.f, 1.f) * static_cast<float>(last);
    const auto before = static_cast<size_t>(place);
    // At part 1, before is already the last index, and the min keeps the second index inside the
    // vector.
    return std::lerp(values[before], values[std::min(before + 1, last)], place - std::floor(place));
}

engine::JsonValue CurveParameter::ToJson() const {
    return engine::ToJson(values);
}

CurveParameter CurveParameter::FromJson(const engine::JsonValue& json) {
    CurveParameter curve{engine::FromJson<std::vector<float>>(json)};
    // Keeps the promise that At relies on: a curve that was read has at least one value.
    if (curve.values.empty()) throw std::invalid_argument("expected the values of a curve");
    return curve;
}

// Both are marked as required, unlike the manager's fields below.
void BounceInfo::Fields(engine::JsonFields& fields) {
    fields.Required("modifier", modifier);
    fields.Required("second", second);
}

// Each string is the key in the JSON text, so renaming one here means renaming it in the data as
// well.
void GameParametersManager::Fields(engine::JsonFields& fields) {
    // In milliseconds, for the merge strategy divides it by 1000 before it waits.
    fields("matchDelay", matchDelay);
    fields("bonusScore", bonusScore);
    fields("useHeartSystem", useHeartSystem);
    fields("endDropSpeed", endDropSpeed);
    fields("startDropSpeed", startDropSpeed);
    fields("dropAcceleration", dropAcceleration);
    fields("bounces", bounces);
    fields("missionScaleRandomDuration", missionScaleRandomDuration);
    fields("missionMoveRandomDuration", missionMoveRandomDuration);
    fields("missionMoveEase", missionMoveEase);
    fields("flyAwaySpeed", flyAwaySpeed);
    fields("flyAwayAngleSpeed", flyAwayAngleSpeed);
    fields("flyAwayLastMaxSpeed", flyAwayLastMaxSpeed);
    fields("flyAwayLastAcceleration", flyAwayLastAcceleration);
    fields("flyAwayDepartureDelay", flyAwayDepartureDelay);
    fields("waitTrailSecond", waitTrailSecond);
    fields("beamChargeInterval", beamChargeInterval);
    fields("beamExpandRandomDuration", beamExpandRandomDuration);
    fields("beamDisappearRamdomDelay", beamDisappearRamdomDelay);
    fields("beamStartRandomDelay", beamStartRandomDelay);
    fields("beamFadeDuration", beamFadeDuration);
    fields("shockWaveStrength", shockWaveStrength);
    fields("shockWaveDuration", shockWaveDuration);
    fields("shockWaveTransmissionTiming", shockWaveTransmissionTiming);
    fields("shockWaveComebackTiming", shockWaveComebackTiming);
    fields("hintAnimDuration", hintAnimDuration);
    fields("hintMoveDistance", hintMoveDistance);
    fields("hintMoveBounceDuration", hintMoveBounceDuration);
    fields("hintMoveBounceDistance", hintMoveBounceDistance);
    fields("hintShineMax", hintShineMax);
    fields("hintScaleMax", hintScaleMax);
    fields("hintRotationMax", hintRotationMax);
}

GameParametersManager::GameParametersManager() {
    board::ScoreVariableManager variables;
    variables.Load();
    // Must come before the resource is read, or it would overwrite a bonusScore given there. The
    // cast drops the fraction, so 12.9 becomes 12, and variables that did not load give 0.
    bonusScore =
        variables.IsLoaded() ? static_cast<int>(variables.GetValue(board::ScoreVariableKey::BonusScore)) : 0;
    foundation::Guard("GameParametersManager", [&] {
        const std::optional<std::string> text = engine::Resources::LoadText("GameParametersManager");
        // Without the resource, the values set so far stand.
        if (text) foundation::SimpleJsonConverter::DeserializeInto(*text, *this);
    });
}

}  // namespace game
