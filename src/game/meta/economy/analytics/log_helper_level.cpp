/*
 * Records an attempt at a level from its start to its end. OnStartGame puts a fresh logger into
 * LevelRecord, the calls for continuing and pausing add to it, and OnEndGame sends it and removes
 * it. While no logger is there, those later calls return at once, so OnStartGame has to come
 * first. Boosters are noted in a list beside the logger and handed over at the end. The two popup
 * calls swap the current stage name for that of another level and put the old one back.
 */
#include "board/model/controller/game_initializer.h"
#include "engine/core/enum_names.h"
#include "engine/core/preferences.h"
#include "foundation/diagnostics/guard.h"
#include "foundation/diagnostics/singleton.h"
#include "game/board/progress/data_set_manager.h"
#include "game/board/progress/game_end_result.h"
#include "game/board/progress/level_counts.h"
#include "game/board/progress/level_download_helper.h"
#include "game/board/progress/player_info.h"
#include "game/board/setup/custom_play_game_controller.h"
#include "game/meta/economy/analytics/item_values.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/economy/store/item_id.h"
#include "game/play/play_page.h"
#include "platform/analytics/analytics_helper.h"
#include "platform/analytics/common_log/clear_info_logger.h"
#include "platform/analytics/common_log/tillward_logger.h"
#include "resources/bundles/asset_bundle_helper.h"

#include <algorithm>
#include <limits>
#include <optional>
#include <stdexcept>

#include <fmt/format.h>

