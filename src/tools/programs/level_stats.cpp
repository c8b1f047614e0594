// Tells designers how hard levels are: the solver plays each many times.

#include "board/level/model/entity_score_manager.h"
#include "board/level/model/mission_score_manager.h"
#include "engine/core/frame_loop.h"
#include "engine/core/parse_number.h"
#include "foundation/diagnostics/debugger.h"
#include "tools/play/solve.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <cstdio>
#include <map>
#include <string>
#include <vector>

#include <fmt/format.h>
#include <malloc.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

using tools::Skill;

constexpr const char* usage =
    "usage: level_stats [OPTIONS] LEVEL_FILE...\n"
    "  --plays N      of each level (200)\n"
    "  --moves N      in place of the level's own\n"
    "  --skill NAME   best: tries each move out; hint: follows the hints; average: the best move seven "
    "times\n"
    "                 in ten, else one of the better half; random (best)\n"
    "  --lost N       to a player who has just lost it so often (0)\n"
    "  --seed N       of the first play (1)\n"
    "  --jobs N       plays at a time (1)\n"
    "For each level: how many plays were won, the moves in which 50, 60, ... 99 percent of all plays were,\n"
    "and how hard the score tables rate its board and its goals.\n"
    "Give far more moves than the level has, and that tells how many it should have.\n";

// Both the header in main and the rows in Report walk this list, which keeps titles and columns in
// step. The shares rise, so the moves in a row never fall from left to right.
constexpr std::array<double, 7> shares{0.5, 0.6, 0.7, 0.8, 0.9, 0.95, 0.99};

struct Options {
    std::vector<std::string> files;
    int plays = 200;
    // Zero stands for the level's own count. ReadOptions refuses a typed 0, so the two can't be
    // confused.
    int moves = 0;
    int lost = 0;
    int seed = 1;
    int jobs = 1;
    Skill skill = Skill::Best;
};

// What is told of one play. Goes through a pipe as it is.
struct PlayEnd {
    // Counted from 0. The seed of the play is this plus the seed of the options, which is how
    // Report names a play that came to no end.
    int play;
    int usedMoves;
    int shuffles;
    bool isCleared;
    bool hasEnded;
    tools::FailReason failReason;
};

// Words that start with "--" take the next word as their value; all others are files, in any place
// between the options. An unknown option, a bad value or a list without files gives no result, and
// main prints the usage.
std::optional<Options> ReadOptions(const std::vector<std::string>& words) {
    static const std::map<std::string, Skill> skills{
        {"best", Skill::Best}, {"hint", Skill::Hint}, {"average", Skill::Average}, {"random", Skill::Random}};
    Options options;
    // Points into the options above, so that a parsed number lands in its field directly. A new
    // numeric option needs a field and a line here.
    const std::map<std::string, int*> numbers{{"--plays", &options.plays},
                                              {"--moves", &options.moves},
                                              {"--lost", &options.lost},
                                              {"--seed", &options.seed},
                                              {"--jobs", &options.jobs}};
    for (size_t i = 0; i < words.size(); ++i) {
        if (!words[i].starts_with("--")) {
            options.files.push_back(words[i]);
            continue;
        }
        const std::string& name = words[i++];
        const std::string value = i < words.size() ? words[i] : "";
        // A skill that isn't in the map falls through to the numbers, where "--skill" isn't found
        // either, and so it is refused.
        if (const auto skill = skills.find(value); name == "--skill" && skill != skills.end()) {
            options.skill = skill->second;
            continue;
        }
        const auto number = numbers.find(name);
        const std::optional<int> parsed = engine::ParseNumber(value);
        // Only "--lost" may be 0. No plays or no jobs would leave nothing to divide by or to step
        // by later on.
        const int least = name == "--lost" ? 0 : 1;
        if (number == numbers.end() || !parsed || *parsed < least) return std::nullopt;
        *number->second = *parsed;
    }
    return options.files.empty() ? std::nullopt : std::optional(options);
}

// The moves in which that share of all plays was won, or a dash.
std::string MovesFor(double share, const std::vector<int>& movesOfWins, int plays) {
    // Rounds up: 0.95 of 10 plays is 9.5, plus 0.999 is 10.499, so 10 wins are needed, while 0.5
    // of 200 stays 100. With the wins sorted by moves, the 100th tells the moves in which half of
    // all plays were won. At least one play makes this at least 1, so the index below doesn't fall
    // under 0.
    const auto needed = static_cast<size_t>(share * plays + 0.999);
    return needed <= movesOfWins.size() ? fmt::to_string(movesOfWins[needed - 1]) : "-";
}

PlayEnd PlayOnce(const tools::LevelSource& level, const Options& options, int play) {
    // Depends on the number of the play alone, so a play gets the same seed however many jobs
    // share the work.
    const int seed = options.seed + play;
    const auto game = level.NewPlay(seed, options.lost);
    if (options.moves) {
        game->board.SetAllowedMove(options.moves);
        game->board.SetInitialAllowedMove(options.moves);
    }
    const tools::SolverResult result = tools::Solve(*game, *tools::MakeSolver(options.skill));
    return {play,
            result.usedMoveCount,
            result.shuffleCount,
            result.isCleared,
            game->headless.HasEnded(),
            result.failReason};
}

