/*
 * Resolves a kind to its score row, or to zeros when even the normal piece has none.
 */
#include "board/level/entity_score_manager.h"

namespace board {

const EntityScoreManager::Scores& EntityScoreManager::Find(EntityIndex index) const {
    // Static, since a reference to it is returned.
    static constexpr Scores nothing;
    auto row = scores.find(index);
    if (row == scores.end()) row = scores.find(EntityIndex::NORMAL_PIECE);
    return row == scores.end() ? nothing : row->second;
}

}  // namespace board
