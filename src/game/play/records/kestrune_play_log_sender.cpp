#include "game/play/records/kestrune_play_log_sender.h"

#include "board/level/model/global_settings.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/grid/entity.h"
#include "board/model/rules/mission.h"
#include "engine/core/frame_loop.h"
#include "engine/device/device.h"
#include "foundation/diagnostics/singleton.h"
#include "game/board/progress/level_counts.h"

#include <fmt/format.h>

namespace game {
namespace {

struct RecordedPlay : foundation::Singleton<RecordedPlay> {
    int lastPlayedLevelIndex = -1;
    double startTime = 0;
    int retryCount = 0;
    engine::Listeners<const KestrunePlayLogSender::Result&> recorders;
};

std::vector<std::pair<std::string, int>> OpenGoals(const board::PlayGameController& controller) {
    std::vector<std::pair<std::string, int>> open;
    for (const board::Mission* mission : controller.Missions()) {
        const int left = mission ? mission->GetRemainCount(controller) : 0;
        if (left <= 0) continue;
        const board::Entity* const goal = mission->MissionEntity();
        open.emplace_back(board::Name(goal ? goal->Index() : board::EntityIndex::NONE), left);
    }
    return open;
}

}  // namespace

std::vector<std::string> PlayRecordSenderKestruneExtension::SheetHeader::GetValue() {
    return {"앱 버전",
            "레벨번호",
            "플레이타임",
            "별개수",
            "재시도",
            "예상실패횟수",
            "무브",
            "클리어시 남은 무브수",
            "실패시 남은 미션수",
            "다이나믹디피컬티",
            "피드백"};
}

std::vector<std::string> PlayRecordSenderKestruneExtension::Result::GetValue() const {
    std::vector<std::string> goals;
    for (const auto& [name, count] : leftMissionsWhenFailed)
        goals.push_back(fmt::format("{}:{}", name, count));
    return {engine::Device::Facts().version,
            std::to_string(levelNum),
            fmt::format("{:.2f}", playTime),
            std::to_string(starCount),
            std::to_string(retryCount),
            fmt::format("{:.1f}", expectedFailCount),
            std::to_string(usedMoveCount),
            std::to_string(remainMoveCountWhenCleared),
            fmt::to_string(fmt::join(goals, ",")),
            std::to_string(dynamicDifficulty.Value())};
}

engine::Subscription KestrunePlayLogSender::Init(engine::Listeners<const Result&>::Listener recorder) {
    return RecordedPlay::Instance().recorders.Add(std::move(recorder));
}

void KestrunePlayLogSender::StartLevel(int levelIndex) {
    RecordedPlay& play = RecordedPlay::Instance();
    play.retryCount = levelIndex == play.lastPlayedLevelIndex ? play.retryCount + 1 : 0;
    play.lastPlayedLevelIndex = levelIndex;
    play.startTime = engine::FrameLoop::Current().Time();
}

void KestrunePlayLogSender::SendLog(const board::PlayGameController& controller,
                                    int movesLeftBeforeBonusTime) {
    const RecordedPlay& play = RecordedPlay::Instance();
    const auto* const difficulty =
        controller.GetGlobalSetting<board::DifficultyGlobalSetting>(board::GlobalSettingIndex::DIFFICULTY);
    play.recorders.Call({.levelNum = play.lastPlayedLevelIndex,
                         .playTime = static_cast<float>(engine::FrameLoop::Current().Time() - play.startTime),
                         .starCount = StarCount::Reached(controller),
                         .retryCount = play.retryCount,
                         .expectedFailCount = difficulty ? difficulty->ExpectedFailCount() : 0,
                         .usedMoveCount = controller.InitialAllowedMove() - movesLeftBeforeBonusTime,
                         .remainMoveCountWhenCleared = movesLeftBeforeBonusTime,
                         .dynamicDifficulty = controller.CurrentDynamicDifficulty(),
                         .leftMissionsWhenFailed = OpenGoals(controller)});
}

}  // namespace game
