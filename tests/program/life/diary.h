#pragma once

#include "engine/core/listeners.h"
#include "program/drive/driver.h"

#include <filesystem>
#include <iosfwd>
#include <map>
#include <mutex>
#include <set>

namespace program::life {

// What a player has seen and done, and what was wrong. A warning or an error in the game's log is a finding.
class Diary {
public:
    // Without a folder it takes no pictures.
    explicit Diary(std::ostream& pages, std::filesystem::path pictureFolder = {});

    void Write(std::string_view line);
    void Report(std::string finding);
    // A finding unless it holds.
    void Expect(bool holds, std::string_view what);

    // A screen gets a picture the first few times that it offers other buttons than before.
    void See(Driver& eye, const std::string& screen, const Sight& sight);
    bool TakesPictures() const { return !pictureFolder.empty(); }
    void Photograph(Driver& eye, std::string_view name);
    // "ClearPopup: Next"
    void NoteTap(std::string tap);
    bool HasTapped(const std::string& tap) const { return taps.contains(tap); }

    std::vector<std::string> Findings() const;

private:
    std::ostream& pages;
    std::filesystem::path pictureFolder;
    int pictureCount = 0;
    std::map<std::string, std::set<std::set<std::string>>> looks;
    std::set<std::string> taps;
    std::vector<std::string> findings;
    // Any thread may write to the log.
    mutable std::recursive_mutex mutex;
    engine::Subscription listening;
};

}  // namespace program::life
