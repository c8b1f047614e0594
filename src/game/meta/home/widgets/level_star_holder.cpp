/*
 * Shows the picture whose place in the list matches the level's star count.
 */
#include "game/meta/home/widgets/level_star_holder.h"

#include "engine/scene/fields.h"
#include "game/board/progress/level_counts.h"

namespace game {

void LevelStarHolder::InitLevelStarHolder(int level) {
    const int count = StarCount::Get(level);
    int shows = 0;
    // Counting starts at one, so a count of 0 matches none.
    for (engine::SceneObject* picture : stars)
        picture->SetActive(++shows == count);
}

void LevelStarHolder::Describe(engine::Fields& fields) {
    fields.Add("stars", stars);
}

}  // namespace game
