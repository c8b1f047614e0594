#pragma once

#include "engine/audio/audio.h"
#include "engine/core/clock.h"
#include "engine/core/preferences.h"
#include "engine/core/resources.h"
#include "engine/motion/motion.h"
#include "engine/scene/scene.h"
#include "engine/scene/window.h"
#include "foundation/diagnostics/singleton.h"
#include "game/meta/economy/store/tillward_instance.h"
#include "game/play/play_page.h"
#include "support/plain_game.h"

#include <string>
#include <string_view>
#include <vector>

namespace game {

// What on the screen is not as it is on the board; empty when it is at rest.
std::vector<std::string> DifferencesOn(const PlayPage& page);

// The play page as the player has it, without a window and on a virtual clock.
class PageStage {
public:
    // Of a level that ships with the game, which count from 0.
    explicit PageStage(int levelIndex) { Start({.levelIndex = levelIndex}); }
    // On a board drawn as text, see board::FillBoard.
    explicit PageStage(const std::vector<std::string_view>& picture, const board::BoardOptions& options = {});

    // Always with the same cubes, unless it names a seed. Tutorials are off until TutorialManager::SetPolicy.
    void Start(PlayPageParam param);

    CustomPlayGameController& Board() const { return *page->Controller(); }
    board::GameStateIndex State() const { return Board().GetCurrentStateIndex(); }

    void TapScreen(engine::Vec2 place);
    void TapTile(const board::Tile& tile);
    // The tap that the game would hint at. False when there is none.
    bool TapBestTile();
    // Until the board waits for a tap, or the level has ended.
    bool Settle();
    // Taps on until the level has ended. False when that doesn't happen.
    bool PlayToTheEnd();
    // The first of that name on the page.
    void TapObject(const std::string& name);
    // As screens/NAME.png in the build folder.
    void SaveScreen(const std::string& name);
    // Until it is open and takes touches. False when it doesn't come.
    bool WaitForPopup(const std::string& name, double atMostSeconds = 60);

    std::vector<std::string> Differences() const { return DifferencesOn(*page); }
    // Views and effects that are in use.
    size_t UsedObjects() const;
    // Those of one template that are to be seen.
    int ShownCount(const std::string& itemName) const;

    engine::FrameLoop loop{engine::MakeVirtualClock()};
    engine::VirtualTime time{engine::Clock::UtcNow()};
    engine::Preferences preferences;
    engine::Audio audio{engine::Resources::Root() / "sounds"};
    engine::SceneAssets assets = LoadAssets();
    engine::Motion motion{engine::Resources::Root()};
    foundation::SingletonsEnd singletonsEnd;
    TillwardInstance store;
    engine::Scene scene{assets};
    PlayPage* page = OpenPage();

private:
    static engine::SceneAssets LoadAssets();
    PlayPage* OpenPage();
};

}  // namespace game
