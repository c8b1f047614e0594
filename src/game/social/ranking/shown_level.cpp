#include "game/social/ranking/shown_level.h"

#include "game/play/level_data_loader.h"

namespace game {

std::string ShownLevel(int64_t nextLevel) {
    const int last = LevelDataLoader::MaxLevel();
    return std::to_string(nextLevel == last + 1 ? last : nextLevel);
}

}  // namespace game
