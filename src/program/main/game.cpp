#include "engine/audio/audio.h"
#include "engine/core/clock.h"
#include "engine/core/files.h"
#include "engine/core/preferences.h"
#include "engine/core/resources.h"
#include "engine/device/vibrator.h"
#include "engine/motion/motion.h"
#include "engine/scene/scene.h"
#include "engine/scene/window.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "game/board/progress/player_info.h"
#include "game/play/level_data_loader.h"
#include "game/play/play_page.h"
#include "game/startup/components.h"
#include "program/options.h"
#include "resources/localization/localization_manager.h"
#include "resources/pool/pool_manager.h"
#include "tools/gallery/gallery.h"

#include <algorithm>
#include <cstdio>
#include <exception>
#include <memory>
#include <optional>

#include <SDL.h>
#include <fmt/format.h>

namespace game {
namespace {

using namespace engine;

// Until there is a home screen the game begins with a level.
void OpenPlayPage(Scene& scene, int level, int seed) {
    auto* const page = scene.Assets().templates.Create("PlayPage", scene.Root())->Get<PlayPage>();
    const int next = level > 0 ? level - 1 : PlayerInfo::HighestClearedLevelIndex();
    page->StartGame({.levelIndex = std::min(next, LevelDataLoader::MaxLevel() - 1), .seed = seed});
}

void UsePlayersFolder() {
    const std::unique_ptr<char, decltype(&SDL_free)> folder(SDL_GetPrefPath("", "blast"), SDL_free);
    if (folder) SetDataFolder(folder.get());
}

// Those that are due from the loop's time on until then.
void PlayTaps(Scene& scene, const std::vector<Options::Tap>& taps, double until) {
    FrameLoop& loop = FrameLoop::Current();
    const double from = loop.Time();
    for (const Options::Tap& tap : taps) {
        if (tap.at < from || tap.at >= until) continue;
        loop.RunFor(tap.at - loop.Time());
        scene.Input().TouchDown(1, tap.position);
        loop.RunFrame();
        loop.RunFrame();
        scene.Input().TouchUp(1, tap.position);
    }
    loop.RunFor(until - loop.Time());
}

void SavePictures(Scene& scene, Window& window, const Options& options) {
    const std::filesystem::path file = options.screenshot;
    for (size_t i = 0; i < options.at.size(); ++i) {
        PlayTaps(scene, options.taps, options.at[i]);
        const std::string name =
            fmt::format("{}-{:02}{}", file.stem().string(), i + 1, file.extension().string());
        window.SaveNextPicture(options.at.size() == 1 ? file : file.parent_path() / name);
        FrameLoop::Current().RunFrame();
    }
}

int Run(const Options& options) {
    foundation::QorviLogger::OnRuntimeMethodLoad();
    foundation::Debugger::OnRuntimeMethodLoad();
    const bool headless = !options.screenshot.empty();
    // A window waits for the screen by itself; a clock at the screen's own pace would miss every other
    // picture.
    FrameLoop loop(headless ? MakeVirtualClock() : MakeRealClock(75));
    // Pictures are the same however slow the machine is.
    std::optional<VirtualTime> time;
    if (headless) time.emplace(Clock::UtcNow());
    RegisterComponents();
    if (!headless) UsePlayersFolder();
    Preferences preferences(headless ? std::filesystem::path() : DataFolder() / "preferences");
    resources::LocalizationHelper::Initialize();
    SceneAssets assets(Resources::Root());
    // Pictures need no sound card.
    if (headless) SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
    Audio audio(Resources::Root() / "sounds");
    DesktopVibrator vibrator;
    Motion motion(Resources::Root());
    Scene scene(assets);
    scene.Root().AddChild("Pools").Add<resources::PoolManager>();
    Display display = headless ? Display::InMemory(options.width, options.height)
                               : Display::OpenWindow("Blast", options.width, options.height);
    display.SetIcon(Resources::Root() / "sprites" / "app_icon.png");
    Window window(std::move(display), scene);
    if (options.gallery) {
        tools::OpenGallery(scene, options.galleryPage);
    } else {
        OpenPlayPage(scene, options.level, options.seed);
    }
    if (!headless) {
        loop.Run();
        return 0;
    }
    SavePictures(scene, window, options);
    return 0;
}

}  // namespace
}  // namespace game

int main(int count, char** arguments) {
    const auto options = game::ReadOptions({arguments + 1, arguments + count});
    if (!options || options->help) {
        std::fputs(game::usage, options ? stdout : stderr);
        return options ? 0 : 2;
    }
    try {
        return game::Run(*options);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
