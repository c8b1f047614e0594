#pragma once

#include "engine/core/tasks/task.h"
#include "game/social/ranking/group_button.h"
#include "services/leaderboard/rows/marquel_item_data_collection.h"

#include <optional>

namespace game {

using LeaderboardRow = services::marquel::MarquelRows::Row;
using LeaderboardRows = services::marquel::MarquelRows::List;

// The game's door to the leaderboard client.
class LeaderboardDataHelper {
public:
    // The best first. None when the client has no such list, which is not the same as an empty one. A caller
    // that stops waiting leaves MyLeaderboardItemData as it was, while the client's fetch goes on.
    static engine::Task<std::optional<LeaderboardRows>> GetLeaderboardData(Group groupType,
                                                                           SubGroup subGroupType);
    // Whether reading that list asks the service.
    static bool IsWillUpdate(Group groupType);

    // The player's row in the list that was read last; may be none.
    static const LeaderboardRow& MyLeaderboardItemData();
    static bool HasRank() { return MyLeaderboardItemData() != nullptr; }
    static int TeamCapacity();

    // Nobody waits for it: it is repeated until the service has answered, in a later run too. The cloud save
    // gets the player's name with it.
    static void UploadPlayerData(int score1, int score2, services::MetaData metaData = {});
    // With the level that the player is about to play as both scores.
    static void UploadCurrentLevel();
    // For the account's start and each return.
    static void UploadWhatIsUnsent();
};

}  // namespace game
