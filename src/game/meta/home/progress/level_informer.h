#pragma once

namespace game {

// Turns the stored progress into the levels and episodes that screens show and open. Levels count from 0,
// episodes from 1; an episode here is a run of twenty levels, not one of the sceneries.
class LevelInformer {
public:
    static constexpr int EpisodeLevelCount = 20;
    static constexpr const char* ShowClearLevelRecordKey = "ShowClearLevelRecordKey";

    static int CurrentLevelIndex();
    static int PrevLevelIndex() { return CurrentLevelIndex() - 1; }
    // Also beyond the last level, where a cloud copy of a newer game may put the player.
    static bool IsClearAllLevel();
    // Always one that exists: who has cleared all is offered the last one again.
    static int LevelIndexToPlayThisTime();

    static constexpr int GetEpisodeNumber(int levelIndex) { return levelIndex / EpisodeLevelCount + 1; }
    static int CurrentEpisodeNumber() { return GetEpisodeNumber(LevelIndexToPlayThisTime()); }
    static int PreviousEpisodeNumber() { return GetEpisodeNumber(PrevLevelIndex()); }
    static int FirstLevelIndexOfCurrentEpisode() { return (CurrentEpisodeNumber() - 1) * EpisodeLevelCount; }
    static int LastLevelIndexOfCurrentEpisode() { return CurrentEpisodeNumber() * EpisodeLevelCount - 1; }
    static int FirstLevelIndexOfPreviousEpisode() {
        return (PreviousEpisodeNumber() - 1) * EpisodeLevelCount;
    }
    static int LastLevelIndexOfPreviousEpisode() { return PreviousEpisodeNumber() * EpisodeLevelCount - 1; }
    static bool IsFirstLevelOfEpisode() { return CurrentLevelIndex() % EpisodeLevelCount == 0; }
    static bool IsAfterClearFirstLevelOfEpisode() { return CurrentLevelIndex() % EpisodeLevelCount == 1; }
    static constexpr bool IsBossLevel(int levelIndex) { return (levelIndex + 1) % EpisodeLevelCount == 0; }
    // No level of this game: each one leads home.
    static constexpr bool IsLevelToStayPlayScene(int levelIndex) { return levelIndex < -1; }

    // One stored flag: a level was cleared, and the home has still to show what that brought.
    static bool HasShownClearLevel();
    static void SetHasShownClearLevel(bool isSet);
    static bool IsAfterLevelClear() { return HasShownClearLevel(); }
    static void ReserveLevelClearAnim(bool isReserved) { SetHasShownClearLevel(isReserved); }
};

}  // namespace game
