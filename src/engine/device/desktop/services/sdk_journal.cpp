#include "engine/device/desktop/services/sdk_journal.h"

#include <fstream>

namespace engine {

void SdkJournal::WriteTo(std::filesystem::path newFile) {
    file = std::move(newFile);
    std::error_code ignored;
    std::filesystem::remove(file, ignored);
}

void SdkJournal::Add(Entry entry) {
    constexpr size_t entriesKept = 500;
    if (!file.empty()) std::ofstream(file, std::ios::app) << entry.ToString() << '\n';
    entries.push_back(std::move(entry));
    if (entries.size() > entriesKept) entries.pop_front();
}

}  // namespace engine
