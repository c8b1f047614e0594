#pragma once

#include <cstdint>
#include <map>

namespace board {

enum class ScoreVariableKey : int32_t { BonusScore = 1, StarCriteria2 = 2, StarCriteria3 = 3 };

class ScoreVariableManager {
public:
    // From the table that ships with the game, once.
    void Load();
    bool IsLoaded() const { return !variables.empty(); }
    void SetValue(ScoreVariableKey key, float value) { variables[key] = value; }

    // The lowest float without a table; throws std::out_of_range for a key that the table lacks.
    float GetValue(ScoreVariableKey key) const;

private:
    std::map<ScoreVariableKey, float> variables;
};

}  // namespace board
