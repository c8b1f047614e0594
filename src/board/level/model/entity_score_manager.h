#pragma once

#include "board/model/grid/entity_index.h"

#include <string_view>
#include <unordered_map>

namespace board {

class GameController;

// The points of each entity kind. A kind without a row of its own scores like the normal piece.
class EntityScoreManager {
public:
    enum class ScoreType { None = 0, DestroyScore = 1, HitScore = 2, CreateScore = 3 };
    struct Scores {
        float difficultyPoint = 0;
        int destroyScore = 0;
        int hitScore = 0;
        int createScore = 0;
    };

    // From the table that ships with the game, once. Without it every score is 0.
    void Load();
    bool IsLoaded() const { return !scores.empty(); }
    void SetScores(EntityIndex index, Scores row) { scores[index] = row; }

    int GetScore(EntityIndex index, ScoreType type) const;
    int GetDestroyScore(EntityIndex index) const { return GetScore(index, ScoreType::DestroyScore); }
    int GetHitScore(EntityIndex index) const { return GetScore(index, ScoreType::HitScore); }
    int GetCreateScore(EntityIndex index) const { return GetScore(index, ScoreType::CreateScore); }

    // How hard the kinds on the board make it; each kind counts once. The lowest float without a table.
    float GetEntityScore(const GameController& controller) const;

private:
    std::unordered_map<EntityIndex, Scores> scores;
};

}  // namespace board
