#pragma once

#include "foundation/diagnostics/singleton.h"
#include "game/meta/home/episodes/episode_data.h"

#include <optional>
#include <string>

namespace game {

// The player's way through the episodes: each cleared level is a star, and stars pay for an episode's tasks,
// one after another. Indices count from 0, the numbers of files and sprites from 1.
//
// Without a readable episode it is not active: no task is then the last, and none can be paid.
class MetaManager : public foundation::Singleton<MetaManager> {
public:
    static constexpr int Version = 1;
    static constexpr int EpisodeCount = 12;

    // At start-up.
    void Init();
    void Reset();
    // After the stored state was replaced from outside: takes up its episode, and what is due in that.
    void OnRestored();

    // -- what is stored
    int LastVersion() const;
    void SetLastVersion(int version);
    int EpisodeIndex() const;
    void SetEpisodeIndex(int index);
    // How many tasks of the episode are done.
    int TaskIndex() const;
    void SetTaskIndex(int index);
    // The stars spent in all episodes.
    int UseCost() const;
    void SetUseCost(int stars);
    bool HasShownMetaIconTutorial() const;
    void SetHasShownMetaIconTutorial(bool hasShown);
    bool HasShownMetaTaskTutorial1() const;
    void SetHasShownMetaTaskTutorial1(bool hasShown);
    bool HasShownMetaTaskTutorial2() const;
    void SetHasShownMetaTaskTutorial2(bool hasShown);
    bool HasShownEpisodeSceneTutorial() const;
    void SetHasShownEpisodeSceneTutorial(bool hasShown);

    // -- episodes
    // None when there is no such file, or a damaged one, which is reported.
    static std::optional<game::EpisodeData> LoadEpisodeData(int episodeNumber);
    void InitEpisodeData();
    bool IsActive() const { return episodeData.has_value(); }
    const std::optional<game::EpisodeData>& EpisodeData() const { return episodeData; }
    int TaskCount() const { return episodeData ? episodeData->TaskCount() : 0; }
    // None when all are done.
    const TaskData* CurrentTask() const;

    std::optional<std::string> GetNextEpisodeTitle() const;
    std::string GetNextEpisodeSilhouetteSpriteName() const;
    static std::string GetNextEpisodeSilhouetteSpriteName(int episodeIndex);
    std::string GetNextEpisodeUnlockBgSpriteName() const;
    std::string GetMetaEpisodeObjectPath() const;
    static std::string GetMetaEpisodeObjectItemPath(int episodeIndex);
    std::string GetClearIconSpriteName() const;

    // -- stars
    int StarCount() const;
    // What the counters show until a gained star has landed.
    int PrevStarCount() const { return prevStarCount; }
    bool IsUpdateStarCount() const { return prevStarCount != StarCount(); }
    void UpdateStarCount() { prevStarCount = StarCount(); }

    // -- progress
    // Every task of the episode is done.
    bool IsLastTask() const { return IsActive() && TaskIndex() >= TaskCount(); }
    // The next task can be paid.
    bool IsWillClearTask() const;
    bool IsLastEpisode() const { return EpisodeIndex() >= EpisodeCount - 1; }
    bool IsAllClear() const { return IsLastEpisode() && IsLastTask(); }

    // Pays, whether or not there are stars enough.
    void ClearTask();
    // At the tap that pays for the current task. What is claimed afterwards is that one, or nothing: another
    // game may have come.
    void BeginTask() { begunTask = Place(); }
    // Grants its chest and clears it in one write, so that no chest is paid twice.
    void ClaimAndClearTask();
    void ClearEpisode();
    // After an episode's last task: notes which popup the home is to show.
    void CheckNextState();

    bool CanShowMetaEpisodeUnlockPopup() const { return isWillOpenMetaEpisodeUnlockPopup; }
    void ShowMetaEpisodeUnlockPopup();
    bool CanShowMetaComingSoonPopup() const { return isWillOpenMetaComingSoonPopup; }
    void ShowMetaComingSoonPopup() { isWillOpenMetaComingSoonPopup = false; }

    // While it is set, the main page leaves its music playing for the meta page.
    bool IsChangeMetaPage() const { return isChangeMetaPage; }
    void SetIsChangeMetaPage(bool isChanging) { isChangeMetaPage = isChanging; }

    // -- tutorials; each Show notes that one was shown
    // After every cleared level.
    void CheckShowMetaIconTutorial();
    bool CanShowMetaIconTutorial() const;
    void ShowMetaIconTutorial();
    bool CanShowMetaTaskTutorial1() const { return !HasShownMetaTaskTutorial1() && IsWillClearTask(); }
    void ShowMetaTaskTutorial1();
    bool CanShowMetaTaskTutorial2() const { return !HasShownMetaTaskTutorial2() && !IsWillClearTask(); }
    void ShowMetaTaskTutorial2();
    bool IsTutorial() const { return CanShowMetaTaskTutorial1() || CanShowMetaTaskTutorial2(); }
    // For those who installed the game before it had the episode tab.
    bool CanShowEpisodePageTutorial() const;

    // -- for testers; what goes back gives the stars back
    void CheatReset();
    void CheatResetTask();
    void CheatPrevEpisode();
    void CheatNextEpisode();
    void CheatPrevTask();
    void CheatLastTask();
    void CheatAllClear();

private:
    using TaskPlace = std::pair<int, int>;

    TaskPlace Place() const { return {EpisodeIndex(), TaskIndex()}; }
    void Claim();
    void SendLog() const;
    void ReportWrongPlace() const;
    void ClearTasksUpTo(int count);

    std::optional<game::EpisodeData> episodeData;
    std::optional<TaskPlace> begunTask;
    int prevStarCount = 0;
    bool isChangeMetaPage = false;
    bool isWillShowMetaIconTutorial = false;
    bool isWillOpenMetaEpisodeUnlockPopup = false;
    bool isWillOpenMetaComingSoonPopup = false;
};

}  // namespace game
