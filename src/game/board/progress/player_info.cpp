/*
 * Keeps the player's progress, login date and flags in the preferences, and a few values for the
 * current run in Session. Numbers are read through Load, which limits them, and written through
 * Store, which saves at once. UpdateFirstTryLevel builds on SetHighestAttempt and SetHighestClear,
 * which move only forward, while the plain setters beneath them accept any value.
 */
#include "game/board/progress/player_info.h"

#include "engine/core/preferences.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/extensions/date_text.h"

#include <algorithm>

namespace game {
namespace {

// These strings name data already on players' devices; changing one would leave the old value
// behind unread.
constexpr const char* HighestAttemptedLevelKey = "HIGHEST_TRIED_LEVEL";
constexpr const char* HighestClearedLevelKey = "HIGHEST_CLEARED_LEVEL";
constexpr const char* FailCountInCurrentLevelKey = "FAIL_COUNT_CURRENT_LEVEL";
constexpr const char* LastOnlineLoginDateKey = "LAST_ONLINE_LOGIN_DATE";
constexpr const char* AlwaysDisableTutorialKey = "AlwaysDisableTutorial";
constexpr const char* hasSeenRemindBoosterKey = "HasSeenRemindBooster";
constexpr const char* loginDateForm = "yyyy/MM/dd HH:mm:ss";

// What lasts as long as the program.
struct Session : foundation::Singleton<Session> {
    int noThanksStreak = 0;
    // Not owned. It must go back to null before the controller is destroyed, or popups would reach
    // a dead object.
    board::PlayGameController* gameController = nullptr;
};

// A file or a cloud copy may hold any number, and all the game reckons with these.
int Load(const char* key) {
    constexpr int farBeyondAnyPlayer = 1'000'000;
    // Only the result is limited, and the stored number stays as it is: -5 reads as 0.
    return std::clamp(engine::Preferences::Current().GetInt(key), 0, farBeyondAnyPlayer);
}

void Store(const char* key, engine::Preferences::Value value) {
    engine::Preferences& preferences = engine::Preferences::Current();
    preferences.Set(key, std::move(value));
    // Saves everything set so far, not just this key. SetHighestClear relies on that for the
    // failure count it sets beforehand.
    preferences.Save();
}

}  // namespace

int PlayerInfo::HighestClearedLevelIndex() {
    return Load(HighestClearedLevelKey);
}

void PlayerInfo::SetHighestClearedLevelIndex(int index) {
    Store(HighestClearedLevelKey, index);
}

int PlayerInfo::HighestAttemptedLevelIndex() {
    return Load(HighestAttemptedLevelKey);
}

void PlayerInfo::SetHighestAttemptedLevelIndex(int index) {
    Store(HighestAttemptedLevelKey, index);
}

int PlayerInfo::FailCountInCurrentLevel() {
    return Load(FailCountInCurrentLevelKey);
}

void PlayerInfo::SetFailCountInCurrentLevel(int count) {
    Store(FailCountInCurrentLevelKey, count);
}

void PlayerInfo::SetHighestClear(int levelIndex) {
    // Clearing an old level again stops here, so the failures counted in the current level are
    // kept. With 5 stored, 5 returns and 6 goes on.
    if (HighestClearedLevelIndex() >= levelIndex) return;
    // Saved together: the next level must never inherit the failures of this one.
    engine::Preferences::Current().SetInt(FailCountInCurrentLevelKey, 0);
    SetHighestClearedLevelIndex(levelIndex);
}

void PlayerInfo::SetHighestAttempt(int levelIndex) {
    if (IsFirstAttempt(levelIndex)) SetHighestAttemptedLevelIndex(levelIndex);
}

bool PlayerInfo::IsFirstAttempt(int levelIndex) {
    // The key has to be checked because the stored index never reads below 0: by the comparison
    // alone, level 0 could not be a first attempt.
    return !engine::Preferences::Current().HasKey(HighestAttemptedLevelKey) ||
           HighestAttemptedLevelIndex() < levelIndex;
}

void PlayerInfo::UpdateFirstTryLevel(int levelIndex, bool isClear, bool updateKey) {
    if (!updateKey) return;
    SetHighestAttempt(levelIndex);
    // Passes the index itself, not the one after it: 7 means that levels 0 to 6 are cleared and 7
    // is next, whereas ClearThisLevel(7) would store 8.
    if (isClear) SetHighestClear(levelIndex);
}

engine::DateTime PlayerInfo::LastOnlineLoginDate() {
    const std::string text = engine::Preferences::Current().GetString(LastOnlineLoginDateKey);
    // Text that does not parse gives a default DateTime. Reading and writing must share the same
    // form, or dates stored earlier would be lost.
    return foundation::ParseDateTime(text, loginDateForm).value_or(engine::DateTime());
}

void PlayerInfo::SetLastOnlineLoginDate(engine::DateTime date) {
    Store(LastOnlineLoginDateKey, foundation::ToText(date, loginDateForm));
}

bool PlayerInfo::AlwaysDisableTutorial() {
    // Any number other than 1 counts as false, even 2.
    return Load(AlwaysDisableTutorialKey) == 1;
}

void PlayerInfo::SetAlwaysDisableTutorial(bool disable) {
    Store(AlwaysDisableTutorialKey, disable ? 1 : 0);
}

bool PlayerInfo::HasSeenRemindBooster() {
    return Load(hasSeenRemindBoosterKey) == 1;
}

void PlayerInfo::SetHasSeenRemindBooster(bool hasSeen) {
    // A first false is kept as well: it stores 0, the key then exists, and a later true is
    // ignored.
    if (!engine::Preferences::Current().HasKey(hasSeenRemindBoosterKey)) {
        Store(hasSeenRemindBoosterKey, hasSeen ? 1 : 0);
    }
}

int PlayerInfo::NoThanksStreak() {
    return Session::Instance().noThanksStreak;
}

void PlayerInfo::SetNoThanksStreak(int streak) {
    Session::Instance().noThanksStreak = streak;
}

board::PlayGameController* PlayerInfo::TryToGetGameController() {
    return Session::Instance().gameController;
}

void PlayerInfo::SetGameController(board::PlayGameController* controller) {
    Session::Instance().gameController = controller;
}

}  // namespace game
