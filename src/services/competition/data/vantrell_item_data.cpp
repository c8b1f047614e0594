#include "services/competition/data/vantrell_item_data.h"

#include <algorithm>

namespace services::vantrell {

void VantrellItemData::Fields(engine::JsonFields& fields) {
    fields("UserId", userId);
    fields("Name", name);
    fields("Score", score);
    fields("Rank", rank);
    fields("MetaData", metaData);
    if (fields.IsReading()) {
        // A damaged cache may hold any, and the lists look for the rows beside it.
        constexpr int farBeyondAnyTable = 1'000'000;
        rank = std::clamp(rank, 0, farBeyondAnyTable);
        return;
    }
    fields.Derived("TeamInfo", TeamInfo() ? TeamInfo()->ToJson() : engine::JsonValue());
    fields.Derived("Common", Common() ? engine::ToJson(*Common()) : engine::JsonValue());
}

void VantrellItemData::Fill(const std::string& newName, const LeaderboardValue& leaderboardValue,
                            int newRank) {
    userId = leaderboardValue.userId;
    name = newName;
    score = leaderboardValue.score;
    rank = newRank;
    metaData = leaderboardValue.metaData;
}

const TeamInfo* VantrellItemData::TeamInMetaData() const {
    if (!teamInfo) teamInfo = services::TeamInfo::In(metaData, "Vantrell");
    return teamInfo ? &*teamInfo : nullptr;
}

void PlainItemData::SetData(const std::string& newName, const LeaderboardValue* leaderboardValue,
                            int newRank) {
    if (leaderboardValue) Fill(newName, *leaderboardValue, newRank);
}

}  // namespace services::vantrell
