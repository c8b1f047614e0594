/*
 * Plays random steps on a driven game and gathers what goes wrong as findings, each with the
 * latest steps before it. Step looks at the screen once, then kills the game, checks for input,
 * leaves a popup or acts. The choices come from one seeded generator, so adding, dropping or
 * reordering a draw changes the run for a given seed. Each life of the game has a data folder
 * named after the kill count, and Restart copies it on to the next life.
 */
#include "support/monkey.h"

#include "engine/core/application.h"
#include "engine/core/clock.h"
#include "engine/core/console.h"
#include "engine/core/frame_loop.h"
#include "engine/device/desktop/desktop_phone.h"
#include "engine/scene/scene.h"
#include "foundation/extensions/date_text.h"
#include "support/belongings.h"

#include <algorithm>
#include <cctype>
#include <utility>

#include <fmt/format.h>

namespace program {
namespace {

namespace fs = std::filesystem;

// Messages that differ only in their digits share one count: "Level 12 failed" and "Level 7
// failed" both become "Level  failed". The cast matters because isdigit is undefined for negative
// values, which bytes of UTF-8 text can be.
std::string WithoutNumbers(std::string_view text) {
    constexpr size_t longest = 160;
    std::string kept;
    for (const char letter : text.substr(0, text.find('\n'))) {
        if (!std::isdigit(static_cast<unsigned char>(letter))) kept += letter;
    }
    return kept.substr(0, longest);
}

bool TakesInput(const Sight& sight) {
    return !sight.buttons.empty();
}

std::string NameOfScreen(const Sight& sight) {
    return sight.popups.empty() ? sight.page : sight.popups.back();
}

}  // namespace

Monkey::Monkey(Plan plan) : plan(plan), random(plan.seed) {
    // Listening begins before the first Start, so complaints during start-up are counted too.
    listening = engine::Console::Listen([this](engine::ConsoleEntry kind, std::string_view text) {
        const std::lock_guard lock(complaining);
        if (kind != engine::ConsoleEntry::Log) ++complaints[WithoutNumbers(text)];
    });
    // Both starts use folder "0", since nothing has been killed yet. The first sets the cleared
    // levels, the second opens the same data without that option, as later lives do.
    if (plan.cleared > 0) Start({"--cleared", std::to_string(plan.cleared)});
    Start({});
}

std::map<std::string, int> Monkey::Complaints() const {
    const std::lock_guard lock(complaining);
    return complaints;
}

void Monkey::Start(std::vector<std::string> arguments) {
    // The old listener goes before the old game does, and the new one comes after the new game
    // stands, so neither teardown nor start-up is taken for a quit.
    quitting.Cancel();
    game.reset();
    arguments.insert(arguments.end(), {"--data", (folder.Path() / std::to_string(kills)).string(), "--seed",
                                       std::to_string(random.Next(0, 1000000)), "--zone", "UTC"});
    game.emplace(arguments);
    hasQuit = false;
    // The time belongs to the new game's loop; a value from the last life couldn't be compared
    // with it.
    lastExplained = game->Running().Loop().UnscaledTime();
    quitting = engine::Application::OnQuit([this](bool& ends) { hasQuit = ends; });
}

void Monkey::Step() {
    // A driven game would run on after "Quit", with its services shut down.
    if (hasQuit) Restart();
    const Sight sight = game->Look();
    ++visits[NameOfScreen(sight)];
    WatchLock(sight);
    // These three return at once, because afterwards the screen, or even the game, may be another
    // than the one in sight.
    if (OneIn(150)) return Kill();
    if (OneIn(40)) return CheckForInput(sight);
    if (!sight.popups.empty() && OneIn(40)) return LeavePopup(sight.popups.back());
    try {
        Act(sight);
    } catch (const DriveError&) {
        // The board was busy.
    }
    // Mostly sooner than any animation ends.
    game->Wait(OneIn(4) ? random.NextDouble() * 2 : random.NextDouble() * 0.2);
}

void Monkey::Act(const Sight& sight) {
    if (OneIn(100)) return StayAway();
    if (OneIn(50)) return Stutter();
    // Without outages the second test isn't reached and draws nothing, so the same seed plays
    // differently with and without them.
    if (plan.hasOutages && OneIn(40)) return ChangeTheWeather();
    // The name is that of the top popup if there is one, so moves are made only on an uncovered
    // board, in eleven of twelve steps that get this far.
    if (NameOfScreen(sight) == "PlayPage" && !OneIn(12)) {
        Note("move");
        return game->Move();
    }
    if (OneIn(25)) {
        Note("key Escape");
        return game->Key("Escape");
    }
    if (OneIn(25)) {
        constexpr const char* words[]{"Ada", "<b>x", "사과 🍎", "  ", "12"};
        Note("type");
        game->Type(words[random.Next(0, std::size(words))]);
        return game->Key("Return");
    }
    Touch(sight);
}

void Monkey::Touch(const Sight& sight) {
    if (OneIn(15)) {
        Note("drag");
        const engine::Vec2 from = AnyPlace();
        return game->Drag(from, AnyPlace());
    }
    if (sight.buttons.empty() || OneIn(8)) {
        Note("tap");
        return game->Tap(AnyPlace());
    }
    const Sight::Button* button = sight.FindButton("Play");
    // Play is favoured when it is there. Among five buttons it is chosen with 1/4 + 3/4 * 1/5, or
    // two times in five.
    if (!button || !OneIn(4)) button = &sight.buttons[random.Next(0, static_cast<int>(sight.buttons.size()))];
    Note(fmt::format("press {} on {}", button->name, NameOfScreen(sight)));
    // A monkey that never waited would buy nothing.
    if (OneIn(4)) {
        game->Tap(button->place);
    } else {
        game->Press(*button);
    }
    // The place is tapped again whatever the first touch did, so this may hit something that has
    // just opened there.
    if (OneIn(8)) game->Tap(button->place);
}

engine::Vec2 Monkey::AnyPlace() {
    // The upper bound is excluded, so x runs from -359 to 359 and y from -639 to 639, around a
    // centre at 0.
    return {static_cast<float>(random.Next(-359, 360)), static_cast<float>(random.Next(-639, 640))};
}

void Monkey::StayAway() {
    // A value that stands twice is drawn twice as often: a third of the absences last 5 seconds.
    // The longest two, 26 hours and 4 days, are sure to cross midnight.
    constexpr int spans[]{5, 5, 600, 3 * 3600, 26 * 3600, 4 * 24 * 3600};
    const int seconds = spans[random.Next(0, std::size(spans))];
    Note(fmt::format("away {}", seconds));
    game->Away(seconds);
}

// What he does meanwhile comes with the next frame.
void Monkey::Stutter() {
    constexpr int rates[]{60, 60, 30, 12, 5};
    constexpr double hangs[]{0.1, 0.3, 1, 3};
    const int rate = rates[random.Next(0, std::size(rates))];
    const double hang = hangs[random.Next(0, std::size(hangs))];
    Note(fmt::format("{} frames a second, one takes {} s", rate, hang));
    game->SetFrameRate(rate);
    game->Hang(hang);
}

void Monkey::ChangeTheWeather() {
    constexpr const char* services[]{"all",      "all",     "all",     "ostrane",      "imprinta", "hollicot",
                                     "vantrell", "marquel", "troupel", "troupel-chat", "commondb", "pivrel"};
    constexpr const char* faults[]{"down",           "silent",
                                   "silent,times=5", "delay=3",
                                   "delay=10",       "delay=20",
                                   "status=500",     "cut",
                                   "status=503",     "body={}",
                                   "body=[1",        "status=503,retryAfter=60",
                                   "trickle=9",      "body=<html>Welcome to our hotel</html>"};
    game->Running().Phone().device.SetOnline(!OneIn(8));
    // Two of three draws give "none", so outages also end. Being offline is drawn apart from this,
    // and both can come together.
    const std::string fault = OneIn(3) ? fmt::format("{}:{}", services[random.Next(0, std::size(services))],
                                                     faults[random.Next(0, std::size(faults))])
                                       : "none";
    Note("fault " + fault);
    game->Fault("none");
    game->Fault(fault);
}

// The next life gets what is on the disk now, and nothing that an orderly end would still save.
void Monkey::Restart() {
    // The next life goes on from the moment this one had reached, absences included. The text is
    // in UTC to match the zone that Start passes.
    const std::string date = foundation::ToText(engine::Clock::UtcNow().ToUtc(), "yyyy-MM-dd'T'HH:mm:ss");
    // With kills at 2, folder "2" is copied to "3", Start opens "3", and "2" is removed. A restart
    // after a quit raises the count as well.
    const fs::path lastLife = folder.Path() / std::to_string(kills++);
    fs::copy(lastLife, folder.Path() / std::to_string(kills), fs::copy_options::recursive);
    Start({"--date", date});
    // Only now, because the old game lives until Start resets it and may use its folder up to
    // then.
    fs::remove_all(lastLife);
}

void Monkey::Kill() {
    Note("kill");
    const std::map<std::string, int> before = Belongings();
    Restart();
    std::map<std::string, int> after = Belongings();
    for (const auto& [what, count] : before) {
        // A belonging that is missing afterwards reads as 0 through operator[], so it is reported
        // as well. Gains are not.
        if (after[what] < count)
            Report(fmt::format("a kill took {} from {} to {}", what, count, after[what]));
    }
}

void Monkey::CheckForInput(const Sight& sight) {
    constexpr int patience = 16;
    if (TakesInput(sight)) return;
    // Sixteen rounds of a tap and a second's wait. The texts are compared with those from before
    // the first tap, so on an unlocked screen a single change is enough to pass.
    for (int second = 0; second < patience; ++second) {
        // Some screens want a tap anywhere, or a move.
        game->Tap(AnyPlace());
        game->Wait(1);
        const Sight now = game->Look();
        // A countdown goes on under a lock too.
        if (TakesInput(now) || (!now.locked && now.texts != sight.texts)) return;
    }
    ReportAndKill(fmt::format("{}{} takes no input", NameOfScreen(sight), sight.locked ? ", locked," : ""));
}

void Monkey::WatchLock(const Sight& sight) {
    // In seconds.
    constexpr double longestAnimation = 12;
    const double now = game->Running().Loop().UnscaledTime();
    // A win's rewards come one after another, each with its own popup.
    const bool isNew = std::exchange(lastScreen, NameOfScreen(sight)) != NameOfScreen(sight);
    if (!sight.locked || isNew || sight.Shows("Loading...")) lastExplained = now;
    if (now - lastExplained < longestAnimation) return;
    // Starts the count again, so a lock that lasts is reported every 12 seconds or so and not at
    // each step: free at 100, it is reported at 112 and next at 124.
    lastExplained = now;
    Report(NameOfScreen(sight) + " is locked and doesn't say that it loads");
}

void Monkey::LeavePopup(const std::string& popup) {
    constexpr int patience = 60;
    Note("leave " + popup);
    for (int step = 0; step < patience; ++step) {
        const Sight sight = game->Look();
        // The popup must be gone from the whole stack, since another may merely have opened above
        // it. The game may also have quit on Escape.
        if (hasQuit || std::ranges::count(sight.popups, popup) == 0) return;
        try {
            TryToLeave(sight);
        } catch (const DriveError&) {
            // It was changing.
        }
        game->Wait(1);
    }
    ReportAndKill(popup + " can't be left");
}

void Monkey::TryToLeave(const Sight& sight) {
    if (sight.buttons.empty() || OneIn(4)) return game->Key("Escape");
    // Or in a long list it mostly opens what stands there.
    const Sight::Button* const close = sight.FindButton("Close");
    if (close && OneIn(2)) return game->Tap(close->place);
    game->Tap(sight.buttons[random.Next(0, static_cast<int>(sight.buttons.size()))].place);
    // In case that was a field, and the popup wants a name.
    game->Type("Ada");
}

void Monkey::ReportAndKill(const std::string& finding) {
    // The picture comes before Kill replaces the game, and before Report adds the finding, so its
    // number is the finding's index: monkey_1_0 shows the first one of seed 1.
    game->SaveScreen(fmt::format("monkey_{}_{}", plan.seed, findings.size()));
    Report(finding);
    Kill();
}

void Monkey::Note(std::string step) {
    constexpr size_t kept = 25;
    // A step repeated in a row takes one of the 25 places, so a long run of moves doesn't push out
    // what led to it. The list goes on across kills.
    if (!lastSteps.empty() && lastSteps.back() == step) return;
    lastSteps.push_back(std::move(step));
    if (lastSteps.size() > kept) lastSteps.pop_front();
}

void Monkey::Report(const std::string& finding) {
    findings.push_back(fmt::format("{}, after: {}", finding, fmt::join(lastSteps, "; ")));
}

}  // namespace program
