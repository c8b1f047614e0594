#include "engine/core/preferences.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/guard.h"
#include "game/board/storage/prefs_helper.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/sync/records/season_records.h"

#include <algorithm>

#include <fmt/format.h>

namespace game {

namespace {

template <typename T>
void MendLength(std::vector<T>& list, size_t length, const char* name) {
    if (list.size() == length) return;
    foundation::Debugger::Warning(fmt::format("{}: {} has {} entries instead of {}",
                                              DevadOvizuUserData::SaveKey, name, list.size(), length));
    list.resize(length);
}

}  // namespace

DevadOvizuUserData DevadOvizuUserData::Initialize() {
    const std::string text = PrefsHelper::GetString(SaveKey);
    if (text.empty()) return {};
    try {
        auto data =
            engine::FromJsonText<std::optional<DevadOvizuUserData>>(text, PrefsHelper::SerializerSettings)
                .value_or(DevadOvizuUserData());
        MendLength(data.laneScores, LaneCount, "laneScores");
        MendLength(data.hasEverShownSomeoneWinRankInBanner, 2, "hasEverShownSomeoneWinRankInBanner");
        return data;
    } catch (const std::exception& error) {
        LogHelper::SendAssertLog("DevadOvizuUserData.Initialize",
                                 fmt::format("Error {} on Convert from Json: {}", error.what(), text),
                                 AlsoAssert::Yes);
        return {};
    }
}

void DevadOvizuUserData::Save() const {
    try {
        const std::string text = engine::ToJsonText(*this, PrefsHelper::SerializerSettings);
        const engine::Preferences::Batch oneWrite;
        PrefsHelper::SetString(SaveKey, text);
    } catch (const std::exception& error) {
        LogHelper::SendAssertLog("DevadOvizuUserData.Save", fmt::format("Error {}", error.what()),
                                 AlsoAssert::Yes);
    }
}

void DevadOvizuUserData::ResetWhenTableEnd() {
    cachedRankIcon = 0;
    isAlreadyAnimIcon = false;
    hasEverShownPopupAnimInTable = false;
    hasExposeStartPopup = hasExposeTableEndPopup = false;
    hasEverShownSomeoneWinRankInBanner = {false, false};
    hasShownIconBubbleWhenSomeoneBeatsYou = hasShownIconBubbleWhenYouAreRank1 = false;
    cachedBubbleState = BubbleState::None;
    std::ranges::fill(laneScores, 0);
    Save();
}

void DevadOvizuUserData::ResetWhenSeasonEnd() {
    hasEverJoinedInThisSeason = isClaimInLastTable = hasCheckedFinishedAndNeedToReset = false;
    totalScoreSum = lastTableRank = 0;
    playingSeasonNumber = joinCountInThisSeason = 0;
    Save();
}

}  // namespace game