// Starts a process that makes every so many-th play, since boards and solvers know of one thread only.
std::FILE* StartPlays(const tools::LevelSource& level, const Options& options, int first) {
    std::array<int, 2> pipeEnds{};
    if (pipe(pipeEnds.data())) throw std::runtime_error("no pipe");
    const pid_t process = fork();
    if (process < 0) throw std::runtime_error("no further process");
    // The parent must close its writing end, or its reading would never come to an end of file. It
    // does so before the next fork, so later children don't hold that end open either.
    if (process > 0) {
        close(pipeEnds[1]);
        return fdopen(pipeEnds[0], "rb");
    }
    std::FILE* const output = fdopen(pipeEnds[1], "wb");
    // With 3 jobs the process that starts at 1 makes plays 1, 4, 7 and so on; the starts 0, 1 and
    // 2 together cover each play once.
    for (int play = first; play < options.plays; play += options.jobs) {
        const PlayEnd end = PlayOnce(level, options, play);
        std::fwrite(&end, sizeof end, 1, output);
    }
    // _exit writes out no buffers, so the records must be flushed by hand. Leaving that way also
    // keeps the child from printing what the parent still had in its copied stdout buffer.
    std::fflush(output);
    _exit(0);
}

std::vector<PlayEnd> PlayAll(const tools::LevelSource& level, const Options& options) {
    std::vector<std::FILE*> outputs;
    // No more processes than plays, as a further one would have nothing to do.
    for (int first = 0; first < std::min(options.jobs, options.plays); ++first)
        outputs.push_back(StartPlays(level, options, first));
    std::vector<PlayEnd> ends;
    // Read one after the other, so the plays come grouped by process: 5 plays with 2 jobs arrive
    // as 0, 2, 4, 1, 3. A child whose pipe is full waits until its turn. One that dies early just
    // yields fewer records, which Report notices by their number.
    for (std::FILE* const output : outputs) {
        for (PlayEnd end; std::fread(&end, sizeof end, 1, output) == 1;)
            ends.push_back(end);
        std::fclose(output);
        // Collects one ended child, whichever it is; one wait for each pipe collects them all.
        wait(nullptr);
    }
    return ends;
}

// False when a play came to no end.
bool Report(const std::string& file, const tools::LevelSource& level, const Options& options,
            const board::MissionScoreManager& goalScores) {
    const auto start = std::chrono::steady_clock::now();
    const std::vector<PlayEnd> ends = PlayAll(level, options);
    const std::chrono::duration<double> passed = std::chrono::steady_clock::now() - start;

    std::vector<int> movesOfWins;
    std::map<tools::FailReason, int> fails;
    int shuffles = 0;
    for (const PlayEnd& end : ends) {
        // Such a play is named here but still counted below, and it makes Report return false at
        // the end.
        if (!end.hasEnded) {
            fmt::print(stderr, "{}: the play with seed {} was neither won nor lost\n", file,
                       options.seed + end.play);
        }
        shuffles += end.shuffles;
        if (end.isCleared) {
            movesOfWins.push_back(end.usedMoves);
        } else {
            ++fails[end.failReason];
        }
    }
    const auto missing = options.plays - static_cast<int>(ends.size());
    if (missing > 0) fmt::print(stderr, "{}: {} plays broke off\n", file, missing);

    // MovesFor takes the wins by their rank and so needs them in rising order.
    std::ranges::sort(movesOfWins);
    // A play that nobody makes, opened to read the level's own moves and to rate its board and
    // goals.
    const auto rated = level.NewPlay(options.seed);
    fmt::print("{:<24} {:>5} {:>5.1f}%", file, options.moves ? options.moves : rated->board.AllowedMove(),
               100.0 * static_cast<double>(movesOfWins.size()) / options.plays);
    for (const double share : shares)
        fmt::print(" {:>4}", MovesFor(share, movesOfWins, options.plays));
    fmt::print(" {:>5.1f} {:>5.1f} {:>8} {:>7.0f}",
               rated->board.Initializer().EntityScores().GetEntityScore(rated->board),
               goalScores.GetMissionScore(rated->board), shuffles, options.plays / passed.count());
    for (const auto& [reason, count] : fails) {
        // Running out of moves is the usual loss and shows in the share of wins already, so only
        // the other reasons follow the row.
        if (reason != tools::FailReason::OutOfMoves) fmt::print("  {} {}", count, Name(reason));
    }
    fmt::print("\n");
    std::fflush(stdout);
    return missing == 0 && std::ranges::all_of(ends, &PlayEnd::hasEnded);
}

}  // namespace

int main(int count, char** arguments) {
    const std::optional<Options> options = ReadOptions({arguments + 1, arguments + count});
    if (!options) {
        fmt::print(stderr, "{}", usage);
        return 2;
    }
    // Each move is tried out on a board of its own. Giving that memory back every time would take longer than
    // playing.
    constexpr int kept = 256 << 20;
    mallopt(M_MMAP_THRESHOLD, kept);
    // Free memory at the top of the heap goes back to the system only beyond 256 << 20 bytes,
    // which is 256 MiB. Set before the first fork, so the children inherit it.
    mallopt(M_TRIM_THRESHOLD, kept);
    // What one play warns of, a thousand plays repeat until the table is lost in it.
    foundation::Debugger::SetCurrentLogLevel(foundation::LogLevel::Error);
    engine::FrameLoop loop(engine::MakeVirtualClock());
    fmt::print("{:<24} {:>5} {:>6}", "level", "moves", "won");
    for (const double share : shares)
        fmt::print(" {:>3.0f}%", 100 * share);
    fmt::print(" {:>5} {:>5} {:>8} {:>7}\n", "board", "goals", "shuffles", "plays/s");
    bool haveAllEnded = true;
    board::MissionScoreManager goalScores;
    goalScores.Load();
    for (const std::string& file : options->files) {
        const auto level = tools::LevelSource::Read(file);
        if (level.HasError()) {
            fmt::print(stderr, "level_stats: {}\n", level.message);
            return 1;
        }
        // Unlike &&, this calls Report for later files too when an earlier one had a play without
        // an end.
        haveAllEnded &= Report(file, level.data, *options, goalScores);
    }
    return haveAllEnded ? 0 : 1;
}
