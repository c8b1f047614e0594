/*
 * Builds everything a game runs on from a set of options, and takes it down in the opposite order.
 * Parts holds the pieces as members, so their declaration order is the order of the start:
 * process-wide settings, clock, phone, preferences, connection, scene, window. The constructor
 * then adjusts the phone, boots and adds the lasting hosts to the scene. After that OpenGame or
 * OpenTool starts the director, either through the splash scene or by running frames within the
 * call. Driven games get virtual time and an in-memory display, others the computer's clock and a
 * window.
 */
#include "program/program.h"

#include "backend/services/control_service.h"
#include "engine/audio/audio.h"
#include "engine/core/application.h"
#include "engine/core/clock.h"
#include "engine/core/console.h"
#include "engine/core/files.h"
#include "engine/core/folder_lock.h"
#include "engine/core/iso_date.h"
#include "engine/core/preferences.h"
#include "engine/core/resources.h"
#include "engine/core/seeded_run.h"
#include "engine/core/temporary_folder.h"
#include "engine/device/desktop/desktop_phone.h"
#include "engine/device/desktop/phone_view.h"
#include "engine/device/device_language.h"
#include "engine/graphics/texture.h"
#include "engine/motion/motion.h"
#include "engine/scene/scene.h"
#include "engine/scene/scene_loader.h"
#include "engine/scene/window.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "game/meta/economy/alarm_manager.h"
#include "game/meta/home/main_page_caller.h"
#include "game/play/level_data_loader.h"
#include "game/play/play_page.h"
#include "game/startup/components.h"
#include "game/startup/director.h"
#include "game/startup/splash_handler.h"
#include "game/ui/components.h"
#include "game/views/glintberry.h"
#include "platform/core/platform.h"
#include "platform/remote_config/tarnix_remote_config.h"
#include "platform/time/server_time_manager.h"
#include "program/boot.h"
#include "program/connection.h"
#include "resources/localization/localization_manager.h"
#include "resources/pool/pool_manager.h"
#include "ui/lock/escape_button_handler.h"
#include "ui/page/page_manager.h"

#include <algorithm>
#include <atomic>
#include <optional>
#include <stdexcept>

#include <SDL.h>

namespace program {
namespace {

using namespace engine;

std::filesystem::path PlayersFolder(BuildKind kind) {
    // Builds for development have a folder of their own, so their data never mixes with a
    // player's.
    const char* const name = kind == BuildKind::Player ? "blast" : "blast-dev";
    // SDL allocates the path and leaves freeing it to the caller, hence the deleter. It returns
    // null when the folder can't be had.
    const std::unique_ptr<char, decltype(&SDL_free)> folder(SDL_GetPrefPath("", name), SDL_free);
    if (!folder) throw std::runtime_error("There is no folder for the player's data; name one with --data.");
    return folder.get();
}

// What the options say about the whole process, for as long as the program lives.
class Surroundings {
public:
    // The folder is locked before it becomes the data folder, so a refused start never points the
    // process at data that another game is using. Parts makes this object ahead of whatever reads
    // the data folder.
    explicit Surroundings(const Options& options) {
        SetBuildKind(options.kind);
        if (options.seed) seededRun.emplace(*options.seed);
        if (options.isDriven) {
            // Must be set before Parts makes its Audio, as SDL reads the variable when it opens
            // the sound. The 1 overwrites a value that the user has set.
            SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
            // Else Ctrl+C would close only this game, and the monkey would start the next one.
            SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
        }
        const std::filesystem::path folder = ChooseFolder(options);
        if (lock.emplace(folder).IsRefused())
            throw std::runtime_error("The game is running already, with the data in " + folder.string() +
                                     ".\nClose it first, or name another folder with --data.");
        SetDataFolder(folder);
        foundation::QorviLogger::OnRuntimeMethodLoad();
        foundation::Debugger::OnRuntimeMethodLoad();
        game::RegisterComponents();
    }
    // Takes back the process-wide settings, among them the date error that SetDeviceClock may have
    // set later, so that the next Program doesn't inherit them. This body runs before the members
    // end, so the data folder is switched back while the lock is still held.
    ~Surroundings() {
        Clock::SetDateError({});
        SetDataFolder(folderBefore);
        SetBuildKind(BuildKind::Player);
    }

private:
    std::filesystem::path ChooseFolder(const Options& options) {
        // A named folder wins even in a driven game. Without one, a driven game gets a temporary
        // folder, kept in a member because it must outlast this call.
        if (!options.dataFolder.empty()) return options.dataFolder;
        return options.isDriven ? passingFolder.emplace().Path() : PlayersFolder(options.kind);
    }

