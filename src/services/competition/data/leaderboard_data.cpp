#include "services/competition/data/leaderboard_data.h"

#include "engine/core/clock.h"

namespace services::vantrell {
namespace {

using Rows = std::vector<std::shared_ptr<VantrellItemData>>;

Rows ReadRows(engine::JsonFields& fields) {
    std::vector<PlainItemData> stored;
    fields("itemDatas", stored);
    Rows rows;
    for (PlainItemData& row : stored)
        rows.push_back(std::make_shared<PlainItemData>(std::move(row)));
    return rows;
}

engine::JsonValue WriteRows(const Rows& rows) {
    engine::JsonArray written;
    for (const auto& row : rows) {
        engine::JsonFields fields({});
        row->Fields(fields);
        written.push_back(fields.TakeWritten());
    }
    return written;
}

}  // namespace

void LeaderboardData::SetEndTime(int remainingTime) {
    localEndTime = engine::Clock::UtcNow() + std::chrono::seconds(remainingTime);
}

void LeaderboardData::Fields(engine::JsonFields& fields) {
    fields("localEndTime", localEndTime, engine::DateKind::Local);
    fields("isOver", isOver);
    if (fields.IsReading()) {
        itemDatas = ReadRows(fields);
    } else {
        fields.Derived("itemDatas", WriteRows(itemDatas));
    }
    fields("groupId", groupId);
    fields("tier", tier);
    fields("groupCreatedAt", groupCreatedAt);
}

}  // namespace services::vantrell
