#pragma once

#include "engine/core/moment.h"
#include "engine/core/ordered_map.h"
#include "platform/common_db/common_db_data.h"

#include <string>
#include <string_view>
#include <vector>

// What the game knows of teams. All are values; a text or a list that the servers left out is empty.

namespace services::team {

using TextMap = engine::OrderedMap<std::string, std::string>;

// Those above Awaiting belong to a team.
enum class MemberRank { None, Awaiting, Member, CoLeader, Leader };
constexpr std::string_view EnumNames(MemberRank) {
    return "None, Awaiting, Member, CoLeader, Leader";
}

enum class ChatType { None, Normal, System, HeartRequest, JoinRequest, Kicked, Event, Gift, ItemRequest };
// Such a text is kept from children whose chat is off, and not taken from who may not write.
constexpr bool IsWrittenByPlayers(ChatType type) {
    switch (type) {
        case ChatType::Normal:
            return true;
        // In the words of a game.
        case ChatType::None:
        case ChatType::System:
        case ChatType::HeartRequest:
        case ChatType::JoinRequest:
        case ChatType::Kicked:
        case ChatType::Event:
        case ChatType::Gift:
        case ChatType::ItemRequest:
            return false;
    }
    return false;
}
// What a system message tells of.
enum class ChatSubType { None, Join, Leave, Kicked, AcceptJoin, Promote, Demote, Premium, ItemRequest };

enum class SocketStatusEvent { Connected, Disconnected, Reconnected };
constexpr std::string_view EnumNames(SocketStatusEvent) {
    return "Connected, Disconnected, Reconnected";
}

// Yes: ask the server although the answer seems to be known.
enum class Force { No, Yes };

// The keys of a team's and of a member's metadata; each holds a whole number.
inline constexpr const char* badgeIndexKey = "badgeIndex";
inline constexpr const char* helpCountKey = "helpCount";

struct TeamMember {
    int HelpCount = 0;  // lives sent to teammates
    std::string UserId;
    std::string UserName;
    int Level = 0;
    int Crown = 0;
    std::string TeamId;
    MemberRank Rank = MemberRank::None;
    std::vector<std::string> PendingTeamList;
    TextMap MetaData;
    platform::common_db::CommonDBData Common;
};

struct Team {
    std::string ToString() const;

    std::string UId;
    std::string Name;
    int BadgeIndex = 0;
    std::string Description;
    int MinLevel = 0;
    bool IsClosed = false;  // it takes requests instead of joins
    int MaxMemberCount = 0;
    int CurrentMemberCount = 0;
    engine::OrderedMap<std::string, TeamMember> Members;  // by user id; empty in lists of teams
    std::vector<std::string> BlackList;
    TextMap MetaData;
    std::string Country;
};

struct TeamId {
    std::string value;
};

struct TeamList {
    std::vector<Team> Teams;
};

// The player himself.
struct User {
    std::string ToString() const;

    std::string Name;
    std::string UId;
    std::string TeamId;
    MemberRank Rank = MemberRank::None;
    int Level = 0;
    int Crown = 0;
    int HelpCount = 0;
    std::string Locale;
};

struct ChatMessage {
    engine::Moment SendTime;  // UTC
    std::string UId;
    std::string SenderId;
    std::string TeamId;
    std::string Sender;
    std::string Message;
    ChatType Type = ChatType::None;
    ChatSubType SubType = ChatSubType::None;
    std::vector<std::string> HeartSenderIdList;

    std::string GiftId;
    bool CanReceiveReward = false;
    engine::OrderedMap<std::string, int> Reward;

    // Of an item request.
    int goalCount = 0;
    int currentCount = 0;
    std::string itemId;
    int itemIndex = 0;
    engine::Moment expiredAt;
    std::vector<std::string> contributors;

    std::string Extra;
};

// A life from a teammate. One that arrives while the player is connected has only the name.
struct Heart {
    std::string Id;
    std::string SenderUserId;
    std::string SenderName;
};

}  // namespace services::team
