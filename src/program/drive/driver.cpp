/*
 * Plays the game on behalf of a script, as a hand on the screen and as the phone around it.
 * Gestures, waits and moves let time go by through Pass, which counts ticks and runs a frame of
 * the program's loop when enough have gathered. A move waits for the board, taps a place found in
 * the shown play page, and then waits until the level rests or ends. Requests that cannot be met
 * mostly end in a DriveError.
 */
#include "program/drive/driver.h"

#include "backend/backend.h"
#include "backend/services/control_service.h"
#include "board/view/tile_view.h"
#include "engine/core/application.h"
#include "engine/core/clock.h"
#include "engine/scene/scene.h"
#include "engine/scene/touch_events.h"
#include "engine/scene/window.h"
#include "engine/ui/scroll_view.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/economy/boosters/booster_handler.h"
#include "game/meta/tutorials/level/tutorial_manager.h"
#include "game/meta/tutorials/level/tutorial_popup.h"
#include "game/play/play_page.h"
#include "game/views/play/custom_play_game_view.h"
#include "program/program.h"
#include "ui/page/page_manager.h"
#include "ui/popup/popup_manager.h"

#include <algorithm>
#include <chrono>
#include <cmath>

#include <fmt/format.h>

namespace program {
namespace {

using namespace engine;

constexpr int finger = 1;
// Of the hand. As long as a frame, unless the phone is slower.
constexpr double tick = 1.0 / 60;

// Rounds to the nearest tick: 0.5 seconds are 30 ticks, and 0.005 seconds are none.
long TicksOf(double seconds) {
    return std::lround(seconds / tick);
}

// Null when the current page is no play page, so callers must check it or know that a level is
// shown.
game::CustomPlayGameController* ShownPlay() {
    const auto* const page = ui::PageManager::CurrentPage<game::PlayPage>();
    return page ? page->Controller() : nullptr;
}

Vec2 PlaceOf(const board::Tile& tile) {
    return game::PlayPage::Instance()->View().GetTileView(tile)->Object().WorldPosition().Flat();
}

// The special pieces have no cell in the table. The hand points at the last that is lit.
std::optional<game::TutorialCell> CellUnderHand(const game::TutorialInfo& step) {
    if (step.AnimationCell()) return step.AnimationCell();
    const auto* const lit = step.FirstMask<game::TileMaskInteractableInfo>();
    if (!lit || lit->maskedTileCoords.empty()) return std::nullopt;
    return lit->maskedTileCoords.back();
}

// The lit button, or the cell under the hand. A step that only tells something takes a tap anywhere.
Vec2 PlaceShownBy(const game::TutorialInfo& step) {
    if (const auto* const lit = step.FirstMask<game::BoosterActiveMaskInfo>())
        return game::BoosterData::GetBoosterButton(lit->boosterType)->Object().WorldPosition().Flat();
    const std::optional<game::TutorialCell> cell = CellUnderHand(step);
    const board::Tile* const tile = cell ? ShownPlay()->GetTile(cell->x, cell->y) : nullptr;
    return tile ? PlaceOf(*tile) : Vec2();
}

// The hint itself belongs to the level, which may be gone after a frame.
const board::Tile& BestTile(game::CustomPlayGameController& play) {
    // Returns a reference to the tile, which the hint does not own. Callers should take what they
    // need from it before any frame passes.
    const board::InteractionPtr hint = play.GetBestInteraction();
    if (!hint) throw DriveError("there is no move on the board");
    return *hint->InputTiles()[0];
}

bool IsPassingBy(const Sight::Button& button) {
    const auto* const list = button.object ? button.object->GetAbove<ScrollView>() : nullptr;
    return list && list->IsPassingBy();
}

// No shown level, or one that cannot be played, counts as ended too. Otherwise a wait for the end
// would go on after the page has closed.
bool HasEnded(const game::CustomPlayGameController* play) {
    using enum board::GameStateIndex;
    if (!play || !play->CanPlay()) return true;
    const board::GameStateIndex state = play->GetCurrentStateIndex();
    return state == SUCCESS || state == FAIL || state == BONUS;
}

}  // namespace

void Driver::Wait(double seconds) {
    Pass(TicksOf(seconds));
}

// Asks before each tick and once more after the last: 1 second means 60 ticks and up to 61
// questions. With 0 seconds the condition is asked once and no time passes.
bool Driver::WaitUntil(const std::function<bool()>& condition, double atMostSeconds) {
    for (long left = TicksOf(atMostSeconds); !condition(); --left) {
        if (left <= 0) return false;
        Pass(1);
    }
    return true;
}

void Driver::Tap(Vec2 place) {
    RequireOnScreen(place);
    program.Scene().Input().TouchDown(finger, place);
    // The finger stays down for two ticks, and a third follows its release, so that the frames in
    // between can see both states.
    Pass(2);
    program.Scene().Input().TouchUp(finger, place);
    Pass(1);
}

void Driver::Drag(Vec2 from, Vec2 to, double seconds) {
    // At least one step, so that a drag of 0 seconds still moves and the division below has no
    // zero.
    const long steps = std::max(1l, TicksOf(seconds));
    RequireOnScreen(from);
    RequireOnScreen(to);
    Input& input = program.Scene().Input();
    input.TouchDown(finger, from);
    Pass(1);
    for (long step = 1; step <= steps; ++step) {
        // Each place is reckoned from the start, not from the last one, so rounding does not add
        // up. With 30 steps, step 15 lies halfway.
        input.TouchMove(finger, from + (to - from) * (static_cast<float>(step) / static_cast<float>(steps)));
        Pass(1);
    }
    input.TouchUp(finger, to);
    Pass(1);
}

void Driver::HoldRightButton(double seconds) {
    program.Scene().Input().SetButton(MouseButton::Second, true);
    Wait(seconds);
    program.Scene().Input().SetButton(MouseButton::Second, false);
    Pass(3);
}

void Driver::Key(const std::string& name) {
    if (!Window::IsKeyName(name)) throw DriveError(fmt::format("no key is named \"{}\"", name));
    program.Window().PressKey(name);
    Pass(1);
    program.Scene().Input().KeyUp(name);
    Pass(1);
}

void Driver::Type(std::string_view text) {
    program.Scene().Input().Type(text);
    Pass(1);
}

void Driver::Press(std::string_view label) {
    // Look gives a picture of the moment; the button points into it, so the sight must stay alive
    // until TryPress returns.
    const Sight sight = Look();
    const Sight::Button* const button = sight.FindButton(label);
    if (!button) throw DriveError(fmt::format("no button \"{}\" is within reach", label));
    if (!TryPress(*button)) throw DriveError(fmt::format("\"{}\" has gone before it could be read", label));
}

bool Driver::TryPress(const Sight::Button& button) {
    Vec2 place = button.place;
    // A deliberate button is pressed only after the screen has had time to calm down. Since it may
    // have moved or gone by then, it is sought again by its object, and the tap goes to its new
    // place.
    if (button.isDeliberate) {
        WaitUntil([&] { return !program.Scene().Touches().IsHasty() && !IsPassingBy(button); });
        const Sight sight = Look();
        const auto found = std::ranges::find_if(sight.buttons, [&](const Sight::Button& seen) {
            return seen.object.Get() == button.object.Get();
        });
        if (found == sight.buttons.end()) return false;
        place = found->place;
    }
    Tap(place);
    return true;
}

// True only when the level can be played, is in its READY state, runs no tasks and has its input
// unlocked. Move checks this before it acts, and AwaitRest waits for it.
bool Driver::WaitsForMove() {
    const game::CustomPlayGameController* const play = ShownPlay();
    return play && play->CanPlay() && play->GetCurrentStateIndex() == board::GameStateIndex::READY &&
           !play->HasRunningTasks() && !play->IsLockedInput();
}

void Driver::Move() {
    if (!WaitsForMove()) throw DriveError("no level waits for a move");
    // While a tutorial shows, the step decides where to tap, not the best move on the board.
    if (game::TutorialManager::IsShowing()) return FollowTutorial();
    Move(BestTile(*ShownPlay()));
}

void Driver::Move(const board::Tile& tile) {
    // Keeps the index, because the tile may be gone after the wait. The tile is looked up again in
    // the level shown by then.
    const int index = tile.Index();
    AwaitBoard();
    // The level may have ended meanwhile.
    if (!WaitsForMove()) throw DriveError("no level waits for a move");
    const Vec2 place = PlaceOf(*ShownPlay()->GetTile(index));
    // A selected booster dims all but the board, with a cover that lets its taps through.
    const bool aims = game::BoosterData::IngameBoosterAbility() && !ui::PopupManager::CurrentPopup();
    if (!aims && program.Scene().Touches().TouchableAt(place))
        throw DriveError("something lies over the board");
    Tap(place);
    AwaitRest();
}

void Driver::FollowTutorial() {
    const game::TutorialInfo* const step = game::TutorialPopup::GetCurrentTutorialInfo();
    if (!step) throw DriveError("the tutorial shows nothing yet");
    AwaitBoard();
    Tap(PlaceShownBy(*step));
    AwaitRest();
}

// The touches may still be settling after a screen change; a tap waits for that to pass, within
// the default limit of WaitUntil.
void Driver::AwaitBoard() {
    WaitUntil([this] { return !program.Scene().Touches().IsSettling(); });
}

void Driver::AwaitRest() {
    // The board takes the tap in the frame after.
    WaitUntil([this] { return program.Scene().Input().IsUntouched(); });
    WaitUntil([] { return WaitsForMove() || HasEnded(ShownPlay()); });
}

// Focus goes before the pause and comes back after it, so the game sees leaving and returning in
// mirrored order. The last tick lets it react.
void Driver::Away(double seconds) {
    Application::SetFocused(false);
    Application::SetPaused(true);
    program.Time().Sleep(std::chrono::duration_cast<TimeSpan>(std::chrono::duration<double>(seconds)));
    Application::SetPaused(false);
    Application::SetFocused(true);
    Pass(1);
}

void Driver::Fault(const std::string& fault) {
    try {
        backend::Backend& servers = program.Servers();
        // The word none clears all faults; other text is read as a fault. Whatever exception
        // arises, also from asking for the servers, reaches the script as a DriveError.
        fault == "none" ? servers.ClearFaults() : backend::SetFaultFromText(servers, fault);
    } catch (const std::exception& error) {
        throw DriveError(error.what());
    }
}

void Driver::SetClock(const std::string& setting) {
    const Moment truth = program.Time().TrueNow();
    try {
        // Stores the distance from the true time, not the time itself. As the setting is read
        // against the true time too, a second call replaces the first and does not add to it.
        Clock::SetDateError(backend::ReadClockSetting(setting, truth) - truth);
    } catch (const std::invalid_argument& error) {
        throw DriveError(error.what());
    }
}

void Driver::SetTimeZone(const std::string& name) {
    try {
        program.Time().SetTimeZone(name);
    } catch (const std::invalid_argument& error) {
        throw DriveError(error.what());
    }
}

void Driver::Picture(const std::filesystem::path& file) {
    std::error_code ignored;  // saving fails as well then
    std::filesystem::create_directories(file.parent_path(), ignored);
    if (!program.Window().SavePicture(file))
        throw DriveError(fmt::format("no picture can be saved as {}", file.string()));
}

// Takes 1 to 60 frames a second, because a frame cannot be shorter than a tick. It needs a virtual
// loop, whose step can be chosen.
void Driver::SetFrameRate(double perSecond) {
    constexpr double slowest = 1, fastest = 1 / tick;
    if (!program.Loop().IsVirtual())
        throw DriveError("frames last as long as they do with a back end elsewhere");
    if (perSecond < slowest || perSecond > fastest)
        throw DriveError(fmt::format("a phone draws {} to {} frames a second", slowest, fastest));
    // The assignment sets the usual length and passes it on, so the next frame has it as well.
    LetFrameLast(program.Pace().usual = 1 / perSecond);
}

void Driver::Hang(double seconds) {
    if (!program.Loop().IsVirtual()) throw DriveError("nothing hangs at will with a back end elsewhere");
    // Changes the next frame alone; Pass returns to the usual length afterwards. A hang shorter
    // than a usual frame makes no difference.
    LetFrameLast(std::max(seconds, program.Pace().usual));
}

// Pace and loop must agree: the pace says when a frame is due, the loop how much time it covers.
void Driver::LetFrameLast(double seconds) {
    program.Pace().next = seconds;
    program.Loop().SetStep(seconds);
}

void Driver::Pass(long ticks) {
    constexpr double rounding = 1e-9;
    FramePace& pace = program.Pace();
    for (; ticks > 0; --ticks) {
        pace.passed += tick;
        // Runs a frame once enough ticks have gathered. At 30 frames a second that is each second
        // tick. The tiny allowance keeps a sum of ticks that falls just short from delaying the
        // frame by a whole tick.
        if (pace.passed < pace.next - rounding) continue;
        program.Loop().RunFrame();
        // Carries the rest over, so the rate holds on average: at 40 frames a second, three ticks
        // give two frames. The allowance can leave the rest just below zero, hence the lower
        // bound.
        pace.passed = std::max(0.0, pace.passed - pace.next);
        if (pace.next != pace.usual) LetFrameLast(pace.usual);
    }
}

// Checks against the world area of the screen, before a finger goes down, so that a refused
// gesture leaves no touch behind.
void Driver::RequireOnScreen(Vec2 place) {
    if (!program.Scene().Screen().World().Contains(place))
        throw DriveError(fmt::format("({}, {}) is not on the screen", place.x, place.y));
}

}  // namespace program
