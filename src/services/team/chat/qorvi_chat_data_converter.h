#pragma once

#include "services/team/chat/received_records.h"
#include "services/team/team_records.h"

namespace services::team {

// Between the chat server's letters, words and records and ours. What isn't known is None.
class QorviChatDataConverter {
public:
    static ChatMessage ConvertChatLogDataToChatMessage(const ChatLogData& data);
    static ChatType ConvertChatTypeStringToChatType(std::string_view letter);
    static ChatSubType ConvertChatSubTypeStringToChatSubType(std::string_view word);
    static std::string ConvertChatTypeToChatTypeString(ChatType type);
    static std::string ConvertChatSubTypeToChatSubTypeString(ChatSubType subType);
};

}  // namespace services::team
