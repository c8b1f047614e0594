// The frames in which a player sees something for the first time, drawing included: pictures, texts and
// objects that are only made then are felt as a hitch. Each page, tab and popup is told with its worst frame,
// in milliseconds of the main thread's time. It has to stay under 16.7, and under 33 for a change of pages.

#include "backend/link/in_process_network.h"
#include "engine/core/temporary_folder.h"
#include "engine/scene/scene.h"
#include "engine/scene/window.h"
#include "frame_times.h"
#include "game/meta/home/home_tab.h"
#include "support/home_game.h"
#include "ui/popup/popup_manager.h"

#include <algorithm>
#include <map>
#include <optional>
#include <string>

#include <benchmark/benchmark.h>
#include <fmt/format.h>

namespace game {
namespace {

struct Look {
    std::string screen;
    double milliseconds;
};

// The servers stand in the same process here, and in no player's phone.
class UnpaidServers final : public backend::InProcessNetwork {
public:
    using InProcessNetwork::InProcessNetwork;

    std::unique_ptr<engine::HttpTransfer> Open(const engine::HttpRequest& request) override {
        const double begin = FrameTimes::Milliseconds();
        auto transfer = InProcessNetwork::Open(request);
        milliseconds += FrameTimes::Milliseconds() - begin;
        return transfer;
    }

    double milliseconds = 0;
};

// Notes each frame of a game from its first one on, and has it drawn.
class Watcher {
public:
    void Begin(program::Program& program) {
        program.Window().SetRedraw(engine::Redraw::EachFrame);
        servers.emplace(program.Servers());
        beginning = program.Scene().BeforeInput([this] { start = Paid(); });
        engine::FrameLoop& loop = program.Loop();
        ending = loop.On(engine::FramePhase::Draw, [this, &loop] { loop.AtFrameEnd([this] { Note(); }); });
    }
    // Before the program ends.
    void End() {
        beginning.Cancel();
        ending.Cancel();
        servers.reset();
    }
    // What is shown while no popup is.
    void Expect(std::string screen) { expected = std::move(screen); }

    const std::vector<Look>& Looks() const { return looks; }

private:
    double Paid() const { return FrameTimes::Milliseconds() - servers->milliseconds; }
    void Note() {
        const std::string popup = program::DrivenGame::TopPopup();
        looks.push_back({popup.empty() ? expected : popup, Paid() - start});
    }

    std::optional<UnpaidServers> servers;
    engine::Subscription beginning;
    engine::FrameSubscription ending;
    double start = 0;
    std::string expected = "Splash";
    std::vector<Look> looks;
};

// The same life again has the same frames, of which the shortest time counts: what else runs on the machine
// only ever adds to it.
class FirstLooks {
public:
    void Add(const std::vector<Look>& life) {
        if (shortest.empty()) shortest = life;
        hasVaried |= life.size() != shortest.size();
        for (size_t i = 0; i < std::min(life.size(), shortest.size()); ++i)
            shortest[i].milliseconds = std::min(shortest[i].milliseconds, life[i].milliseconds);
    }

    void Report(benchmark::State& state) const {
        struct Screen {
            double worst = 0;
            size_t frame = 0, count = 0;
        };
        std::map<std::string, Screen> screens;
        for (size_t i = 0; i < shortest.size(); ++i) {
            Screen& screen = screens[shortest[i].screen];
            if (shortest[i].milliseconds > screen.worst) screen = {shortest[i].milliseconds, i, screen.count};
            ++screen.count;
        }
        std::vector<std::pair<std::string, Screen>> sorted(screens.begin(), screens.end());
        std::ranges::sort(sorted, std::greater(), [](const auto& screen) { return screen.second.worst; });
        std::string table = hasVaried ? "the runs differ, so these are rough\n" : "\n";
        for (const auto& [name, screen] : sorted)
            table += fmt::format("{:8.1f}  {} (frame {})\n", screen.worst, name, screen.frame);
        state.SetLabel(table);
        state.counters["worst_ms"] = sorted.front().second.worst;
        state.counters["over_16.7"] = static_cast<double>(
            std::ranges::count_if(shortest, [](const Look& look) { return look.milliseconds > 16.7; }));
    }

private:
    std::vector<Look> shortest;
    bool hasVaried = false;
};

// A game that is watched from its first frame on.
class WatchedGame final : public program::HomeGame {
public:
    WatchedGame(const std::vector<std::string>& arguments, Watcher& watcher)
        : HomeGame(arguments, [&watcher](program::Program& program) { watcher.Begin(program); }),
          watcher(watcher) {}

    ~WatchedGame() { watcher.End(); }

    // Answers all that shows up by itself, once it has been seen, until the home is calm.
    void ArriveHome() {
        watcher.Expect("MainPage");
        for (Settle(program::DuePopups::Keep); ui::PopupManager::CurrentPopup();
             Settle(program::DuePopups::Keep)) {
            Wait(1);
            ui::PopupManager::Close();
        }
        Settle();
        Wait(1);
    }

    // Each button of the home, with what it opens.
    void LookAround() {
        for (const program::Sight::Button& button : Look().buttons) {
            if (button.name == "Play" || !Offers(button.name)) continue;
            watcher.Expect(button.name);
            PressAndWait(button.name, 2);
            if (!HomeTab::Current()) BuildTaskAndLeave();
            ArriveHome();
        }
    }

    void PlayLevel(int moves) {
        if (HomeTab::Current()) {
            PressAndWait("Play", 2);
            // Its lessons come first.
            while (!Offers("Play"))
                PressAndWait(Offers("Done") ? "Done" : "Curtain", 2);
            watcher.Expect("PlayPage");
            Press("Play");
        }
        watcher.Expect("PlayPage");
        StartLevel();
        for (int move = 0; move < moves && WaitsForMove(); ++move) {
            // For what a lesson says next.
            Wait(1);
            Move();
        }
    }

private:
    // The first task shows no way out of the episode.
    void BuildTaskAndLeave() {
        if (Offers("Task")) PressAndWait("Task", 8);
        PressAndWait("Close", 2);
    }

    Watcher& watcher;
};

constexpr int lives = 3;

// With all features open, and events under way.
void OldPlayer(benchmark::State& state) {
    FirstLooks looks;
    for (auto _ : state) {
        const engine::TemporaryFolder folder;
        const std::vector<std::string> data{"--data", folder.Path()};
        {
            program::HomeGame past(60, program::DuePopups::Close, data);
            for (int level = 0; level < 3; ++level)
                past.WinLevel();
        }
        Watcher watcher;
        WatchedGame game(data, watcher);
        game.ArriveHome();
        game.LookAround();
        game.PlayLevel(6);
        game.WinLevel(program::DuePopups::Keep);
        game.ArriveHome();
        game.PlayLevel(6);
        game.LoseLevel(program::DuePopups::Keep);
        looks.Add(watcher.Looks());
    }
    looks.Report(state);
}
BENCHMARK(OldPlayer)->Unit(benchmark::kSecond)->Iterations(lives);

// From the install to the home.
void FreshPlayer(benchmark::State& state) {
    FirstLooks looks;
    for (auto _ : state) {
        Watcher watcher;
        WatchedGame game({"--tutorials", "Once"}, watcher);
        for (int level = 0; level < 2; ++level) {
            game.PlayLevel(60);
            game.GoHome(program::DuePopups::Keep);
            game.ArriveHome();
        }
        looks.Add(watcher.Looks());
    }
    looks.Report(state);
}
BENCHMARK(FreshPlayer)->Unit(benchmark::kSecond)->Iterations(lives);

}  // namespace
}  // namespace game
