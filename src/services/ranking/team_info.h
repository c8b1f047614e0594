#pragma once

#include "services/ranking/player_extras.h"

namespace services {

// The team of a listed player.
class TeamInfo {
public:
    static constexpr int noBadge = -1;

    // The module, "Vantrell" or "Marquel", is named in the complaint about a missing map.
    TeamInfo(MetaData dict, std::string_view module);
    // From the entry "teamInfo" of a row's metadata; none unless that is a map.
    static std::optional<TeamInfo> In(const MetaData& rowMetaData, std::string_view module);

    // Its id is more than white space.
    bool NamesATeam() const;
    // noBadge without one, and for one that is no number.
    int TeamBadge() const { return ReadTeamBadge().value_or(noBadge); }
    // The same, but nothing for one that is no number.
    std::optional<int> ReadTeamBadge() const;

    engine::JsonValue ToJson() const;

    std::string teamId;
    std::string teamName;
    MetaData metaData;

private:
    const engine::JsonValue* GetObjectFromCoreData(std::string_view key) const;
    std::string TextOf(std::string_view key) const;

    MetaData coreData;
};

}  // namespace services
