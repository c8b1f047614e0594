/*
 * Plays the game as a person would, by looking at the screen and pressing what it offers. Reach
 * and GoHome both run GoOnUntil, which looks again and again until the goal stands before him, and
 * hands the settled screens on the way to Answer. There an intention comes before the special
 * cases and these before habit, while Try makes the tap and notes it in the diary. SwitchOn has to
 * come first: it makes the program and the hand that the others use, and drops earlier intentions.
 */
#include "life/player.h"

#include "engine/core/application.h"
#include "engine/scene/window.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/home/episodes/meta_manager.h"
#include "game/meta/home/episodes/page/meta_page.h"
#include "game/meta/home/home_tab.h"
#include "game/play/continues/continue_helper.h"
#include "game/play/play_page.h"
#include "game/ui/pages/page_utility.h"
#include "tools/solver/solver_executor.h"
#include "tools/solver/solver_simulation.h"
#include "tools/solver/solver_strategies.h"
#include "tools/solver/weight_strategies.h"
#include "ui/popup/popup_manager.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

namespace program::life {
namespace {

using Buttons = std::vector<std::string_view>;

constexpr double secondsOfThought = 2;

// The first of them that is there. He takes what is free, and spends nothing unless he intends to or finds it
// worth its price.
const Buttons& HabitOn(const std::string& screen) {
    // Ends in a tap on a free place, so a screen without a list of its own gets an answer too. The
    // special lists replace this one and lack that tap: where none of their buttons is there, he
    // taps nothing and looks again.
    static const Buttons usual{"Claim", "Continue", "Allow", "Consent",
                               "OK",    "Done",     "Close", Player::anywhere};
    static const std::map<std::string, Buttons> special{
        {"ClearPopup", {"Next"}},
        {"ContentsTutorialPopup", {"Claim", "Keys", "Activate"}},
        {"ContinueAdRewardPopup", {"PlayOn"}},
        {"DataSyncConfirmPopup", {"Confirm"}},
        {"DataSyncConflictPopup", {"Choose"}},  // the cloud's copy comes first
        {"DevadOvizuStartPopup", {"Go"}},
        {"EpisodeSceneTutorialPopup", {"Frame"}},
        {"HavingFunPopup", {"Yes"}},
        {"MainPage", {}},
        {"MetaIconTutorialPopup", {"MetaIcon"}},
        {"MetaPage", {"Close", "Task"}},
        {"NotEnoughStarPopup", {"Close", "Play"}},
        {"Splash", {"Accept"}},
        {"TeamTutorialPopup", {"Tab"}},
    };
    const auto found = special.find(screen);
    return found == special.end() ? usual : found->second;
}

// Not by its text, which several buttons of a screen may share.
const Sight::Button* FindNamed(const Sight& sight, std::string_view name) {
    const auto found = std::ranges::find(sight.buttons, name, &Sight::Button::name);
    return found == sight.buttons.end() ? nullptr : &*found;
}

// The last popup lies in front: with two of them over a page, he answers the second. Neither page
// nor popup counts as Splash.
std::string FrontOf(const Sight& sight) {
    if (!sight.popups.empty()) return sight.popups.back();
    return sight.page.empty() ? "Splash" : sight.page;
}

bool IsStill(const Sight& sight) {
    // Comes before the other checks: when the game is paused or has no page yet, locks and changes
    // don't keep him from answering.
    if (engine::Application::IsPaused() || sight.page.empty()) return true;
    if (sight.locked || ui::PopupManager::IsChanging() || game::PageUtility::IsChanging()) return false;
    // The animation holds him up only while no popup lies over it.
    return !sight.popups.empty() || !game::MetaPage::IsAnimation();
}

bool IsCalmHome(const Sight& sight) {
    const game::HomeTab* const home = game::HomeTab::Current();
    return home && !home->IsFlowRunning() && sight.popups.empty();
}

std::string Describe(const Sight& sight) {
    std::vector<std::string> names;
    for (const Sight::Button& button : sight.buttons)
        names.push_back(button.name + (button.text.empty() ? "" : "=" + button.text));
    return fmt::format("{}{} [{}], with the buttons {}", sight.locked ? "the locked " : "", sight.page,
                       fmt::join(sight.popups, ", "), fmt::join(names, ", "));
}

// The solver tries each tap with blanks in place of the cubes that will fall, so it knows no more than an
// eye.
const board::Tile& ChooseTile(board::PlayGameController& play, Player::Effort effort) {
    tools::GetScoreBySimulationStrategy scores;
    tools::DefaultWeightStrategy weights;
    const auto choices = tools::SolverExecutor::GetAvailableChoices(play, scores, weights);
    // Has to come before the choices are used, as front() and back() need at least one. The best
    // choice is at the front and the worst at the back.
    if (choices.empty()) throw DriveError("there is no move on the board");
    if (effort == Player::Effort::Average)
        return *play.GetTile(tools::PickMostlyBestStrategy().Pick(choices).front());
    return *play.GetTile((effort == Player::Effort::Goals ? choices.front() : choices.back()).inputs.front());
}

// Five moves for the lowest price, when hardly anything is missing. Any further ones are dearer.
bool IsPlayingOnWorthIt() {
    constexpr int hardlyAnything = 10;
    const int price = game::ContinueHelper::CurrentContinueCost();
    if (price > Player::SmallPrice || game::Wallet::GetItemCount(game::ItemId::Coin) < price) return false;
    const board::PlayGameController& play = *game::PlayPage::Instance()->Controller();
    // Summed over the goals, with an empty place in the list counting nothing: 6 of one thing and
    // 4 of another make 10 and are worth it, 7 and 4 are not.
    int missing = 0;
    for (const board::Mission* goal : play.Missions())
        missing += goal ? goal->GetRemainCount(play) : 0;
    return missing <= hardlyAnything;
}

}  // namespace

void Player::SwitchOn(const Options& options) {
    // A game still on is ended first. Intentions and effort begin afresh with each start, so
    // callers set them afterwards. The hand is made from the program and so comes second;
    // SwitchOff lets go of them in the reverse order.
    SwitchOff();
    intentions.clear();
    effort = Effort::Merges;
    hand.emplace(program.emplace(options));
    program->OpenGame(game::StartRoad::Player);
}

void Player::SwitchOff() {
    if (!IsOn()) return;
    hand->Away(1);
    engine::Application::Quit();
    hand.reset();
    program.reset();
}

void Player::Intend(const std::string& screen, std::string button) {
    intentions[screen].push_back(std::move(button));
}

void Player::Reach(std::string_view screen) {
    // Stops before the screen is answered, so that the caller can choose on it himself. PlayPage
    // counts only once the board waits for a move.
    GoOnUntil(
        [screen](const Sight& sight) {
            return FrontOf(sight) == screen && (screen != "PlayPage" || Driver::WaitsForMove());
        },
        screen);
}

void Player::GoHome() {
    GoOnUntil(IsCalmHome, "the home");
    // What he intended but could not press by now goes into the diary and is forgotten. Answer
    // leaves empty lists behind for screens without intentions, and these pass.
    for (const auto& [screen, buttons] : std::exchange(intentions, {}))
        diary.Expect(buttons.empty(), fmt::format("{} offered {}", screen, fmt::join(buttons, ", ")));
    // A calm home without the MetaIcon still needs the HomeButton, and whatever that brings up is
    // answered too.
    if (Sees("MetaIcon")) return;
    Press("HomeButton");
    GoOnUntil(IsCalmHome, "the home");
}

void Player::Press(std::string_view button) {
    // Up to 40 looks, a quarter of a second apart: the button has ten seconds to turn up. Nothing
    // else is answered meanwhile, unlike in GoOnUntil.
    for (int glance = 0; glance < 40 && !Sees(button); ++glance)
        hand->Wait(0.25);
    const Sight sight = hand->Look();
    if (!Try(FrontOf(sight), sight, button))
        throw DriveError(fmt::format("no \"{}\" on {}", button, Describe(sight)));
    hand->Wait(1);
}

bool Player::Sees(std::string_view button) {
    return FindNamed(hand->Look(), button) != nullptr;
}

void Player::Write(std::string_view field, std::string_view text) {
    Press(field);
    hand->Type(text);
    hand->Wait(1);
}

// A driven game draws only when asked, and would leave the caches of pictures and texts empty.
Sight Player::Glance() {
    if (diary.TakesPictures()) program->Window().SetRedraw(engine::Redraw::EachFrame);
    hand->Wait(1.0 / 60);
    program->Window().SetRedraw(engine::Redraw::OnRequest);
    return hand->Look();
}

void Player::GoOnUntil(const std::function<bool(const Sight&)>& isThere, std::string_view goal) {
    constexpr int mostGlances = 600;
    // He answers what has stood for two glances; the board he knows.
    std::string before;
    // At some 0.7 seconds a glance, he gives up after about seven minutes of waiting.
    for (int glance = 0; glance < mostGlances; ++glance) {
        const Sight sight = Glance();
        const std::string screen = IsStill(sight) ? FrontOf(sight) : "";
        // The exchange gives back the last glance's screen and keeps this one for the next. An
        // unsettled screen never gets that far; the assignment at the end then empties `before`,
        // so that two equal glances are needed anew.
        if (!screen.empty() && screen == std::exchange(before, screen)) {
            diary.See(*hand, screen, sight);
            if (isThere(sight)) return;
            Answer(screen, sight);
            // The board is ready for another move, so he skips the pause. `before` already names
            // the board, and the very next glance can count as the second.
            if (screen == "PlayPage" && Driver::WaitsForMove()) continue;
        }
        before = screen;
        hand->Wait(0.7);
    }
    diary.Photograph(*hand, "stuck");
    throw DriveError(fmt::format("on the way to {}, stuck on {}", goal, Describe(hand->Look())));
}

void Player::Answer(const std::string& screen, const Sight& sight) {
    // The lookup makes an empty list where there was none. An intended button that isn't there
    // stays in its list, and he answers as he otherwise would.
    std::deque<std::string>& intended = intentions[screen];
    if (!intended.empty() && Try(screen, sight, intended.front())) return intended.pop_front();
    if (screen == "PlayPage" || screen == "TutorialPopup") return Play(sight);
    if (screen == "ContinuePopup" && effort == Effort::Average && IsPlayingOnWorthIt() &&
        Try(screen, sight, "PlayOn"))
        return;
    // Until the reward is earned he lets the ad run; only then do the usual buttons get their
    // turn.
    if (screen == "VideoAd" && !sight.Shows("Reward earned")) return;
    if (screen == "InputNamePopup" && sight.FindButton("NotOK")) return Write("PlayerName", name);
    // Habit would take Close before Task, so Task has to be tried ahead of it here.
    if (screen == "MetaPage" && game::MetaManager::Instance().IsWillClearTask() && Try(screen, sight, "Task"))
        return;
    for (const std::string_view button : HabitOn(screen)) {
        if (Try(screen, sight, button)) return;
    }
}

bool Player::Try(const std::string& screen, const Sight& sight, std::string_view button) {
    constexpr engine::Vec2 freePlace{0, -550};
    // When false comes back, nothing was tapped or noted, and the caller can try its next button.
    const Sight::Button* const found = FindNamed(sight, button);
    if (!found && button != anywhere) return false;
    diary.NoteTap(fmt::format("{}: {}", screen, button));
    found ? hand->Press(*found) : hand->Tap(freePlace);
    return true;
}

void Player::Play(const Sight& sight) {
    if (!Driver::WaitsForMove()) return;
    // With a popup over the board he leaves the choice to the hand, whatever his effort; the
    // solver is asked only on a free board.
    if (!sight.popups.empty() || effort == Effort::Merges) return hand->Move();
    if (effort == Effort::Average) hand->Wait(secondsOfThought);
    hand->Move(ChooseTile(*game::PlayPage::Instance()->Controller(), effort));
}

}  // namespace program::life
