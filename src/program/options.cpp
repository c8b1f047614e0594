#include "program/options.h"

#include "engine/core/encoding/utf8.h"
#include "engine/core/enum_names.h"
#include "engine/core/iso_date.h"
#include "engine/core/parse_number.h"

#include <algorithm>

#include <fmt/format.h>

namespace program {
namespace {

using engine::ParseNumber;

bool ReadSize(std::string_view text, Options& options) {
    constexpr int longestSide = 8192;
    const size_t cross = text.find('x');
    if (cross == text.npos) return false;
    options.width = ParseNumber(text.substr(0, cross)).value_or(0);
    options.height = ParseNumber(text.substr(cross + 1)).value_or(0);
    return std::min(options.width, options.height) > 0 &&
           std::max(options.width, options.height) <= longestSide;
}

bool ReadSystem(std::string_view name, engine::DeviceFacts& phone) {
    if (name == "android6") {
        phone.operatingSystem = "Android OS 6.0.1 / API-23";
        phone.apiLevel = 23;
        return true;
    }
    if (name != "ios" && name != "ios14") return name == "android";
    phone.platform = engine::RuntimePlatform::IPhone;
    phone.operatingSystem = name == "ios" ? "iOS 17.0" : "iOS 14.4";
    return true;
}

template <typename Enum>
bool ReadName(std::string_view name, Enum& value) {
    const std::optional<Enum> named = engine::ParseEnum<Enum>(name);
    if (named) value = *named;
    return named.has_value();
}

bool ReadOrientation(std::string_view name, Options& options) {
    if (!ReadName(name, options.phone.orientation)) return false;
    if (IsLandscape(options.phone.orientation) != (options.width > options.height))
        std::swap(options.width, options.height);
    return true;
}

// The operators' messages repeat their title among their own fields.
bool ReadPushMessage(std::string_view fields, engine::PushMessage& message) {
    for (const std::string_view field : engine::Split(fields, '&')) {
        const size_t equals = field.find('=');
        if (equals == field.npos) return false;
        const std::string key(field.substr(0, equals)), value(field.substr(equals + 1));
        if (key == "title" || key == "body") {
            if (!message.notification) message.notification.emplace();
            (key == "title" ? message.notification->title : message.notification->body) = value;
        } else {
            message.data[key] = value;
        }
    }
    if (message.notification && !message.data.empty())
        message.data.emplace("title", message.notification->title);
    return true;
}

}  // namespace

std::vector<Option> OptionsOf(Options& options) {
    return {
        {"--help", "", "this list", [&](std::string_view) { return options.help = true; }},
        {"--size", "WIDTHxHEIGHT", "of the window, in pixels (720x1280)",
         [&](std::string_view size) { return ReadSize(size, options); }},
        {"--notch", "", "a screen with a notch above and a system bar below",
         [&](std::string_view) { return options.hasNotch = true; }},
        {"--data", "FOLDER", "where the player's data are kept",
         [&](std::string_view folder) { return !(options.dataFolder = folder).empty(); }},
        {"--seed", "NUMBER", "the same cubes, and all else that is left to chance, each time",
         [&](std::string_view number) { return (options.seed = ParseNumber(number)) >= 0; }},
        {"--drive", "", "no window: follow the commands of standard input (docs/driving.md)",
         [&](std::string_view) { return options.isDriven = true; }},
        {"--date", "2026-12-26T12:00:00", "when a driven game starts, in UTC",
         [&](std::string_view date) { return (options.date = engine::ParseIso8601(date)).has_value(); }},
        {"--country", "DE", "where the phone is (US)",
         [&](std::string_view code) { return (options.phone.country = engine::ToUpper(code)).size() == 2; }},
        {"--decimal-comma", "", "the phone writes 1,5 for 1.5",
         [&](std::string_view) { return (options.phone.decimalSeparator = ',') != 0; }},
        {"--campaign", "NAME", "the game was installed from an ad of that campaign",
         [&](std::string_view name) { return !(options.campaign = name).empty(); }},
        {"--app-version", "2607.0.1", "the game passes for that version",
         [&](std::string_view version) { return !(options.appVersion = version).empty(); }},
        {"--zone", "Asia/Seoul", "the phone's time zone",
         [&](std::string_view zone) { return !(options.timeZone = zone).empty(); }},
        {"--system", "android|android6|ios|ios14", "the kind of phone",
         [&](std::string_view name) { return ReadSystem(name, options.phone); }},
        {"--language", "de", "what the phone is set to",
         [&](std::string_view code) { return !(options.language = code).empty(); }},
        {"--orientation", "LandscapeLeft", "how the phone is held; turns the window",
         [&](std::string_view name) { return ReadOrientation(name, options); }},
        {"--age", "adult|minor|...", "what the store knows of the player (docs/platform.md)",
         [&](std::string_view name) { return ReadName(name, options.age); }},
        {"--phone-fail", "SERVICE[.CALL][:silent]",
         "a failing service of the phone, such as consent.LoadForm",
         [&](std::string_view fault) { return !options.phoneFaults.emplace_back(fault).empty(); }},
        {"--offline", "", "the phone begins without a network; the key End switches it",
         [&](std::string_view) { return options.isOffline = true; }},
        {"--first-prompts", "", "a driven game, too, meets the terms and the prompts of a new install",
         [&](std::string_view) { return options.showsFirstPrompts = true; }},
        {"--link", "blast-deeplink://HOST?KEY=VALUE", "a link opens the game",
         [&](std::string_view url) { return !(options.link = url).empty(); }},
        {"--push", "title=Hi&body=TEXT&KEY=VALUE", "a push message opens the game (docs/platform.md)",
         [&](std::string_view fields) { return ReadPushMessage(fields, options.pushMessage.emplace()); }},
        {"--device-clock", "+1d|-2h|DATE", "sets the phone's clock, by a distance or to a time in UTC",
         [&](std::string_view setting) { return !(options.deviceClock = setting).empty(); }},
        {"--server-clock", "+1d|-2h|DATE", "the same for the servers' clock, which the game trusts",
         [&](std::string_view setting) { return !(options.serverClock = setting).empty(); }},
        {"--fail", "SERVICE[:FAULT]", "a failing service, such as time:status=503 (docs/platform.md)",
         [&](std::string_view fault) { return !options.faults.emplace_back(fault).empty(); }},
        {"--backend", "PORT", "join the back end that ./play --serve PORT [FOLDER] has started",
         [&](std::string_view port) { return (options.backendPort = ParseNumber<uint16_t>(port)) > 0; }},
        {"--log", "", "write the whole log to standard error",
         [&](std::string_view) { return options.showsLog = true; }},
    };
}

std::optional<std::string> ReadOptions(std::span<const std::string> arguments,
                                       std::span<const Option> known) {
    for (size_t i = 0; i < arguments.size(); ++i) {
        const bool isPlain = !arguments[i].starts_with("--");
        const auto option = std::ranges::find(known, isPlain ? plainArguments : arguments[i], &Option::name);
        if (option == known.end() || (isPlain && !option->take(arguments[i])))
            return fmt::format("{} is no option", arguments[i]);
        if (isPlain) continue;
        const bool valueFollows = i + 1 < arguments.size() && !arguments[i + 1].starts_with("--");
        const bool needsValue = !option->value.empty() && !option->value.starts_with('[');
        if (needsValue && !valueFollows) return fmt::format("{} needs {}", option->name, option->value);
        const std::string value = valueFollows && !option->value.empty() ? arguments[++i] : "";
        if (!option->take(value))
            return fmt::format("{} needs {}, not \"{}\"", option->name, option->value, value);
    }
    return std::nullopt;
}

std::string Usage(std::span<const Option> known) {
    std::string usage =
        "./play --serve PORT [FOLDER]     the servers alone, for several games\n"
        "./play --operator FOLDER ...     gifts and messages of their operators\n"
        "./play [OPTIONS]\n";
    for (const Option& option : known)
        usage +=
            fmt::format("  {:<28} {}\n", fmt::format("{} {}", option.name, option.value), option.meaning);
    return usage;
}

}  // namespace program
