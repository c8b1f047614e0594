/*
 * Keeps a timed record of a run and gathers what went wrong in it. Expect and the log's listener
 * both end in Report, which writes the finding to the pages and keeps it for Findings.
 */
#include "life/diary.h"

#include "engine/core/clock.h"
#include "engine/core/console.h"
#include "foundation/extensions/date_text.h"

#include <ostream>

#include <fmt/format.h>

namespace program::life {

Diary::Diary(std::ostream& pages, std::filesystem::path pictureFolder)
    : pages(pages), pictureFolder(std::move(pictureFolder)) {
    listening = engine::Console::Listen([this](engine::ConsoleEntry kind, std::string_view text) {
        if (kind != engine::ConsoleEntry::Log) Report(fmt::format("the log says: {}", text));
    });
}

void Diary::Write(std::string_view line) {
    const std::lock_guard lock(mutex);
    pages << foundation::ToText(engine::Clock::Now(), "MM-dd HH:mm:ss ") << line << std::endl;
}

void Diary::Expect(bool holds, std::string_view what) {
    if (!holds) Report(fmt::format("it is not so that {}", what));
}

void Diary::Report(std::string finding) {
    const std::lock_guard lock(mutex);
    // Write locks the mutex again, which works only because it is recursive; and it has to come
    // before the move, which gives the text away.
    Write("!! " + finding);
    findings.push_back(std::move(finding));
}

std::vector<std::string> Diary::Findings() const {
    const std::lock_guard lock(mutex);
    return findings;
}

void Diary::See(Driver& eye, const std::string& screen, const Sight& sight) {
    constexpr size_t mostLooks = 8;
    std::set<std::string> look;
    for (const Sight::Button& button : sight.buttons)
        look.insert(button.name);
    auto& known = looks[screen];
    // Up to eight different sets of button names per screen get a picture; a ninth isn't even
    // remembered.
    if (known.size() < mostLooks && known.insert(std::move(look)).second) Photograph(eye, screen);
}

void Diary::NoteTap(std::string tap) {
    Write("  " + tap);
    taps.insert(std::move(tap));
}

void Diary::Photograph(Driver& eye, std::string_view name) {
    if (TakesPictures()) eye.Picture(pictureFolder / fmt::format("{:03}_{}.png", ++pictureCount, name));
}

}  // namespace program::life
