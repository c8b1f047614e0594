#include "game/play/level_data_loader.h"

#include "engine/core/files.h"
#include "engine/core/resources.h"

#include <fmt/format.h>

namespace game {

namespace {

std::filesystem::path LevelPath(int index) {
    return engine::Resources::Root() / fmt::format("levels/{}.bytes", index + 1);
}

}  // namespace

std::optional<std::string> LevelDataLoader::LoadBinaryAsset(int index) {
    return engine::ReadFile(LevelPath(index));
}

int LevelDataLoader::MaxLevel() {
    static const int count = [] {
        int next = 0;
        while (std::filesystem::exists(LevelPath(next)))
            ++next;
        return next;
    }();
    return count;
}

}  // namespace game
