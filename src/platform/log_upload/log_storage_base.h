#pragma once

#include <filesystem>
#include <vector>

namespace platform {

struct ILogHandler {
    // In the data folder.
    static constexpr const char* LOG_DIR = "LogDumps";
    // Though what they hold is gzip.
    static constexpr const char* dumpEnding = ".zip";
};

// The folder of the dumps. Other files in it are left alone. A derived class says which dumps are uploaded.
class LogStorageBase : public ILogHandler {
public:
    using Paths = std::vector<std::filesystem::path>;

    virtual ~LogStorageBase() = default;

    static std::filesystem::path LogDirPath();
    // By their names, whatever the letters' case: one player's oldest comes first.
    static Paths FindLogFiles();
    static std::vector<std::filesystem::directory_entry> GetLogFileInfos();
    static void ClearAllLogFiles();

    // Those to upload.
    Paths GetLogPaths();
    void SetMaxFileCount(int count) { maxFileCount = count; }
    // Deletes the first ones, until no more than the most are left.
    void ControlQuantity();

protected:
    virtual Paths SelectLogFiles(Paths all) = 0;

private:
    int maxFileCount = 30;
};

}  // namespace platform
