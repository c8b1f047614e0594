#include "game/social/team/chat/team_chat_list_item.h"

#include "engine/scene/layout_rect.h"
#include "game/ui/widgets/scene/extensions.h"
#include "resources/pool/pool.h"

namespace game::troupel {

namespace {

const char* ElementNameFor(ChatType type, bool isMine) {
    switch (type) {
        case ChatType::Normal:
            return isMine ? "Troupel_ChatNormal_Me" : "Troupel_ChatNormal_Other";
        case ChatType::HeartRequest:
            return "Troupel_ChatHeartRequest";
        case ChatType::JoinRequest:
            return "Troupel_ChatJoinRequest";
        default:
            return "Troupel_ChatSystem";
    }
}

}  // namespace

void TeamChatListItem::SetData(const ChatMessage& message) {
    const bool isMine = message.SenderId == Teams().MyData().UId;
    const std::string itemName = ElementNameFor(message.Type, isMine);
    if (std::exchange(currItemName, itemName) != itemName) Abandon();
    if (!currElement) currElement = resources::Pool::GetItem<ChatMessageElement>(itemName, &Object());
    const float shift = message.Type != ChatType::HeartRequest ? 0 : isMine ? 15 : -10;
    currElement->Object().SetLocalScale(1);
    currElement->RectTr().SetAnchoredPosition({shift, 0});
    RectTransformExtensions::SetHeight(*Object().Rect(), currElement->SetData(message));
}

void TeamChatListItem::Abandon() {
    if (currElement) resources::Pool::AbandonImmediate(currElement->Object());
    currElement = nullptr;
}

}  // namespace game::troupel
