#pragma once

#include "tools/editor/level/level_file.h"

#include <set>
#include <string>

namespace tools {

// The levels of one folder, as they are on the disk at the moment.
class LevelFolder {
public:
    explicit LevelFolder(std::string path) : path(std::move(path)) {}

    std::filesystem::path FileOf(int level) const { return LevelFile::GetFilename(path, level); }
    bool Has(int level) const { return LevelFile::Exists(FileOf(level)); }
    std::set<int> Levels() const;
    // The first above this one that has no file.
    int FindEmptyIndex(int above) const;
    // Writes the author into the levels from `first` to `last`; one that is missing or damaged stays as it
    // is. Gives a text for the designer.
    std::string ChangeAuthors(const std::shared_ptr<const board::IGameInitializer>& game, int first, int last,
                              const std::string& author) const;

private:
    std::string path;
};

}  // namespace tools
