/*
 * Acts as the store's game services: sign-in, achievements and player events. Both ways of signing
 * in end in SignIn, and the signed-in flag it sets opens ReportProgress and ShowAchievements.
 * Progress and the mark of having signed out are kept in preferences, while the flag and the
 * events last only for the run. Events need no sign-in: they collect in one list and move to
 * another when an upload is requested with a network.
 */
#include "engine/device/desktop/services/desktop_game_services.h"

#include "engine/core/preferences.h"
#include "engine/device/desktop/system_screens.h"
#include "engine/device/device.h"

#include <algorithm>
#include <array>

#include <fmt/format.h>

namespace engine {
namespace {

// What the makers have entered in the store's console.
struct StoreAchievement {
    const char* id;
    const char* title;
    // Only shown in the text of the list; unlocking goes by the reported percent.
    int levels;
};

constexpr std::array<StoreAchievement, 10> storeAchievements{{{"levels-05", "Novice", 5},
                                                              {"levels-10", "Beginner", 10},
                                                              {"levels-15", "Apprentice", 15},
                                                              {"levels-20", "Adept", 20},
                                                              {"levels-25", "Solver", 25},
                                                              {"levels-30", "Expert", 30},
                                                              {"levels-35", "Master", 35},
                                                              {"levels-40", "Grandmaster", 40},
                                                              {"levels-45", "Genius", 45},
                                                              {"levels-50", "Legend", 50}}};
constexpr const char* signedOutKey = "game services signed out";
constexpr size_t achievementsListed = 5;

}  // namespace

// The presence of the key decides, not its value. When Accept refuses the call, the answer is
// never called.
void DesktopGameServices::SignInSilently(SignInAnswer answer) {
    if (!Accept("SignInSilently")) return;
    storage.HasKey(signedOutKey) ? answer(GameSignInStatus::Canceled) : SignIn(answer);
}

// Ignores an earlier sign-out, since the player is asked anew; a successful SignIn then removes
// that mark.
void DesktopGameServices::SignInWithPrompt(SignInAnswer answer) {
    if (!Accept("SignInWithPrompt")) return;
    // Shared by the button and the way back. It copies the answer, because the screen is still
    // open when this method returns.
    const auto cancel = [answer] { answer(GameSignInStatus::Canceled); };
    screens.Show({.name = "GameSignIn",
                  .look = SystemLook::Sheet,
                  .title = "Sign in to Games",
                  .message = fmt::format("Keep your achievements of {} with your player profile.",
                                         Device::Facts().productName),
                  .buttons = {{"Not now", cancel}, {"Sign in", [this, answer] { SignIn(answer); }}},
                  .onBack = cancel});
}

void DesktopGameServices::ReportProgress(const std::string& id, double percent,
                                         std::function<void(bool)> answer) {
    if (!Accept(fmt::format("ReportProgress {} {}", id, percent))) return;
    // The id is compared as text with the table, and an unknown one gets the same false as a
    // player who is not signed in.
    if (!isSignedIn || std::ranges::count(storeAchievements, id, &StoreAchievement::id) == 0)
        return answer(false);
    // Progress never falls: with 60 stored, a report of 40 leaves 60. The cast gives std::max two
    // arguments of one type.
    storage.SetFloat("achievement " + id, std::max(ProgressOf(id), static_cast<float>(percent)));
    storage.Save();
    answer(true);
}

void DesktopGameServices::ShowAchievements(std::function<void(GameUiStatus)> answer) {
    if (!Accept("ShowAchievements")) return;
    if (!isSignedIn) return answer(GameUiStatus::NotAuthorized);
    std::vector<SystemItem> lines;
    int unlocked = 0;
    for (const auto& [id, title, levels] : storeAchievements) {
        // The cast below cuts off decimals, so 99.7 reads as 99% and a locked achievement never
        // shows 100%.
        const bool isUnlocked = ProgressOf(id) >= 100;
        unlocked += isUnlocked;
        const std::string state =
            isUnlocked ? "unlocked" : fmt::format("{}%", static_cast<int>(ProgressOf(id)));
        lines.push_back({SystemItemLook::Text, fmt::format("{} {}: {}\nClear {} levels.",
                                                           isUnlocked ? "🏆" : "🔒", title, state, levels)});
    }
    // The two ways out answer differently: the button gives Valid, going back gives UserClosedUI.
    screens.ShowList({.name = "Achievements",
                      .look = SystemLook::App,
                      .title = "Achievements",
                      .message = fmt::format("{} of {} unlocked", unlocked, storeAchievements.size()),
                      .buttons = {{"Back to the game", [answer] { answer(GameUiStatus::Valid); }}},
                      .onBack = [answer] { answer(GameUiStatus::UserClosedUI); }},
                     std::move(lines), achievementsListed);
}

void DesktopGameServices::RecordEvent(const PlayerEvent& event) {
    if (Accept("RecordEvent " + event.name)) recorded.push_back(event);
}

void DesktopGameServices::RecordEvents(const std::vector<PlayerEvent>& events) {
    if (Accept(fmt::format("RecordEvents {}", events.size())))
        recorded.insert(recorded.end(), events.begin(), events.end());
}

// Without a network the events stay recorded for the next request. The exchange empties the list,
// so no event is uploaded twice.
void DesktopGameServices::RequestEventsUpload() {
    if (Accept("RequestEventsUpload") && Device::IsReachable())
        std::ranges::move(std::exchange(recorded, {}), std::back_inserter(uploaded));
}

// Stored at once, so SignInSilently answers Canceled in later runs as well, until a SignIn
// succeeds. Progress and recorded events are left alone.
void DesktopGameServices::SignOut() {
    isSignedIn = false;
    storage.SetInt(signedOutKey, 1);
    storage.Save();
}

void DesktopGameServices::SignIn(const SignInAnswer& answer) {
    // Checked before anything changes, so a failed attempt keeps the mark of an earlier sign-out.
    if (!Device::IsReachable()) return answer(GameSignInStatus::InternalError);
    isSignedIn = true;
    storage.DeleteKey(signedOutKey);
    storage.Save();
    answer(GameSignInStatus::Success);
}

// Must build the same key as ReportProgress, or stored progress would not be found.
float DesktopGameServices::ProgressOf(const std::string& id) const {
    return storage.GetFloat("achievement " + id);
}

}  // namespace engine
