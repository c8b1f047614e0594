/*
 * Gathers the user id, custom keys and log lines in one running report, and LogException stamps an
 * error on it and stores a copy. The copies stay in memory for the run and, given a folder, also
 * go to numbered files.
 */
#include "engine/device/desktop/services/desktop_crash_reports.h"

#include "engine/core/files.h"
#include "engine/core/json/json_record.h"
#include "engine/core/preferences.h"

#include <fmt/format.h>

namespace engine {
namespace {

constexpr int crashReportsKept = 50, crashLinesKept = 64;

}  // namespace

void DesktopCrashReports::Report::Fields(JsonFields& fields) {
    fields("error", error);
    fields("userId", userId);
    fields("keys", keys);
    fields("lines", lines);
}

void DesktopCrashReports::SetUserId(const std::string& id) {
    if (Accept("SetUserId")) next.userId = id;
}

void DesktopCrashReports::SetCustomKey(const std::string& key, const std::string& value) {
    if (Accept("SetCustomKey " + key)) next.keys[key] = value;
}

void DesktopCrashReports::Log(const std::string& line) {
    if (!Accept("Log")) return;
    if (next.lines.size() == crashLinesKept) next.lines.erase(next.lines.begin());
    next.lines.push_back(line);
}

void DesktopCrashReports::LogException(const std::exception_ptr& error) {
    if (!Accept("LogException")) return;
    next.error = Describe(error);
    if (reports.size() == crashReportsKept) reports.erase(reports.begin());
    // A copy: next keeps its id, keys and lines, so the following report carries them too.
    reports.push_back(next);
    if (!folder.empty()) Write(next);
}

// The counter moves on only after the file is written, so a failed write throws and its number is
// used again.
void DesktopCrashReports::Write(const Report& report) {
    const auto fileOf = [this](int number) { return folder / fmt::format("{:06}.json", number); };
    const int number = storage.GetInt("crash reports") + 1;
    if (const auto error = ReplaceFile(fileOf(number), ToJsonText(report, {.layout = JsonLayout::Indented})))
        throw std::system_error(error, fileOf(number).string());
    storage.SetInt("crash reports", number);
    storage.Save();
    // Number 51 removes 000001.json. Up to 50 no such file was ever written, and removing a
    // missing file is no error.
    std::filesystem::remove(fileOf(number - crashReportsKept));
}

}  // namespace engine