namespace game {
namespace {

using foundation::Guard;
using platform::AnalyticsHelper;
using platform::commonlog::ClearInfoLogger;
using platform::commonlog::ClearMissionInfos;
using platform::commonlog::TillwardStage;
using platform::commonlog::WinInfo;

// Given the real number, the hub would send funnel events of its own for the first levels.
constexpr int noLevelNumber = std::numeric_limits<int>::max();

// The logger is present only while an attempt is being recorded, and its presence is what the
// other methods test.
struct LevelRecord : foundation::Singleton<LevelRecord> {
    std::optional<ClearInfoLogger> clearInfoLogger;
    // OnStartGame does not clear this, so a booster noted before the start still counts for the
    // attempt. OnEndGame empties it.
    std::vector<std::string> usedItemLog;
    std::optional<std::string> cachedStageBeforeOpenPopup;
};

// Any difficulty other than HARD and EASY is reported as "Normal".
const char* DifficultyText(board::DynamicDifficulty difficulty) {
    if (difficulty == board::DynamicDifficulty::HARD) return "Hard";
    return difficulty == board::DynamicDifficulty::EASY ? "Easy" : "Normal";
}

// The postfix of the current data set selects the bundle, and the version of that bundle tells
// which levels were played.
int VersionOfLevels() {
    const std::string bundle = LevelDownloadHelper::GetDatasetBundleName(DataSetManager::GetPostfix());
    return resources::AssetBundleHelper::GetAssetBundleVersion(bundle);
}

}  // namespace

// Index 0 by the author "abc" gives "000_NORMAL/000_NORMAL/1@abc": the index counts from 0, the
// stage from 1.
std::string LogHelper::GetStageName(int levelIndex, const board::GameController& controller) {
    return fmt::format("000_NORMAL/000_NORMAL/{}@{}", levelIndex + 1, controller.Author());
}

void LogHelper::OnStartGame(const PlayPageParam& param, const board::PlayGameController& controller) {
    // Returns before the emplace below, so a solver's play does not replace a logger that is still
    // there.
    if (param.isSolver) return;
    Guard("LogHelper.OnStartGame", [&] {
        // It needs a name to live until the end of the block. A temporary would be gone before the
        // first write.
        const engine::Preferences::Batch oneWrite;
        // Destroys the logger of an attempt that never ended, then builds the new one in its
        // place.
        ClearInfoLogger& logger = LevelRecord::Instance().clearInfoLogger.emplace();
        logger.SetDynamicDifficulty(DifficultyText(controller.CurrentDynamicDifficulty()));
        logger.SetAssetBundleVersion(std::to_string(VersionOfLevels()));

        const std::string stage = GetStageName(param.levelIndex, controller);
        AnalyticsHelper::StartStageEvent(stage, noLevelNumber);
        TillwardStage::SetStageName(stage);
        // IsFirstAttempt is read here, so if the level were already marked as attempted, a first
        // attempt would be recorded as a repeated one.
        logger.StartProcessWith(StarCount::Get(param.levelIndex),
                                PlayerInfo::IsFirstAttempt(param.levelIndex), controller.InitialAllowedMove(),
                                CreateMissionInfos(controller));
        for (const ItemValues::Entry& item : ItemValues::ValueDictionary())
            logger.AddInventoryItem(item.itemId);
    });
}

void LogHelper::OnContinueGame(int addedMoves) {
    std::optional<ClearInfoLogger>& logger = LevelRecord::Instance().clearInfoLogger;
    if (!logger) return;
    logger->OnEarnMoveCount(addedMoves);
    logger->OnContinue();
}

// Fills in an ending in advance, in case the game does not come back. If it does, the logger is
// still there and OnEndGame sets the reason and the result anew.
void LogHelper::OnApplicationPause(const GameEndResult& result, const board::PlayGameController& controller) {
    std::optional<ClearInfoLogger>& logger = LevelRecord::Instance().clearInfoLogger;
    if (!logger) return;
    Guard("LogHelper.OnApplicationPause", [&] {
        const int grade = result.CalculateGrade();
        ClearMissionInfos missions = CreateMissionInfos(controller);
        // One that is still being celebrated stays a win when the game is killed now.
        const bool isWin = result.endReason == GameEndReason::WIN;
        logger->SetFailReason(isWin ? "" : "pause_app");
        logger->SetNarrowness(controller.ComputeNarrowness(isWin, result.remainMove));
        // Only a win passes its WinInfo. The other call has none, as the attempt is still
        // undecided.
        if (isWin) {
            logger->PauseProcessWith(WinInfo::WIN, grade, result.remainMove, std::move(missions),
                                     result.score);
        } else {
            logger->PauseProcessWith(grade, result.remainMove, std::move(missions), result.score);
        }
    });
}

void LogHelper::OnEndGame(const GameEndResult& result, const CustomPlayGameController& controller) {
    LevelRecord& level = LevelRecord::Instance();
    // The logger is removed at the end of this method, so a second call for the same attempt stops
    // here.
    if (!level.clearInfoLogger) return;
    Guard("LogHelper.OnEndGame", [&] {
        ClearInfoLogger& logger = *level.clearInfoLogger;
        const bool isWin = result.endReason == GameEndReason::WIN;
        const int grade = result.CalculateGrade();
        // A win too sets the reason, or that of an earlier pause would stay.
        logger.SetFailReason(isWin ? "" : engine::EnumName(result.endReason));
        // The stage event gets grade 0 for anything but a win, while FinishProcessWith below gets
        // the calculated grade in both cases.
        AnalyticsHelper::EndStageEvent(isWin, isWin ? grade : 0, 0, noLevelNumber);
        // Called for any win, as SendLevelClearLog itself picks the milestones and stops repeats.
        if (isWin) SendLevelClearLog(result.levelIndex);

        // The list is emptied before the first item is handed over, so no booster can be counted
        // again for the next attempt. GetUseBoosterLog has to be read before this point.
        for (std::string& itemId : std::exchange(level.usedItemLog, {}))
            logger.AddUsedItem(std::move(itemId));
        logger.SetCustom(std::to_string(controller.ShuffleCount()));
        const WinInfo winInfo = ToWinInfo(result.endReason);
        logger.SendNarrowness(winInfo, controller.ComputeNarrowness(isWin, result.remainMove));
        logger.FinishProcessWith(winInfo, grade, result.remainMove, CreateMissionInfos(controller),
                                 result.score);
        // Comes last, as the reference above points into the optional. From here on, pausing or
        // continuing does nothing until the next start.
        level.clearInfoLogger.reset();
    });
}

// The names come from the initializer's missions and the remaining counts from the running ones,
// paired by Equals. The result follows the order of the running missions. One without an equal in
// the initializer is left out, and one with two equals is listed under both names.
ClearMissionInfos LogHelper::CreateMissionInfos(const board::GameController& controller) {
    ClearMissionInfos infos;
    for (const board::Mission* running : controller.Missions()) {
        for (const auto& [name, mission] : controller.Initializer().Missions()) {
            // Both pointers are tested before Equals, so empty entries on either side are skipped.
            if (running && mission && mission->Equals(running))
                infos.push_back({name, running->GetRemainCount(controller)});
        }
    }
    return infos;
}

// Running out of moves and a time bomb both count as FAIL, and only CANCEL is kept apart. There is
// no default case, so a compiler can warn when a new reason is not handled.
WinInfo LogHelper::ToWinInfo(GameEndReason reason) {
    switch (reason) {
        case GameEndReason::WIN:
            return WinInfo::WIN;
        case GameEndReason::MOVE:
        case GameEndReason::TIME_BOMB:
            return WinInfo::FAIL;
        case GameEndReason::CANCEL:
            return WinInfo::CANCEL;
    }
    // Reached only by a value outside the cases above. In OnEndGame this leaves the block before
    // the record is finished.
    throw std::logic_error("reason: " + engine::EnumName(reason));
}

void LogHelper::SendUseBoosterLog(const std::string& itemId) {
    LevelRecord::Instance().usedItemLog.push_back(itemId);
}

// The position tells the booster, so the order of the ids must not change. Two bombs and one scoop
// give "0_2_0_0_1_0_0_0", as Bomb is second and Scoop fifth. Noted ids that are not in this row
// are not counted.
std::string LogHelper::GetUseBoosterLog() {
    std::vector<std::ptrdiff_t> counts;
    for (const char* itemId : {ItemId::Rocket, ItemId::Bomb, ItemId::FireCracker, ItemId::Rainbow,
                               ItemId::Scoop, ItemId::RollingPin, ItemId::PastryBag, ItemId::MixingBowl})
        counts.push_back(std::ranges::count(LevelRecord::Instance().usedItemLog, itemId));
    return fmt::to_string(fmt::join(counts, "_"));
}

void LogHelper::OnEnterPopupRelatedLevel(int levelIndex, const board::GameController& controller) {
    Guard("LogHelper.OnEnterPopupRelatedLevel", [&] {
        // The old name has to be read before the next line replaces it. There is room for one, so
        // each enter needs its leave before the next enter.
        LevelRecord::Instance().cachedStageBeforeOpenPopup = TillwardStage::StageName();
        TillwardStage::SetStageName(GetStageName(levelIndex, controller));
    });
}

void LogHelper::OnLeavePopupRelatedLevel() {
    Guard("LogHelper.OnLeavePopupRelatedLevel", [] {
        // A popup whose level could not be read has set none.
        if (const auto before = std::exchange(LevelRecord::Instance().cachedStageBeforeOpenPopup, {}))
            TillwardStage::SetStageName(*before);
    });
}

}  // namespace game
