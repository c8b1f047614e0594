/*
 * Fills one row from one entry of a reply. SetData takes the rank first, then casts the entry to
 * the row's own kind and reads the rest from it. An entry that is null or of another kind is
 * reported and leaves a row without data that still holds its rank. A user row works out its team
 * info and common data on first demand and keeps them.
 */
#include "services/leaderboard/rows/marquel_item_data.h"

#include "foundation/diagnostics/constants.h"
#include "foundation/diagnostics/qorvi_logger.h"

#include <fmt/format.h>

namespace services::marquel {
namespace {

using foundation::QorviConstants;

void ReportRow(std::string_view kind, std::string_view problem) {
    // Some member has sent it; it is no mistake of ours.
    foundation::QorviLogger::LogWarning(fmt::format("Marquel :: {} :: SetData : {}", kind, problem));
}

}  // namespace

void MarquelItemData::BeginSetData(std::string_view kind, const ResponseItem& responseItemData, int newRank) {
    if (newRank < 1) ReportRow(kind, "rank is wrong (rank < 1)");
    if (!responseItemData) ReportRow(kind, "responseItemData is null");
    rank = newRank;
}

int MarquelUserItemDataBase::SetData(const ResponseItem& responseItemData, int newRank) {
    BeginSetData(Kind(), responseItemData, newRank);
    SetItemData(responseItemData);
    if (!data) return QorviConstants::Fail;
    name = data->name.empty() ? "AnonymousPlayer" : data->name;
    const services::TeamInfo* const team = TeamInfo();
    // No team gives badge 0 and goes on to Success. An empty result means that there is a team
    // whose badge couldn't be read: the row fails with its name set, but its badge and team flag
    // untouched.
    const std::optional<int> badge = team ? team->ReadTeamBadge() : 0;
    if (!badge) return QorviConstants::Fail;
    SetTeamBadgeIndex(*badge);
    hasTeam = team && team->NamesATeam();
    return QorviConstants::Success;
}

void MarquelUserItemDataBase::SetItemData(const ResponseItem& responseItemData) {
    data = OwnKindOf(responseItemData);
    if (!data) ReportRow(Kind(), "data is null");
}

const TeamInfo* MarquelUserItemDataBase::TeamInfo() const {
    // Finding nothing isn't remembered, so such a row searches its metadata again at the next
    // call.
    if (!teamInfo && data) teamInfo = services::TeamInfo::In(data->metaData, "Marquel");
    return teamInfo ? &*teamInfo : nullptr;
}

platform::common_db::CommonDBData* MarquelUserItemDataBase::Common() const {
    if (!common && data) common = data->MakeCommon();
    return common ? &*common : nullptr;
}

int MarquelTeamItemData::SetData(const ResponseItem& responseItemData, int newRank) {
    constexpr std::string_view kind = "MarquelTeamItemData";
    BeginSetData(kind, responseItemData, newRank);
    data = std::dynamic_pointer_cast<const TeamItemData>(responseItemData);
    if (!data) ReportRow(kind, "data is null");
    SetTeamBadgeIndex(GetMetaDataToIntSafely("badgeIndex", 0));
    return QorviConstants::Success;
}

// A missing key, or a row without data, gives the default silently. An entry is found only when
// there is data, so the error below can read the team ID.
int MarquelTeamItemData::GetMetaDataToIntSafely(std::string_view key, int defaultValue) const {
    const engine::JsonValue* const entry = data ? FindEntry(data->metaData, key) : nullptr;
    if (!entry) return defaultValue;
    if (const std::optional<int> number = ConvertToInt(*entry)) return *number;
    foundation::QorviLogger::LogError(fmt::format(
        "Marquel :: MarquelTeamItemData :: {} is no whole number / teamId : {}", key, data->teamId));
    return defaultValue;
}

}  // namespace services::marquel
