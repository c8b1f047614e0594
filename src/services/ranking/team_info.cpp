/*
 * Takes a player's team out of the row's metadata and writes it as JSON again. The constructor
 * keeps the whole map in coreData and draws the id, the name and the nested metadata from it; the
 * badge is looked up in that metadata at each request.
 */
#include "services/ranking/team_info.h"

#include "engine/core/encoding/utf8.h"
#include "foundation/diagnostics/assertion.h"
#include "foundation/diagnostics/qorvi_logger.h"

namespace services {

using engine::JsonValue;
using foundation::QorviLogger;

TeamInfo::TeamInfo(MetaData dict, std::string_view module) : coreData(std::move(dict)) {
    if (!coreData)
        foundation::Assertion::Check(false,
                                     std::string(module) + " :: TeamInfo :: constructor :: dict is null");
    // Without a map the lookups find nothing, so the id and the name become empty and metaData
    // stays unset.
    teamId = TextOf("teamId");
    teamName = TextOf("teamName");
    const JsonValue* const extras = GetObjectFromCoreData("metaData");
    if (extras && extras->IsObject()) metaData = extras->Members();
}

std::optional<TeamInfo> TeamInfo::In(const MetaData& rowMetaData, std::string_view module) {
    const JsonValue* const entry = FindEntry(rowMetaData, "teamInfo");
    if (!entry || !entry->IsObject()) return std::nullopt;
    return TeamInfo(entry->Members(), module);
}

bool TeamInfo::NamesATeam() const {
    return !engine::Trim(teamId).empty();
}

// Three outcomes: noBadge if there is no entry, nothing if it can't be converted, else the number.
// So 2.5 gives 2, while a JSON null gives nothing and a warning.
std::optional<int> TeamInfo::ReadTeamBadge() const {
    if (!metaData) return noBadge;
    const JsonValue* const entry = FindEntry(metaData, "badgeIndex");
    if (!entry) {
        QorviLogger::Log("TeamInfo :: badgeIndex not found");
        return noBadge;
    }
    const std::optional<int> badge = ConvertToInt(*entry);
    if (!badge) QorviLogger::LogWarning("TeamInfo :: badgeIndex is no whole number / teamId : " + teamId);
    return badge;
}

// Other entries of coreData are left out. The badge is derived anew, so writing may log.
JsonValue TeamInfo::ToJson() const {
    return engine::JsonObject{{"teamId", teamId},
                              {"teamName", teamName},
                              {"metaData", engine::ToJson(metaData)},
                              {"teamBadge", TeamBadge()}};
}

// Whatever its name says, the value can be of any kind; callers check that themselves.
const JsonValue* TeamInfo::GetObjectFromCoreData(std::string_view key) const {
    return FindEntry(coreData, key);
}

std::string TeamInfo::TextOf(std::string_view key) const {
    const JsonValue* const value = GetObjectFromCoreData(key);
    if (!value || value->IsNull()) return "";
    // An id sent as a number is turned into text instead of being lost.
    return value->IsText() ? value->AsText() : value->ToText();
}

}  // namespace services
