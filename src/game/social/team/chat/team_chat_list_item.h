#pragma once

#include "game/social/team/chat/chat_message_elements.h"

namespace game::troupel {

// A cell of the chat's table. It holds the element that its message needs, and is as high as that.
class TeamChatListItem final : public engine::Component {
public:
    void SetData(const ChatMessage& message);
    // Gives the element back to the pool.
    void Abandon();

private:
    engine::Handle<ChatMessageElement> currElement;
    std::string currItemName;
};

}  // namespace game::troupel
