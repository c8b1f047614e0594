/*
 * Puts a real play page on a scene that tests drive by taps and virtual time. The stage's member
 * initializers call LoadAssets first and OpenPage last, and only then does a constructor body hand
 * a level to Start, which changes to the play page. From there the taps, waits and pictures share
 * one frame loop, so nothing on the board moves on unless one of these methods runs it.
 * DifferencesOn compares the board's model with its views and is meant for a board that has
 * settled.
 */
#include "support/page_stage.h"

#include "board/level/binary/record_serialization_manager.h"
#include "board/model/grid/rect.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/scene_loader.h"
#include "engine/scene/touch_events.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "game/board/setup/custom_game_initializer.h"
#include "game/meta/tutorials/level/tutorial_manager.h"
#include "game/startup/components.h"
#include "game/views/cubes/custom_normal_piece_view.h"
#include "game/views/play/custom_play_game_view.h"
#include "platform/analytics/action_events/action_event_catalogue.h"
#include "resources/pool/pool.h"
#include "support/folders.h"
#include "ui/lock/escape_button_handler.h"
#include "ui/page/page_manager.h"
#include "ui/popup/popup_manager.h"

#include <fmt/format.h>

namespace game {

using namespace engine;

// Runs as the initializer of the assets member, thus before the store, the scene and the page
// exist.
SceneAssets PageStage::LoadAssets() {
    foundation::QorviLogger::OnRuntimeMethodLoad();
    // What a play notes about itself would bury a test's failure.
    foundation::QorviLogger::SetCurrentLogLevel(foundation::LogLevel::Warning);
    foundation::Debugger::SetCurrentLogLevel(foundation::LogLevel::Warning);
    // As the start-up does: the coins of a win are counted there.
    platform::RegisterActionEvents();
    // OpenPage loads the scene later, by which time the components are registered.
    RegisterComponents();
    return SceneAssets(Resources::Root());
}

// Initializes the page member, which is declared last because this needs the store and the scene.
// The pools and the back key handler are in the scene before MainScene is loaded into it.
PlayPage* PageStage::OpenPage() {
    store.Initialize();
    TutorialManager::SetPolicy(TutorialPolicy::Never);
    scene.Root().AddChild("Pools").Add<resources::PoolManager>();
    scene.Root().AddChild("BackKey").Add<ui::EscapeButtonHandler>();
    return scene.Loader().Load("MainScene")->GetBelow<PlayPage>();
}

// The picture never reaches the page directly. It is drawn on a controller of its own, saved as
// level bytes and read back by the page as a level would be. The seed in the options serves this
// drawing only; the page's seed is settled in Start.
PageStage::PageStage(const std::vector<std::string_view>& picture, const board::BoardOptions& options) {
    CustomPlayGameController drawn(std::make_shared<CustomGameInitializer>(), {.seed = options.seed});
    board::FillBoard(drawn, picture, options);
    Start({.levelBytes = board::RecordSerializationManager::Save(drawn)});
}

void PageStage::Start(PlayPageParam param) {
    // A negative seed counts as none: -1 becomes 7, while 0 is kept.
    if (param.seed < 0) param.seed = 7;
    ui::PageManager::ChangeImmediate("PlayPage", std::move(param));
}

// Each half of the tap gets a frame of its own, so that a handler polled once per frame sees the
// finger go down before it sees it leave.
void PageStage::TapScreen(Vec2 place) {
    scene.Input().TouchDown(1, place);
    loop.RunFrame();
    scene.Input().TouchUp(1, place);
    loop.RunFrame();
}

void PageStage::TapTile(const board::Tile& tile) {
    // As a hand that has seen the board.
    loop.RunUntil([this] { return !scene.Touches().IsSettling(); });
    TapScreen(page->View().GetTileView(tile)->Object().WorldPosition().Flat());
}

// Taps the first input tile of the best interaction, which is enough to set it off. Without an
// interaction nothing is touched and no frame runs.
bool PageStage::TapBestTile() {
    const board::InteractionPtr best = Board().GetBestInteraction();
    if (!best) return false;
    TapTile(*best->InputTiles()[0]);
    return true;
}

bool PageStage::Settle() {
    using enum board::GameStateIndex;
    // READY alone isn't enough: tasks may still run or the input be locked, and a tap would then
    // be lost. An ended level counts as settled whatever else goes on.
    const bool settled = loop.RunUntil([this] {
        const bool hasEnded = State() == SUCCESS || State() == FAIL;
        return hasEnded || (State() == READY && !Board().HasRunningTasks() && !Board().IsLockedInput());
    });
    // Pieces still bounce, and goal items fly.
    loop.RunFor(1.2);
    // Tells how the wait went, not the 1.2 seconds after it, which run even when the wait has
    // failed.
    return settled;
}

// The state is looked at before each tap, so a level that has already ended gives true without a
// tap. A board without an interaction gives false, and the limit of 100 taps keeps a level that
// goes on and on from hanging the test.
bool PageStage::PlayToTheEnd() {
    using enum board::GameStateIndex;
    for (int tap = 0; tap < 100; ++tap) {
        if (!loop.RunUntil([this] { return State() == READY || State() == SUCCESS || State() == FAIL; }))
            return false;
        if (State() != READY) return true;
        if (!TapBestTile()) return false;
    }
    return false;
}

void PageStage::TapObject(const std::string& name) {
    TapScreen(page->Object().FindBelow(name)->WorldPosition().Flat());
}

void PageStage::SaveScreen(const std::string& name) {
    Window window(Display::InMemory(720, 1280), scene);
    // The window has just been made and needs a frame to be drawn before its picture is saved.
    loop.RunFrame();
    std::filesystem::create_directories(BuildFolder() / "screens");
    if (!window.SavePicture(BuildFolder() / "screens" / (name + ".png")))
        throw std::runtime_error("the picture " + name + " could not be saved");
}

bool PageStage::WaitForPopup(const std::string& name, double atMostSeconds) {
    // A popup that is still changing doesn't count, even when it is on top under the right name.
    const auto isOpen = [&name] {
        const ui::IPopupHandler* const top = ui::PopupManager::CurrentPopup();
        return top && top->GetName() == name && !ui::PopupManager::IsChanging();
    };
    return loop.RunUntil(isOpen, atMostSeconds);
}

// One tile can add several entries, such as "(1, 2) is hidden" and "(1, 2) is distorted".
std::vector<std::string> DifferencesOn(const PlayPage& page) {
    std::vector<std::string> differences;
    const CustomPlayGameView& view = page.View();
    for (const board::Tile* tile : page.Controller()->Tiles()) {
        const auto report = [&](const char* what) {
            differences.push_back(fmt::format("({}, {}) {}", tile->X(), tile->Y(), what));
        };
        const board::Entity* const piece = tile->Piece();
        const board::TileView* const tileView = view.GetTileView(*tile);
        for (const board::Entity* entity : tile->Entities()) {
            if (!tileView->GetEntityView(*entity)) report("lacks a view");
        }
        // A view for each entity doesn't rule out one left over from an entity that has gone, so
        // the numbers are compared as well.
        const size_t expected = tile->Entities().size();
        if (tileView->EntityViews().size() != expected) report("has too many or too few views");
        const board::EntityView* const pieceView = piece ? tileView->GetEntityView(*piece) : nullptr;
        // A tile without a piece has nothing more to compare, and a missing view has been reported
        // above.
        if (!pieceView) continue;
        const SceneObject& object = pieceView->Object();
        if (!object.IsActive()) report("is hidden");
        // A large one stands between its tiles.
        if (piece->As<board::IRect>()) continue;
        if (object.LocalPosition().Flat() != Vec2()) report("is not in its place");
        if (object.LocalScale() != Vec3(1, 1, 1) || object.LocalAngles() != Vec3()) report("is distorted");
        for (const SpriteDrawer* part : pieceView->Object().AllBelow<SpriteDrawer>()) {
            if (part->SortingLayer() != "Game") report("is drawn over the board");
        }
        // The last character of the sprite's name has to be the letter of the piece's colour. The
        // sprite is looked into only for a normal piece that has a letter; a normal piece without
        // one is reported too.
        const auto letter = ColorLetter(piece->GetColor());
        const auto* const sprite = object.Get<SpriteDrawer>();
        if (piece->Has(board::Trait::NormalPiece) && (!letter || sprite->Shown()->name.back() != *letter))
            report("has another colour");
    }
    return differences;
}

// Counts the active objects among those in use. A name that the pool doesn't know gives 0, so a
// test can ask before the first one has been made.
int PageStage::ShownCount(const std::string& itemName) const {
    if (!resources::Pool::Contains(itemName)) return 0;
    return static_cast<int>(
        std::ranges::count_if(resources::Pool::GetUsingItems(itemName), &SceneObject::IsActive));
}

// Includes objects that are in use but inactive, unlike ShownCount.
size_t PageStage::UsedObjects() const {
    return resources::Pool::GetUsingItems().size();
}

}  // namespace game
