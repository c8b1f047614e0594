/*
 * Keeps the player's place in the episodes in the preferences and moves it on as stars pay for
 * tasks. The loaded episode, the shown star count and the unlock popup's flag follow from the
 * stored numbers, so after a change from outside OnRestored has to run. A task goes from BeginTask
 * to ClaimAndClearTask; after the last one CheckNextState notes a popup, and
 * ShowMetaEpisodeUnlockPopup moves on to the next episode. The getters bound what they read, while
 * the setters store it as given.
 */
#include "game/meta/home/episodes/meta_manager.h"

#include "engine/core/json/json_record.h"
#include "engine/core/preferences.h"
#include "engine/core/resources.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "game/board/progress/player_info.h"
#include "game/board/setup/tillward_where.h"
#include "game/board/storage/prefs_helper.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/sync/data_sync_helper.h"
#include "platform/profile/profile.h"

#include <algorithm>

#include <fmt/format.h>

namespace game {
namespace {

constexpr const char* lastVersionKey = "META_LAST_VERSION";
constexpr const char* episodeIndexKey = "META_EPISODE_INDEX";
constexpr const char* taskIndexKey = "META_TASK_INDEX";
constexpr const char* useCostKey = "META_USE_COST";
constexpr const char* iconTutorialKey = "META_ICON_TUTORIAL_KEY";
constexpr const char* taskTutorial1Key = "META_TASK_TUTORIAL_KEY";
constexpr const char* taskTutorial2Key = "META_TASK_TUTORIAL_2_KEY";
constexpr const char* sceneTutorialKey = "META_EPISODE_SCENE_TUTORIAL_KEY";
// A file or a cloud copy may hold any number, and these are reckoned with.
constexpr int farBeyondAnyEpisode = 1'000'000;

std::string EpisodeDataPath(int episodeNumber) {
    return fmt::format("Episode/Episode_{:02}", episodeNumber);
}

// A version begins with year, month and day: "23.0915.0".
bool IsFromBeforeEpisodeTab(const std::string& version) {
    // Month and day end at the seventh character, so shorter texts cannot be judged and substr(3,
    // 4) stays within the rest. "23.0914.2" gives "0914", which sorts before "0915"; "23.0915.0"
    // does not count as earlier.
    if (version.size() < 7) return false;
    return version.starts_with("22") || (version.starts_with("23") && version.substr(3, 4) < "0915");
}

}  // namespace

void MetaManager::Init() {
    // With nothing stored LastVersion() is -1, so a first start resets too. An equal or higher
    // version keeps its progress.
    if (LastVersion() < Version) {
        Reset();
        DataSyncHelper::UploadMetaData();
    }
    OnRestored();
}

// Leaves the loaded episode as it is, so Init or OnRestored has to follow. The tutorial marks are
// kept.
void MetaManager::Reset() {
    const engine::Preferences::Batch oneWrite;
    SetLastVersion(Version);
    SetEpisodeIndex(0);
    SetTaskIndex(0);
    SetUseCost(0);
    prevStarCount = 0;
}

void MetaManager::OnRestored() {
    // A task begun in the replaced state must not be claimed in the new one.
    begunTask.reset();
    // Has to come before the flags: IsLastTask compares with the task count of the loaded episode.
    InitEpisodeData();
    UpdateStarCount();
    // Worked out afresh, so the popup is still due if the game was closed after the last task. The
    // other flag can only be kept or dropped here, not raised, so a finished player is not told
    // again at each start.
    isWillOpenMetaEpisodeUnlockPopup = IsLastTask() && !IsLastEpisode();
    isWillOpenMetaComingSoonPopup = isWillOpenMetaComingSoonPopup && IsAllClear();
}

// -- what is stored

int MetaManager::LastVersion() const {
    return PrefsHelper::GetInt(lastVersionKey, -1);
}

void MetaManager::SetLastVersion(int version) {
    PrefsHelper::SetInt(lastVersionKey, version);
}

int MetaManager::EpisodeIndex() const {
    // The bounds keep sums such as EpisodeIndex() + 2 from overflowing. Anything negative becomes
    // -1.
    return std::clamp(PrefsHelper::GetInt(episodeIndexKey), -1, farBeyondAnyEpisode);
}

void MetaManager::SetEpisodeIndex(int index) {
    PrefsHelper::SetInt(episodeIndexKey, index);
}

int MetaManager::TaskIndex() const {
    // A negative value would turn into a huge index in CurrentTask. There is no upper bound here;
    // callers compare with TaskCount().
    return std::max(PrefsHelper::GetInt(taskIndexKey), 0);
}

void MetaManager::SetTaskIndex(int index) {
    PrefsHelper::SetInt(taskIndexKey, index);
}

int MetaManager::UseCost() const {
    // A negative value would add stars in StarCount.
    return std::clamp(PrefsHelper::GetInt(useCostKey), 0, farBeyondAnyEpisode);
}

void MetaManager::SetUseCost(int stars) {
    PrefsHelper::SetInt(useCostKey, stars);
}

bool MetaManager::HasShownMetaIconTutorial() const {
    return PrefsHelper::GetBool(iconTutorialKey);
}

void MetaManager::SetHasShownMetaIconTutorial(bool hasShown) {
    PrefsHelper::SetBool(iconTutorialKey, hasShown);
}

bool MetaManager::HasShownMetaTaskTutorial1() const {
    return PrefsHelper::GetBool(taskTutorial1Key);
}

void MetaManager::SetHasShownMetaTaskTutorial1(bool hasShown) {
    PrefsHelper::SetBool(taskTutorial1Key, hasShown);
}

bool MetaManager::HasShownMetaTaskTutorial2() const {
    return PrefsHelper::GetBool(taskTutorial2Key);
}

void MetaManager::SetHasShownMetaTaskTutorial2(bool hasShown) {
    PrefsHelper::SetBool(taskTutorial2Key, hasShown);
}

bool MetaManager::HasShownEpisodeSceneTutorial() const {
    return PrefsHelper::GetBool(sceneTutorialKey);
}

void MetaManager::SetHasShownEpisodeSceneTutorial(bool hasShown) {
    PrefsHelper::SetBool(sceneTutorialKey, hasShown);
}

// -- episodes

std::optional<EpisodeData> MetaManager::LoadEpisodeData(int episodeNumber) {
    const std::string path = EpisodeDataPath(episodeNumber);
    const std::optional<std::string> text = engine::Resources::LoadText(path);
    if (!text) return {};
    // Both broken JSON and a failed Verify end in the catch, so callers see a damaged file as a
    // missing one.
    try {
        auto episode = engine::FromJsonText<game::EpisodeData>(*text);
        episode.Verify();
        return episode;
    } catch (const std::exception& error) {
        foundation::QorviLogger::LogError(fmt::format("{} is damaged: {}", path, error.what()));
        return {};
    }
}

void MetaManager::InitEpisodeData() {
    // Past the last episode nothing is loaded, and IsActive() turns false.
    episodeData = EpisodeIndex() < EpisodeCount ? LoadEpisodeData(EpisodeIndex() + 1) : std::nullopt;
    ReportWrongPlace();
}

// What is stored stays: it may come from a newer game, which will understand it again.
void MetaManager::ReportWrongPlace() const {
    // Read raw, since TaskIndex() would lift a negative number to 0 and hide it. A value equal to
    // TaskCount() is in order: all tasks are done.
    const int taskIndex = PrefsHelper::GetInt(taskIndexKey);
    if (!IsActive()) {
        foundation::QorviLogger::LogError(
            fmt::format("{} is {}, and no such episode can be read", episodeIndexKey, EpisodeIndex()));
    } else if (taskIndex < 0 || taskIndex > TaskCount()) {
        foundation::QorviLogger::LogError(fmt::format("{} is {}, but {} has {} tasks", taskIndexKey,
                                                      taskIndex, EpisodeDataPath(EpisodeIndex() + 1),
                                                      TaskCount()));
    }
}

// Points into episodeData, so the pointer is good only until InitEpisodeData loads again. Without
// an episode TaskCount() is 0, and the comparison keeps the optional from being read.
const TaskData* MetaManager::CurrentTask() const {
    return TaskIndex() < TaskCount() ? &episodeData->taskData[static_cast<size_t>(TaskIndex())] : nullptr;
}

std::optional<std::string> MetaManager::GetNextEpisodeTitle() const {
    // Index 3 is file 4, so the next one is file 5.
    const auto next = LoadEpisodeData(EpisodeIndex() + 2);
    return next ? std::optional(next->title) : std::nullopt;
}

std::string MetaManager::GetNextEpisodeSilhouetteSpriteName() const {
    return GetNextEpisodeSilhouetteSpriteName(EpisodeIndex() + 1);
}

std::string MetaManager::GetNextEpisodeSilhouetteSpriteName(int episodeIndex) {
    return fmt::format("img_Silhouette_Ep{}", episodeIndex + 1);
}

std::string MetaManager::GetNextEpisodeUnlockBgSpriteName() const {
    return fmt::format("unlockpopup_inner_bg_{:02}", EpisodeIndex() + 2);
}

std::string MetaManager::GetMetaEpisodeObjectPath() const {
    return fmt::format("Episode/Meta_Episode_{:02}", EpisodeIndex() + 1);
}

std::string MetaManager::GetMetaEpisodeObjectItemPath(int episodeIndex) {
    return fmt::format("Episode/Meta_EpisodeItem_{:02}", episodeIndex + 1);
}

std::string MetaManager::GetClearIconSpriteName() const {
    return fmt::format("meta_ep{:02}_clear_icon", EpisodeIndex() + 1);
}

// -- progress

int MetaManager::StarCount() const {
    // Stars are not stored but reckoned: a highest index of 20 with 12 spent leaves 8. The result
    // can fall below 0, as ClearTask does not ask whether there are enough.
    return PlayerInfo::HighestClearedLevelIndex() - UseCost();
}

bool MetaManager::IsWillClearTask() const {
    const TaskData* const task = CurrentTask();
    return task && StarCount() >= task->cost;
}

void MetaManager::ClearTask() {
    const TaskData* const task = CurrentTask();
    if (!task) return;
    {
        // Payment and place belong in one write; a stop between them would take the stars and
        // leave the task undone.
        const engine::Preferences::Batch oneWrite;
        SetUseCost(UseCost() + task->cost);
        SetTaskIndex(TaskIndex() + 1);
    }
    UpdateStarCount();
    DataSyncHelper::UploadMetaData();
    SendLog();
}

void MetaManager::ClaimAndClearTask() {
    // The exchange empties begunTask whatever comes of it, so a second call finds nothing and
    // returns. After BeginTask at episode 2, task 3, only that very place is accepted; a restore
    // in between has emptied it as well.
    if (std::exchange(begunTask, std::nullopt) != Place() || !CurrentTask()) return;
    const engine::Preferences::Batch oneWrite;
    // Claim has to come first: it reads CurrentTask, which ClearTask moves on to the next one. The
    // test above also guarantees it a task.
    Claim();
    ClearTask();
}

void MetaManager::Claim() {
    for (const ItemData& item : CurrentTask()->rewardData.itemData) {
        Wallet::Gain(item.name, item.count, TillwardWhere::MetaReward);
        LogHelper::SendEarnLog(item.name, item.count, TillwardWhere::MetaReward);
    }
    Wallet::Save();
}

void MetaManager::ClearEpisode() {
    // Nothing follows the last episode, so its tasks stay marked as done, which is what IsAllClear
    // looks for.
    if (IsLastEpisode()) return;
    {
        // Written together, or the next episode could start with the tasks of this one counted as
        // done.
        const engine::Preferences::Batch oneWrite;
        SetTaskIndex(0);
        SetEpisodeIndex(EpisodeIndex() + 1);
    }
    // From here on TaskCount and CurrentTask speak of the new episode.
    InitEpisodeData();
    DataSyncHelper::UploadMetaData();
}

void MetaManager::CheckNextState() {
    // Asked first, because IsLastTask holds here as well; the other order would announce an
    // episode after the last.
    if (IsAllClear()) {
        isWillOpenMetaComingSoonPopup = true;
    } else if (IsLastTask()) {
        isWillOpenMetaEpisodeUnlockPopup = true;
    }
}

void MetaManager::ShowMetaEpisodeUnlockPopup() {
    isWillOpenMetaEpisodeUnlockPopup = false;
    // A copy from the cloud may have come while the popup was open.
    if (IsLastTask()) ClearEpisode();
}

void MetaManager::SendLog() const {
    // ClearTask calls this after moving on, so the first of five tasks is logged as "1_5", and the
    // stars are those left after paying.
    LogHelper::SendCustomLog(
        "meta", {fmt::format("{}_{}", UseCost(), StarCount()), EpisodeIndex() + 1,
                 fmt::format("{}_{}", TaskIndex(), TaskCount()),
                 fmt::format("/000_NORMAL/000_NORMAL/{}", PlayerInfo::HighestClearedLevelIndex() + 1)});
}

// -- tutorials

void MetaManager::CheckShowMetaIconTutorial() {
    if (!HasShownMetaIconTutorial()) isWillShowMetaIconTutorial = true;
}

bool MetaManager::CanShowMetaIconTutorial() const {
    return isWillShowMetaIconTutorial && !HasShownMetaIconTutorial() && IsActive() && !IsAllClear();
}

void MetaManager::ShowMetaIconTutorial() {
    isWillShowMetaIconTutorial = false;
    SetHasShownMetaIconTutorial(true);
    DataSyncHelper::UploadMetaData();
}

void MetaManager::ShowMetaTaskTutorial1() {
    SetHasShownMetaTaskTutorial1(true);
    DataSyncHelper::UploadMetaData();
}

void MetaManager::ShowMetaTaskTutorial2() {
    SetHasShownMetaTaskTutorial2(true);
    DataSyncHelper::UploadMetaData();
}

bool MetaManager::CanShowEpisodePageTutorial() const {
    const std::string installed = platform::Profile::InstallVersion();
    // Wants an early install that was updated since: installed "23.0801.0" and now running
    // "23.1001.0" passes, while the same version on both sides does not.
    return !HasShownEpisodeSceneTutorial() && IsFromBeforeEpisodeTab(installed) &&
           platform::Profile::CurrentVersion() != installed;
}

// -- for testers

void MetaManager::CheatReset() {
    // Reset has just stored the current Version, so Init skips its own reset and goes on to
    // OnRestored, which loads episode 0.
    Reset();
    Init();
}

void MetaManager::CheatResetTask() {
    // The count is taken once, since each step lowers TaskIndex(). The minimum covers a stored
    // index beyond the episode's tasks.
    for (int done = std::min(TaskIndex(), TaskCount()); done > 0; --done)
        CheatPrevTask();
}

void MetaManager::CheatPrevEpisode() {
    CheatResetTask();
    if (EpisodeIndex() < 1) return;
    SetEpisodeIndex(EpisodeIndex() - 1);
    // Loads the earlier episode, so that TaskCount() below is its own. Marking all its tasks as
    // done and then undoing them one by one gives back what each had cost.
    Init();
    SetTaskIndex(TaskCount());
    CheatResetTask();
}

void MetaManager::CheatNextEpisode() {
    ClearTasksUpTo(TaskCount());
    ClearEpisode();
}

void MetaManager::CheatPrevTask() {
    const int done = std::min(TaskIndex(), TaskCount());
    if (done < 1) return;
    // The index goes back first, so that CurrentTask() is the undone task and its cost is the one
    // returned.
    SetTaskIndex(done - 1);
    SetUseCost(UseCost() - CurrentTask()->cost);
    UpdateStarCount();
}

void MetaManager::CheatLastTask() {
    ClearTasksUpTo(TaskCount() - 1);
}

void MetaManager::CheatAllClear() {
    // Each round raises the index by one until the last episode, whose tasks are cleared below
    // because ClearEpisode would do nothing there.
    while (!IsLastEpisode())
        CheatNextEpisode();
    ClearTasksUpTo(TaskCount());
}

// count must not exceed TaskCount(): past the last task ClearTask does nothing, and the loop would
// not end.
void MetaManager::ClearTasksUpTo(int count) {
    while (TaskIndex() < count)
        ClearTask();
}

}  // namespace game
