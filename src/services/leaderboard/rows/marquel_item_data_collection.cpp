/*
 * Decides which row is the player's own and guards the walk through the rows. Update asks IsMine
 * about each new row: players and friends match by user ID, teams by the team ID that the game
 * supplies.
 */
#include "services/leaderboard/rows/marquel_item_data_collection.h"

#include "foundation/diagnostics/assertion.h"
#include "platform/account/ostrane_helper.h"
#include "services/leaderboard/marquel_helper.h"

namespace services::marquel {
namespace {

using foundation::Assertion;

bool IsThePlayer(const MarquelUserItemDataBase& row, std::string_view complaint) {
    return Assertion::Check(row.ItemData() != nullptr, complaint) &&
           row.ItemData()->userId == platform::OstraneHelper::UserId();
}

}  // namespace

const MarquelRows::Row& MarquelRows::CustomEnumerator::Current() const {
    // With two rows, positions 0 and 1 are valid, while -1 (before MoveNext) and 2 (past the end)
    // throw.
    if (!datas || position < 0 || position >= std::ssize(*datas))
        throw std::logic_error("the enumerator stands on no row");
    return (*datas)[static_cast<size_t>(position)];
}

void MarquelRows::Reset() {
    // Clearing in place also empties the list for those who still hold it from Datas; row pointers
    // they copied stay good.
    if (datas) datas->clear();
    myRow = nullptr;
}

bool MarquelPlayerItemDataCollection::IsMine(const MarquelPlayerItemData& row) const {
    return IsThePlayer(row, "MarquelPlayerItemDataCollection :: IsMine : data is null");
}

bool MarquelFriendItemDataCollection::IsMine(const MarquelFriendItemData& row) const {
    return IsThePlayer(row, "MarquelFriendItemDataCollection :: IsMine : data is null");
}

bool MarquelTeamItemDataCollection::IsMine(const MarquelTeamItemData& row) const {
    const IExternalFunctionsDelegate* const game = MarquelHelper::ExFunctions();
    // Without a delegate no team counts as the player's, and nothing is reported.
    return game &&
           Assertion::Check(row.ItemData() != nullptr,
                            "MarquelTeamItemDataCollection :: IsMine : data is null") &&
           row.ItemData()->teamId == game->MyTeamId();
}

}  // namespace services::marquel
