#pragma once

#include "engine/device/crash_reports.h"
#include "engine/device/desktop/stand_in.h"

#include <filesystem>
#include <map>
#include <vector>

namespace engine {

class JsonFields;
class Preferences;

// Writes each report to a file of its own, and keeps the latest 50.
class DesktopCrashReports final : public CrashReports, public StandIn {
public:
    struct Report {
        std::string error;  // its type and message
        std::string userId;
        std::map<std::string, std::string> keys;
        std::vector<std::string> lines;

        void Fields(JsonFields& fields);
    };

    // Without a folder nothing is written.
    DesktopCrashReports(Preferences& storage, std::filesystem::path folder)
        : storage(storage), folder(std::move(folder)) {}

    void SetUserId(const std::string& id) override;
    void SetCustomKey(const std::string& key, const std::string& value) override;
    void Log(const std::string& line) override;
    void LogException(const std::exception_ptr& error) override;

    // Of this run, the latest last.
    const std::vector<Report>& Reports() const { return reports; }
    const std::vector<std::string>& Lines() const { return next.lines; }

private:
    void Write(const Report& report);

    Preferences& storage;
    std::filesystem::path folder;
    Report next;
    std::vector<Report> reports;
};

}  // namespace engine
