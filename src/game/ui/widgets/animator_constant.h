/*
 * Holds the names of animator states in two forms: constants for code that knows its state
 * beforehand, and maps for code that picks one by a number or a key at run time. The constants are
 * fixed at compile time, while the maps are filled as the program starts. The maps are const, so
 * operator[] doesn't compile on them: read them with find, or with at, which throws for a missing
 * key.
 */
#pragma once

#include <map>
#include <string>

namespace game {

// The states that code asks animators to play.
struct AnimatorConstant {
    using NumberedStates = std::map<int, std::string>;
    using NamedStates = std::map<std::string, std::string, std::less<>>;

    // These are bare pointers. To compare one with another text, make a std::string_view of it,
    // since == between two pointers compares addresses.
    static constexpr const char* Gain = "gain";
    static constexpr const char* Open = "open";
    static constexpr const char* On = "on";
    static constexpr const char* Off = "off";
    static constexpr const char* Idle = "idle";
    static constexpr const char* Reward = "reward";
    static constexpr const char* Move = "move";
    static constexpr const char* Ready = "ready";
    static constexpr const char* Up = "up";
    static constexpr const char* Play = "play";
    static constexpr const char* Get = "get";
    static constexpr const char* Hit = "hit";
    static constexpr const char* Departure = "departure";
    static constexpr const char* Change = "change";
    static constexpr const char* Unlock = "unlock";
    static constexpr const char* Check = "check";
    static constexpr const char* CheckIdle = "check_idle";
    static constexpr const char* OnIdle = "on_idle";

    static constexpr const char* EpisodeCurrent = "episode_current";
    static constexpr const char* EpisodeComplete = "episode_complete";
    static constexpr const char* EpisodeLock = "episode_lock";

    // The strings of this group share the prefix "play_", which the constants' own names don't
    // show.
    static constexpr const char* ZadarIdle = "play_idle";
    static constexpr const char* ZadarSpecial = "play_special";
    static constexpr const char* ZadarSpecialEnd = "play_specialEnd";
    static constexpr const char* ZadarFail = "play_fail";
    static constexpr const char* ZadarSuccess = "play_success";
    static constexpr const char* ZadarSuccessReward = "play_successReward";
    static constexpr const char* ZadarMove = "play_move";

    static constexpr const char* DailySpinGlintWheel = "glintWheel";
    static constexpr const char* DailySpinCoinWheel = "coinWheel";
    static constexpr const char* DailySpinJackpotReward = "jackpot_reward";
    static constexpr const char* DailySpinNormalReward = "normal_reward";

    static constexpr const char* PremiumPassBonusIdle = "bonusIdle";
    static constexpr const char* PremiumPassFullIdle = "fullIdle";
    static constexpr const char* PremiumPassBonus = "bonus";
    static constexpr const char* PremiumPassFull = "full";
    static constexpr const char* PremiumPassDrop = "drop";

    static const NumberedStates NumDict;      // "00" to "10"
    // Ends one short of NumDict: 10 is a key there, but neither here nor in NumOnDict.
    static const NumberedStates NumIdleDict;  // "00_idle" to "09_idle"
    static const NumberedStates NumOnDict;    // "00_on" to "09_on"
    static const NumberedStates NumHitDict;   // "00hit" to "10hit"
    // In ContinueDepth the key differs from the state, as "2" gives "02"; in the other three they
    // are equal. The transparent std::less<> lets find take a string_view or a literal without
    // building a std::string.
    static const NamedStates TutorialDict, ContinueDepth, PicnicBasketDict, ZedoZarizDict;
};

}  // namespace game
