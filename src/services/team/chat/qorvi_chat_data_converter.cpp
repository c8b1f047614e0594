#include "services/team/chat/qorvi_chat_data_converter.h"

#include "foundation/diagnostics/assertion.h"
#include "services/team/chat/qorvi_chat_constants.h"

#include <algorithm>
#include <array>

namespace services::team {
namespace {

using Wire = QorviChatConstants;
// In the order of an enumeration's values.
using Vocabulary = std::array<std::string_view, 9>;

constexpr Vocabulary typeLetters{Wire::UnknownMessageType, Wire::NormalMessageType, Wire::SystemMessageType,
                                 Wire::HeartMessageType,   Wire::JoinMessageType,   Wire::KickMessageType,
                                 Wire::EventMessageType,   Wire::GiftMessageType,   Wire::RequestMessageType};
constexpr Vocabulary subTypeWords{Wire::DefaultSubType, Wire::JoinSubType,       Wire::LeaveSubType,
                                  Wire::KickedSubType,  Wire::AcceptJoinSubType, Wire::PromoteSubType,
                                  Wire::DemoteSubType,  Wire::PremiumSubType,    Wire::RequestSubType};

template <typename Enum>
Enum ValueIn(const Vocabulary& vocabulary, std::string_view text) {
    const auto found = std::ranges::find(vocabulary, text);
    return found == vocabulary.end() ? Enum::None : static_cast<Enum>(found - vocabulary.begin());
}

template <typename Enum>
std::string TextIn(const Vocabulary& vocabulary, Enum value) {
    const auto place = static_cast<size_t>(value);
    return std::string(vocabulary[place < vocabulary.size() ? place : 0]);
}

}  // namespace

ChatMessage QorviChatDataConverter::ConvertChatLogDataToChatMessage(const ChatLogData& data) {
    ChatMessage message;
    message.Type = ConvertChatTypeStringToChatType(data.type);
    message.SubType = ConvertChatSubTypeStringToChatSubType(data.subType);
    foundation::Assertion::Check(
        message.Type != ChatType::None,
        "QorviChatDataConverter :: ConvertChatLogDataToChatMessage : ChatType is not expected type");
    message.SendTime = data.createdAt;
    message.UId = data._id;
    message.SenderId = data.userId;
    message.TeamId = data.teamId;
    message.Sender = data.userName;
    message.Message = data.context;
    message.HeartSenderIdList = data.senders;
    message.GiftId = data.giftId;
    message.CanReceiveReward = data.canReceiveReward;
    message.Reward = data.reward;
    message.Extra = data.extra;
    if (message.Type != ChatType::ItemRequest) return message;

    message.goalCount = data.requestData.goalCount;
    message.currentCount = data.requestData.currentCount;
    message.itemId = data.requestData.requestInfo.id;
    message.itemIndex = data.requestData.requestInfo.index;
    message.expiredAt = data.expiredAt;
    message.contributors = data.requestData.contributors;
    return message;
}

ChatType QorviChatDataConverter::ConvertChatTypeStringToChatType(std::string_view letter) {
    return ValueIn<ChatType>(typeLetters, letter);
}

ChatSubType QorviChatDataConverter::ConvertChatSubTypeStringToChatSubType(std::string_view word) {
    return ValueIn<ChatSubType>(subTypeWords, word);
}

std::string QorviChatDataConverter::ConvertChatTypeToChatTypeString(ChatType type) {
    return TextIn(typeLetters, type);
}

std::string QorviChatDataConverter::ConvertChatSubTypeToChatSubTypeString(ChatSubType subType) {
    return TextIn(subTypeWords, subType);
}

}  // namespace services::team