    // Initialised before the constructor's body, and so it catches the folder as it was before
    // SetDataFolder. The order of the members below counts as well: the lock is released before
    // the passing folder that it may have been taken on.
    std::filesystem::path folderBefore = DataFolder();
    std::optional<TemporaryFolder> passingFolder;
    std::optional<FolderLock> lock;
    std::optional<SeededRun> seededRun;
};

// A window waits for the screen by itself; a clock at the screen's own pace would miss every other picture.
std::unique_ptr<FrameClock> MakeClock(const Options& options) {
    // A back end elsewhere takes real time to answer.
    return options.isDriven && !options.backendPort ? MakeVirtualClock() : MakeRealClock(75);
}

// When a driven game's phone was switched on.
std::filesystem::path BootFile() {
    return DataFolder() / "booted";
}

// Null means that the game isn't driven; SetTimeZone and Program::Time rely on that. When Reboot
// has left no readable moment in the data folder, the virtual time is made from the starting
// moment alone.
std::unique_ptr<VirtualTime> MakeTime(const Options& options) {
    if (!options.isDriven) return nullptr;
    const Moment now = options.date.value_or(Clock::UtcNow());
    const auto bootedAt = ParseIso8601(ReadFile(BootFile()).value_or(""));
    return bootedAt ? std::make_unique<VirtualTime>(now, *bootedAt) : std::make_unique<VirtualTime>(now);
}

// A driven game's ends with it.
void SetTimeZone(const std::string& zone, VirtualTime* time) {
    if (zone.empty()) return;
    if (time) return time->SetTimeZone(zone);
    if (!Clock::SetTimeZone(zone)) throw std::runtime_error("There is no time zone " + zone + ".");
}

DeviceFacts PhoneFacts(const Options& options) {
    // The language has three sources, of which the last one that applies wins: the phone's own,
    // the computer's unless the game is driven, and the option. Leaving the computer's out keeps a
    // driven run from depending on the machine.
    DeviceFacts facts = options.phone;
    facts.version = options.appVersion.empty() ? APP_VERSION : options.appVersion;
    if (!options.isDriven) facts.language = ComputerLanguageCode();
    if (!options.language.empty()) facts.language = options.language;
    return facts;
}

void SetDeviceClock(const std::string& setting) {
    if (setting.empty()) return;
    // Read once, so that both uses below mean the same moment. If it is 12:00 and the setting
    // reads as 15:00, the date error is three hours.
    const Moment now = Clock::UtcNow();
    Clock::SetDateError(backend::ReadClockSetting(setting, now) - now);
}

// What outlasts every scene.
void CreateHosts(engine::Scene& scene) {
    scene.Root().AddChild("Pools").Add<resources::PoolManager>();
    scene.Root().AddChild("BackKey").Add<ui::EscapeButtonHandler>();
    scene.Assets().templates.Create("ToastLayer", scene.Root());
    scene.Root().AddChild("Director").Add<game::Director>();
    game::CreateGameUiHosts(scene);
}

// A tool opens between the director's halves, and so hears what the SDKs say first.
Task<> StartWithoutSplash(Rect screen, std::function<void()> openTool, std::function<void()> openGame) {
    // The splash scene isn't loaded on this road, so the background's size is worked out here from
    // the screen. The functions are taken by value because the coroutine must own them across its
    // waits.
    game::SetStartRoad(game::StartRoad::Direct);
    game::Glintberry::SetBgSize(game::SplashHandler::BackgroundSize({screen.width, screen.height}));
    co_await game::Director::InitializeAtSplashScene();
    game::Director::LoadLevelData();
    foundation::ApplicationScope().Run(
        platform::remote_config::TarnixRemoteConfig::GetInstance().FetchAndActivateAsync());
    // Either function may be empty: OpenGame passes no tool, and OpenTool passes no game.
    if (openTool) openTool();
    co_await game::Director::InitModulesAsync();
    if (openGame) openGame();
}

// An alert of the account's holds the frames until it is answered; the start goes on then.
void RunFramesFor(Task<>& start) {
    while (!start.IsDone() && !Application::IsPaused())
        FrameLoop::Current().RunFrame();
    // Called for the exception of a failed start, as there is no value to fetch. After a pause the
    // task is unfinished and stays in Parts, where later frames carry it on.
    if (start.IsDone()) start.Result();
}

Display MakeDisplay(const Options& options) {
    if (options.isDriven) return Display::InMemory(options.width, options.height);
    Display display = Display::OpenWindow("Glintberry", options.width, options.height);
    display.SetIcon(Texture(Resources::Root() / "sprites" / "app_icon.pixels"));
    return display;
}

}  // namespace

// Members are made from top to bottom, and several initialisers depend on those above. The time,
// phone and preferences read the data folder that the surroundings have set, the scene takes the
// assets, and the window takes the scene. Moving a member changes both the start and the end.
struct Program::Parts {
    const Options options;
    std::atomic<int> warningCount = 0;
    // Listens before the surroundings are made, so that warnings from the set-up count too. The
    // counter stands above it because the listener writes there.
    Subscription counting = Console::Listen([this](ConsoleEntry kind, std::string_view) {
        if (kind != ConsoleEntry::Log) ++warningCount;
    });
    Surroundings surroundings{options};
    FrameLoop loop{MakeClock(options)};
    std::unique_ptr<VirtualTime> time = MakeTime(options);
    DesktopPhone phone{PhoneFacts(options), DataFolder() / "phone"};
    Preferences preferences{DataFolder() / "preferences"};
    Connection connection{options};
    SceneAssets assets{Resources::Root()};
    Audio audio{Resources::Root() / "sounds"};
    Motion motion{Resources::Root()};
    // Its place settles when the singletons end: after the window and scene are gone, but before
    // the audio, preferences, phone and loop that they may still use.
    foundation::SingletonsEnd singletonsEnd{};
    // Left empty here, because the constructor makes it only after Boot.
    std::optional<platform::ServerTimeManager> gameClock{};
    engine::Scene scene{assets};
    engine::Window window{MakeDisplay(options), scene,
                          options.isDriven ? Redraw::OnRequest : Redraw::EachFrame};
    // This subscription and the start below come after the scene and window, and so end before
    // them. Neither a load handler nor an unfinished start outlives what it refers to.
    Subscription sceneLoads{};
    Task<> start{};
    FramePace pace{};
};

// Parts is complete before this body runs, so an exception from any step below still destroys it
// and takes back the process-wide settings.
Program::Program(const Options& options) : parts(new Parts{.options = options}) {
    // The game's screens are made for phones and tablets.
    if (!IsLandscape(options.phone.orientation)) Window().SetWidestShape(0.75f);
    if (options.hasNotch) Window().SetNotch({.top = 64, .bottom = 28});
    SetTimeZone(options.timeZone, parts->time.get());
    SetDeviceClock(options.deviceClock);
    // The phone gets its network state, faults, link and push message before Boot, so that
    // start-up code meets them from its first question on.
    Phone().device.SetOnline(!options.isOffline);
    Phone().ageSignals.answer = options.age;
    for (const std::string& fault : options.phoneFaults)
        Phone().SetFault(fault);
    Phone().links.activationUrl = options.link;
    if (options.pushMessage) Phone().sdkMessaging.Deliver(*options.pushMessage);
    PhoneView::Create(Scene(), Phone());
    Boot(options);
    parts->gameClock.emplace();
    resources::LocalizationHelper::Initialize();
    CreateHosts(Scene());
}

// Defined here because the unique_ptr needs the complete Parts to delete it, and the header only
// declares that type.
Program::~Program() = default;

void Program::OpenGame(game::StartRoad road, std::function<void()> openFirstPage) {
    using game::SplashHandler;
    // Subscribed before anything is loaded, or the first load would go unheard. The handler sees
    // each loaded scene and passes over those without a MainPageCaller. It captures this, which
    // holds because the subscription lives in Parts.
    parts->sceneLoads = Scene().Loader().OnLoaded([this, openFirstPage](SceneObject& scene, LoadMode) {
        auto* const caller = scene.Get<game::MainPageCaller>();
        if (!caller) return;
        Scene().Root().AddChild("Alarms").Add<game::AlarmManager>();
        openFirstPage ? openFirstPage() : caller->CoverScreen();
    });
    if (road == game::StartRoad::Direct) {
        // The main scene is loaded as the last step of the start, after the director's second
        // half. If an alert pauses the application, this call returns earlier and the load follows
        // in later frames.
        parts->start = StartWithoutSplash(Scene().Screen().World(), {},
                                          [this] { Scene().Loader().Load(SplashHandler::MainSceneName); });
        return RunFramesFor(parts->start);
    }
    game::SetStartRoad(road);
    // Agrees to the terms only on the player's road, and only when the options skip the first
    // prompts. It happens before the splash scene loads, so that the scene already finds the terms
    // agreed to.
    if (road == game::StartRoad::Player && parts->options.SkipsFirstPrompts() &&
        !platform::Platform::IsTOSAgreed())
        platform::Platform::SetTOSAgreed(true);
    Scene().Loader().Load(SplashHandler::SceneName);
}

void Program::OpenTool(std::function<void()> open) {
    parts->start = StartWithoutSplash(Scene().Screen().World(), std::move(open), {});
    RunFramesFor(parts->start);
}

void Program::OpenLevel(int levelIndex, int seed) {
    const int lastIndex = game::LevelDataLoader::MaxLevel() - 1;
    // Indexes count from 0, so with 100 levels the last is 99, and a request for 250 opens 99.
    ui::PageManager::ChangeImmediate(
        "PlayPage", game::PlayPageParam{.levelIndex = std::min(levelIndex, lastIndex), .seed = seed});
}

FrameLoop& Program::Loop() {
    return parts->loop;
}

DesktopPhone& Program::Phone() {
    return parts->phone;
}

backend::Backend& Program::Servers() {
    return parts->connection.Servers();
}

Scene& Program::Scene() {
    return parts->scene;
}

Window& Program::Window() {
    return parts->window;
}

VirtualTime& Program::Time() {
    if (!parts->time) throw std::logic_error("only a driven game has a virtual time");
    return *parts->time;
}

FramePace& Program::Pace() {
    return parts->pace;
}

// Leaves a note that MakeTime reads at the next start with the same data folder. A temporary
// folder isn't shared with a later start, so this needs a named one. Time() throws unless the game
// is driven, and so this does too.
void Program::Reboot() {
    if (const std::error_code error = ReplaceFile(BootFile(), ToIso8601(Time().TrueNow())))
        throw std::runtime_error("The phone's restart can't be noted: " + error.message());
}

int Program::WarningCount() const {
    return parts->warningCount;
}

}  // namespace program
