/*
 * Starts the program and puts the engine, the scene and the window together. With a screenshot
 * asked for, it runs headless: a virtual clock, a picture in memory, the taps played at their
 * times, then one saved frame. Otherwise it opens a window and runs the loop until that returns.
 * Both ways share the same setup, and main turns the outcome into an exit code.
 */
#include "engine/audio/audio.h"
#include "engine/core/files.h"
#include "engine/core/preferences.h"
#include "engine/core/resources.h"
#include "engine/device/vibrator.h"
#include "engine/motion/motion.h"
#include "engine/scene/scene.h"
#include "engine/scene/text_label.h"
#include "engine/scene/window.h"
#include "game/startup/components.h"
#include "game/startup/options.h"
#include "resources/localization/localization_manager.h"
#include "resources/pool/pool_manager.h"
#include "tools/gallery/gallery.h"

#include <algorithm>
#include <cstdio>
#include <exception>
#include <memory>

#include <SDL.h>

namespace game {
namespace {

using namespace engine;

// The first screen of the game isn't there yet.
void ShowNotice(Scene& scene) {
    auto& notice = scene.Root().AddChild("Notice").Add<TextLabel>();
    notice.SetText("The game has no screens yet.\nSee ./play --gallery");
}

void UsePlayersFolder() {
    // SDL allocates this string and leaves it to the caller to free. It is null on failure, and
    // then the data folder stays as it was.
    const std::unique_ptr<char, decltype(&SDL_free)> folder(SDL_GetPrefPath("", "blast"), SDL_free);
    if (folder) SetDataFolder(folder.get());
}

void PlayTaps(Scene& scene, const std::vector<Options::Tap>& taps, double seconds) {
    FrameLoop& loop = FrameLoop::Current();
    for (const Options::Tap& tap : taps) {
        if (tap.at > seconds) continue;
        // The wait is reckoned from the loop's own time, so the frames spent on one tap don't
        // delay the next. After a tap at 1 second, one at 3 waits a little under 2.
        loop.RunFor(tap.at - loop.Time());
        scene.Input().TouchDown(1, tap.position);
        // The finger stays down for two frames, so that the scene sees a held touch before the
        // release.
        loop.RunFrame();
        loop.RunFrame();
        scene.Input().TouchUp(1, tap.position);
    }
    loop.RunFor(seconds - loop.Time());
}

int Run(const Options& options) {
    const bool headless = !options.screenshot.empty();
    FrameLoop loop(headless ? MakeVirtualClock() : MakeRealClock());
    RegisterComponents();
    if (!headless) UsePlayersFolder();
    // The player's folder must be set by now, since DataFolder is read here. A headless run gets
    // an empty path instead of the player's file.
    Preferences preferences(headless ? std::filesystem::path() : DataFolder() / "preferences");
    resources::LocalizationHelper::Initialize();
    SceneAssets assets(Resources::Root());
    Audio audio(Resources::Root() / "sounds");
    DesktopVibrator vibrator;
    Motion motion(Resources::Root());
    // Locals are destroyed in reverse order, so the window goes before the scene, and the scene
    // before its assets.
    Scene scene(assets);
    scene.Root().AddChild("Pools").Add<resources::PoolManager>();
    Window window(headless ? Display::InMemory(options.width, options.height)
                           : Display::OpenWindow("Blast", options.width, options.height),
                  scene);
    if (options.gallery) {
        tools::OpenGallery(scene, options.galleryPage);
    } else {
        ShowNotice(scene);
    }
    if (!headless) {
        loop.Run();
        return 0;
    }
    PlayTaps(scene, options.taps, options.at);
    // Asked for before the frame that is to be saved.
    window.SaveNextPicture(options.screenshot);
    loop.RunFrame();
    return 0;
}

}  // namespace
}  // namespace game

int main(int count, char** arguments) {
    const auto options = game::ReadOptions({arguments + 1, arguments + count});
    if (!options || options->help) {
        // Help that was asked for goes to the output with code 0, and arguments that can't be read
        // bring the same text to the error stream with code 2.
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
