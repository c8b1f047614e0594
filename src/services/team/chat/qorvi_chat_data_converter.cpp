/*
 * Translates between the chat server's records and the game's own. Two tables pair enum values
 * with the server's text, and two lookups search them, one by text and one by value, so both
 * directions share the same pairs. ConvertChatLogDataToChatMessage uses the reading direction for
 * a whole record and copies the other fields. Nothing here keeps state, so the order of calls
 * doesn't matter.
 */
#include "services/team/chat/qorvi_chat_data_converter.h"

#include "foundation/diagnostics/assertion.h"
#include "services/team/chat/qorvi_chat_constants.h"

#include <algorithm>
#include <utility>

namespace services::team {
namespace {

using Wire = QorviChatConstants;

// The first stands for all that isn't known.
constexpr std::pair<ChatType, std::string_view> typeLetters[] = {
    {ChatType::None, Wire::UnknownMessageType},       {ChatType::Normal, Wire::NormalMessageType},
    {ChatType::System, Wire::SystemMessageType},      {ChatType::HeartRequest, Wire::HeartMessageType},
    {ChatType::JoinRequest, Wire::JoinMessageType},   {ChatType::Kicked, Wire::KickMessageType},
    {ChatType::Event, Wire::EventMessageType},        {ChatType::Gift, Wire::GiftMessageType},
    {ChatType::ItemRequest, Wire::RequestMessageType}};
// None must stay first, as in the table above: both lookups take the first entry when they find no
// match.
constexpr std::pair<ChatSubType, std::string_view> subTypeWords[] = {
    {ChatSubType::None, Wire::DefaultSubType},          {ChatSubType::Join, Wire::JoinSubType},
    {ChatSubType::Leave, Wire::LeaveSubType},           {ChatSubType::Kicked, Wire::KickedSubType},
    {ChatSubType::AcceptJoin, Wire::AcceptJoinSubType}, {ChatSubType::Promote, Wire::PromoteSubType},
    {ChatSubType::Demote, Wire::DemoteSubType},         {ChatSubType::Premium, Wire::PremiumSubType},
    {ChatSubType::ItemRequest, Wire::RequestSubType}};

// Searches by the second half of the pairs and returns the first half. "g" yields ChatType::Gift;
// "x" is in no pair, so the first entry's None comes back.
auto ValueIn(const auto& vocabulary, std::string_view text) {
    const auto found = std::ranges::find(vocabulary, text, [](const auto& entry) { return entry.second; });
    return (found == std::end(vocabulary) ? std::begin(vocabulary) : found)->first;
}

// The same search by enum value: ChatType::Gift yields "g". A value without a pair is written as
// the first entry's text, so a new enum value needs its pair before it is sent.
template <typename Enum>
std::string TextIn(const auto& vocabulary, Enum value) {
    const auto found = std::ranges::find(vocabulary, value, [](const auto& entry) { return entry.first; });
    return std::string((found == std::end(vocabulary) ? std::begin(vocabulary) : found)->second);
}

}  // namespace

ChatMessage QorviChatDataConverter::ConvertChatLogDataToChatMessage(const ChatLogData& data) {
    ChatMessage message;
    message.Type = ConvertChatTypeStringToChatType(data.type);
    message.SubType = ConvertChatSubTypeStringToChatSubType(data.subType);
    // The result isn't used, so a record with an unknown letter is reported and still converted,
    // with None as its type.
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
    // The fields below are filled for item requests alone. For other types they keep ChatMessage's
    // defaults, so look at Type before reading them.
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
    return ValueIn(typeLetters, letter);
}

ChatSubType QorviChatDataConverter::ConvertChatSubTypeStringToChatSubType(std::string_view word) {
    return ValueIn(subTypeWords, word);
}

std::string QorviChatDataConverter::ConvertChatTypeToChatTypeString(ChatType type) {
    return TextIn(typeLetters, type);
}

std::string QorviChatDataConverter::ConvertChatSubTypeToChatSubTypeString(ChatSubType subType) {
    return TextIn(subTypeWords, subType);
}

}  // namespace services::team
