/*
 * Chooses the log files to upload by sorting the paths in descending order and keeping the first
 * two or three. An empty list is returned at once, because the console message reads the first
 * path.
 */
#include "game/meta/economy/analytics/log_storages.h"

#include "engine/core/console.h"
#include "engine/core/encoding/utf8.h"

#include <algorithm>

#include <fmt/format.h>

namespace game {

using engine::Console;
using engine::ConsoleEntry;

LogStorage::Paths LogStorage::SelectLogFiles(Paths all) {
    if (all.empty()) return all;
    std::ranges::sort(all, std::greater(), [](const auto& path) { return engine::ToLower(path.string()); });
    // The smaller of the two numbers, as resizing a list of one to 2 would add an empty path.
    const size_t count = std::min<size_t>(all.size(), 2);
    Console::Write(ConsoleEntry::Log, fmt::format("total log files({}) : the first is {}, result count {}",
                                                  all.size(), all.front().string(), count));
    all.resize(count);
    return all;
}

UploadTestStorage::Paths UploadTestStorage::SelectLogFiles(Paths all) {
    if (all.empty()) return all;
    std::ranges::sort(all, std::greater());
    Console::Write(ConsoleEntry::Log,
                   fmt::format("log files({}) : the first is {}", all.size(), all.front().string()));
    all.resize(std::min<size_t>(all.size(), 3));
    return all;
}

}  // namespace game
