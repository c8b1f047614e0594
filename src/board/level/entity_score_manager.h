#pragma once

#include "board/model/grid/entity_index.h"

#include <unordered_map>

namespace board {

// The points of each entity kind. A kind without a row of its own scores like the normal piece.
class EntityScoreManager {
public:
    struct Scores {
        float difficultyPoint = 0;
        int destroyScore = 0;
        int hitScore = 0;
        int createScore = 0;
    };

    void SetScores(EntityIndex index, Scores row) { scores[index] = row; }
    int GetDestroyScore(EntityIndex index) const { return Find(index).destroyScore; }
    int GetHitScore(EntityIndex index) const { return Find(index).hitScore; }
    int GetCreateScore(EntityIndex index) const { return Find(index).createScore; }

private:
    const Scores& Find(EntityIndex index) const;

    std::unordered_map<EntityIndex, Scores> scores;
};

}  // namespace board
