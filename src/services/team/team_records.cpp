#include "services/team/team_records.h"

#include "engine/core/enum_names.h"
#include "services/team/operations.h"

#include <fmt/format.h>

namespace services::team {

std::string Team::ToString() const {
    return fmt::format(
        "Team UId:{}, Name:{}, BadgeIndex:{}, Description:{}, MinLevel:{}, IsClosed:{}, "
        "MaxMemberCount:{}, CurrentMemberCount:{}",
        UId, Name, BadgeIndex, Description, MinLevel, TrueOrFalse(IsClosed), MaxMemberCount,
        CurrentMemberCount);
}

std::string User::ToString() const {
    return fmt::format("User[Name:{}, rank:{}, teamId:{}, score1:{}, score2:{}", Name, engine::EnumName(Rank),
                       TeamId, Level, Crown);
}

}  // namespace services::team
