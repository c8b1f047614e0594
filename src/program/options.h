#pragma once

#include "engine/core/build_kind.h"
#include "engine/core/moment.h"
#include "engine/device/desktop/privacy/desktop_age_signals.h"
#include "engine/device/device.h"
#include "engine/device/push_message.h"
#include "program/drive/script.h"

#include <filesystem>
#include <functional>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace program {

// What a program is told when it starts.
struct Options {
    bool SkipsFirstPrompts() const { return isDriven && !showsFirstPrompts; }
    bool KeepsPlainLines() const { return kind == engine::BuildKind::Tester && (!isDriven || keepsLog); }

    engine::BuildKind kind = engine::BuildKind::Player;
    bool help = false;
    // By a script or a test: without window and sound, on the virtual clock.
    bool isDriven = false;
    // Nor by a script: the first screen's call is the whole run.
    bool isUnattended = false;
    // Empty for the player's own folder; a driven game keeps nothing then.
    std::filesystem::path dataFolder = {};
    std::optional<int> seed = {};
    int width = 720, height = 1280;
    bool hasNotch = false;
    // When a driven game starts, in UTC.
    std::optional<engine::Moment> date = {};
    // What the phone is, and where.
    engine::DeviceFacts phone = {};
    std::string appVersion = {};  // empty for the build's
    std::string timeZone = {};    // empty for the computer's
    std::string language = {};    // empty for the computer's; English when driven
    engine::AgeAnswer age = engine::AgeAnswer::Adult;
    std::vector<std::string> phoneFaults = {};
    bool isOffline = false;
    bool showsLog = false;
    // Plain lines cost time, so a driven game writes them for the testers' log tab only when asked.
    bool keepsLog = false;
    // With one, a script has the command `call`.
    ScriptBridge bridge = {};
    // A driven game is spared the terms and the system's prompts of a new install, which would stop each
    // script.
    bool showsFirstPrompts = false;
    // What the game is opened with.
    std::string link = {};
    std::optional<engine::PushMessage> pushMessage = {};
    // The one that the install is owed to.
    std::string campaign = {};
    // As backend::ReadClockSetting takes them; empty for the true time.
    std::string deviceClock = {}, serverClock = {};
    std::vector<std::string> faults = {};
    // Of a back end that runs alone.
    std::optional<uint16_t> backendPort = {};
};

// The name of the option that takes the arguments without dashes.
inline constexpr std::string_view plainArguments = "NAME=VALUE";

// One option of the command line, with its line of the help.
struct Option {
    std::string_view name;
    std::string_view
        value;  // as the help calls it: empty when it takes none, in brackets when it may be left out
    std::string_view meaning;
    std::function<bool(std::string_view value)> take;  // false refuses the value
};

// Those that both programs know. They write into `options`.
std::vector<Option> OptionsOf(Options& options);

// What is wrong with the arguments, if anything is.
std::optional<std::string> ReadOptions(std::span<const std::string> arguments, std::span<const Option> known);
std::string Usage(std::span<const Option> known);

}  // namespace program
