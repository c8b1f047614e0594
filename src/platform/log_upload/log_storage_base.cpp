#include "platform/log_upload/log_storage_base.h"

#include "engine/core/encoding/utf8.h"
#include "engine/core/files.h"
#include "foundation/diagnostics/guard.h"

#include <algorithm>

namespace platform {

using foundation::Guard;

std::filesystem::path LogStorageBase::LogDirPath() {
    return engine::DataFolder() / LOG_DIR;
}

LogStorageBase::Paths LogStorageBase::FindLogFiles() {
    return Guard("LogStorageBase.FindLogFiles", [] {
        std::filesystem::create_directories(LogDirPath());
        Paths dumps;
        for (const auto& entry : std::filesystem::directory_iterator(LogDirPath())) {
            if (entry.is_regular_file() && entry.path().string().ends_with(dumpEnding))
                dumps.push_back(entry.path());
        }
        std::ranges::sort(dumps, {},
                          [](const auto& path) { return engine::ToLower(path.filename().string()); });
        return dumps;
    });
}

std::vector<std::filesystem::directory_entry> LogStorageBase::GetLogFileInfos() {
    const Paths dumps = FindLogFiles();
    return Guard("LogStorageBase.GetLogFileInfos",
                 [&] { return std::vector<std::filesystem::directory_entry>(dumps.begin(), dumps.end()); });
}

void LogStorageBase::ClearAllLogFiles() {
    Guard("LogStorageBase.ClearAllLogFiles", [] {
        for (const auto& dump : FindLogFiles())
            std::filesystem::remove(dump);
    });
}

LogStorageBase::Paths LogStorageBase::GetLogPaths() {
    return Guard("LogStorageBase.GetLogPaths", [this] { return SelectLogFiles(FindLogFiles()); });
}

void LogStorageBase::ControlQuantity() {
    Guard("LogStorageBase.ControlQuantity", [this] {
        const Paths dumps = FindLogFiles();
        for (size_t i = 0; i + static_cast<size_t>(std::max(maxFileCount, 0)) < dumps.size(); ++i)
            std::filesystem::remove(dumps[i]);
    });
}

}  // namespace platform
