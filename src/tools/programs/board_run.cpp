// Plays a board by typed commands, so that a rule can be looked at without a screen. See BoardSession.

#include "engine/core/frame_loop.h"
#include "engine/core/parse_number.h"
#include "foundation/diagnostics/debugger.h"
#include "tools/play/board_session.h"

#include <algorithm>
#include <iostream>
#include <map>
#include <optional>
#include <vector>

#include <fmt/format.h>

namespace {

struct Options {
    std::vector<std::string> level;
    int seed = 1;
    tools::RuleSet rules = tools::RuleSet::Game;
};

// Cuts each option it knows, with its value, out of the words, so that what is left must be the
// level itself: "--seed 7 a.txt" leaves "a.txt". No result means a wrong call, which main answers
// with the usage and exit code 2.
std::optional<Options> ReadOptions(std::vector<std::string> words) {
    Options options;
    if (const auto seed = std::ranges::find(words, "--seed"); seed != words.end()) {
        // The distance to the end is checked first, since seed[1] may be read only if a word
        // follows. A "--seed" at the very end gives no number and is refused like a negative one.
        const std::optional<int> number =
            words.end() - seed > 1 ? engine::ParseNumber(seed[1]) : std::nullopt;
        if (!number || *number < 0) return std::nullopt;
        options.seed = *number;
        words.erase(seed, seed + 2);
    }
    if (const auto game = std::ranges::find(words, "--game"); game != words.end()) {
        const std::map<std::string, tools::RuleSet> games{{"framework", tools::RuleSet::Framework},
                                                          {"swap", tools::RuleSet::Swap},
                                                          {"swap-job", tools::RuleSet::SwapByJob}};
        if (words.end() - game < 2 || !games.contains(game[1])) return std::nullopt;
        options.rules = games.at(game[1]);
        words.erase(game, game + 2);
    }
    const bool isBlank = words.size() == 3 && words.front() == "--blank";
    // The size is tested before the front is read, so an empty list is refused without touching
    // it. A lone word that starts with "--" is an unknown option or a "--blank" without its sizes,
    // not a file.
    if (!isBlank && (words.size() != 1 || words.front().starts_with("--"))) return std::nullopt;
    options.level = std::move(words);
    return options;
}

foundation::QorviResult<tools::LevelSource> FindLevel(const Options& options) {
    const std::vector<std::string>& words = options.level;
    // ReadOptions lets through either one word or three, so words[1] and words[2] exist below.
    if (words.size() == 1) return tools::LevelSource::Read(words.front(), options.rules);
    // What is no number makes no board either.
    return tools::LevelSource::Blank(engine::ParseNumber(words[1]).value_or(0),
                                     engine::ParseNumber(words[2]).value_or(0), options.rules);
}

}  // namespace

int main(int count, char** arguments) {
    const std::optional<Options> options = ReadOptions({arguments + 1, arguments + count});
    if (!options) {
        fmt::print(stderr,
                   "usage: board_run LEVEL_FILE [--seed N] [--game framework|swap|swap-job]\n"
                   "       board_run --blank WIDTH HEIGHT [--seed N] [--game framework|swap|swap-job]\n"
                   "Plays a board by the commands that it reads, one a line:\n{}",
                   tools::BoardSession::commands);
        return 2;
    }
    // A designer wants to hear of faults, not of every turn that the rules take.
    foundation::Debugger::SetCurrentLogLevel(foundation::LogLevel::Warning);
    const auto level = FindLevel(*options);
    if (level.HasError()) {
        fmt::print(stderr, "board_run: {}\n", level.message);
        return 1;
    }
    // Made before the session and so destroyed after it.
    engine::FrameLoop loop(engine::MakeVirtualClock());
    tools::BoardSession session(level.data.NewPlay(options->seed));
    // Runs until the input ends. Each answer is flushed at once, so whoever types or pipes the
    // commands sees it before the next one.
    for (std::string command; std::getline(std::cin, command);)
        std::cout << session.Answer(command) << std::endl;
}
