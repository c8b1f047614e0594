#pragma once

#include "engine/core/random.h"
#include "foundation/diagnostics/singleton.h"

#include <string>
#include <vector>

namespace engine {
class JsonFields;
class JsonValue;
}  // namespace engine

namespace game {

struct MinMaxParameter {
    float min = 0, max = 0;

    // For pictures: a value between the two that nobody has to see again.
    float Any() const {
        return min + (max - min) * static_cast<float>(engine::Random::Shared().NextDouble());
    }

    engine::JsonValue ToJson() const;
    static MinMaxParameter FromJson(const engine::JsonValue& json);
};

// A curve from 0 to 1, as the values that it passes at equal steps: two for a straight line, more for a
// shape.
struct CurveParameter {
    std::vector<float> values;

    float At(float part) const;

    engine::JsonValue ToJson() const;
    static CurveParameter FromJson(const engine::JsonValue& json);
};

// One swing of a landed piece, from a fall of one tile to one of nine and more.
struct BounceInfo {
    CurveParameter modifier;  // in three tenths of a tile
    CurveParameter second;    // out, and the same time back

    void Fields(engine::JsonFields& fields);
};

// What designers tune of a play, read from the asset "GameParametersManager" on first use.
class GameParametersManager : public foundation::Singleton<GameParametersManager> {
public:
    GameParametersManager();
    void Fields(engine::JsonFields& fields);

    int matchDelay = 300;         // milliseconds between a tap and the hits that follow
    int bonusScore;               // for each move that is left after a win
    bool useHeartSystem = false;  // a failed level costs a life

    // Falling, in board units and seconds.
    float endDropSpeed = 1000;
    float startDropSpeed = 0;
    float dropAcceleration = 2000;
    std::vector<BounceInfo> bounces;

    // The flight of a collected item to the goals.
    MinMaxParameter missionScaleRandomDuration{0.15f, 0.25f};
    MinMaxParameter missionMoveRandomDuration{0.8f, 1};
    std::string missionMoveEase = "InOutQuad";  // for engine::EaseFromName

    // Fly-aways, in board units, degrees and seconds.
    float flyAwaySpeed = 750;
    float flyAwayAngleSpeed = 360;
    float flyAwayLastMaxSpeed = 1500;
    float flyAwayLastAcceleration = 1500;
    float flyAwayDepartureDelay = 0.35f;
    float waitTrailSecond = 0.5f;

    // A rainbow's beams. Only the lower ends count.
    MinMaxParameter beamChargeInterval{0.05f, 0.1f};       // from one beam to the next
    MinMaxParameter beamExpandRandomDuration{0.4f, 0.6f};  // of its flight, for each world unit
    MinMaxParameter beamDisappearRamdomDelay{0, 0.3f};     // until the rainbow goes, once all have landed
    MinMaxParameter beamStartRandomDelay{0, 0.15f};
    float beamFadeDuration = 0.1f;

    // What lies around an explosion is pushed away and comes back.
    float shockWaveStrength = 0.25f;
    float shockWaveDuration = 0.3f;
    float shockWaveTransmissionTiming = 0.4f;  // to the next tile, as a part of the duration
    float shockWaveComebackTiming = 0.4f;      // when it turns back

    // The hint that an idle player gets, in seconds and degrees.
    float hintAnimDuration = 1.6f;
    float hintMoveDistance = 0.15f;
    float hintMoveBounceDuration = 0.3f;
    float hintMoveBounceDistance = 0.3f;
    float hintShineMax = 0.12f;
    float hintScaleMax = 1.05f;
    float hintRotationMax = 7;
};

}  // namespace game
