#pragma once

#include "engine/scene/component.h"
#include "game/social/team/widgets/team_screen_helper.h"

namespace engine {
class Button;
class LayoutRect;
class TextLabel;
}  // namespace engine

namespace game::troupel {

class GaugeWithText;

enum class JoinAnswer { Decline, Accept };

// How a message reaches the screen that holds it.
class IChatItemClickListener {
public:
    virtual ~IChatItemClickListener() = default;
    // With the button's place in the world.
    virtual void OnClickSendHeart(const ChatMessage& request, engine::Vec2 position) = 0;
    virtual void OnClickAnswerRequestJoin(const ChatMessage& request, JoinAnswer answer) = 0;
};

// Shows one message of the chat. It comes from the pool, so a fill sets all that it has.
class ChatMessageElement : public engine::Component {
public:
    // A member's present name, or else the one that the message came with.
    static std::string GetSenderName(const ChatMessage& message);
    // "09:05" or "3d ago", by the device's calendar.
    static std::string SendTimeText(engine::Moment sentUtc, engine::Moment nowUtc);

    // Gives its height; a fill that fails leaves the one that it has.
    float SetData(const ChatMessage& shown);
    const ChatMessage& Message() const { return message; }
    float Height() const;
    engine::LayoutRect& RectTr() const;

protected:
    virtual void SetDataImpl() = 0;
    IChatItemClickListener* Listener() const;

private:
    ChatMessage message;
};

// One that grows with its text. Its template is laid out for a single line.
class ChatTextElement : public ChatMessageElement {
public:
    engine::Vec2 SetMessageTextAndCalculateSize(const ChatMessage& measured);

protected:
    void SetDataImpl() override;

    engine::TextLabel *text = nullptr, *time = nullptr;

private:
    engine::Vec2 initialSize;
};

class TeamChatNormal final : public ChatTextElement {
public:
    void Describe(engine::Fields& fields) override;

private:
    void SetDataImpl() override;

    engine::TextLabel* userName = nullptr;
};

class TeamChatSystem final : public ChatTextElement {
public:
    void Describe(engine::Fields& fields) override;
};

class TeamChatRequestHeart final : public ChatMessageElement {
public:
    void WhenCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    void SetDataImpl() override;
    void OnClickSend();

    engine::SceneObject* trBackground = nullptr;
    engine::LayoutRect *rectTransformRoot = nullptr, *rectTransformContents = nullptr;
    engine::TextLabel* userName = nullptr;
    engine::SceneObject* helpButtonsRoot = nullptr;
    engine::Button *sendBtn = nullptr, *sendBtnDisabled = nullptr;
    GaugeWithText* gauge = nullptr;
    bool helped = false;
};

class TeamChatRequestJoin final : public ChatMessageElement {
public:
    void WhenCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    void SetDataImpl() override;
    void Answer(JoinAnswer answer);

    engine::TextLabel* userName = nullptr;
    engine::Button *declineButton = nullptr, *acceptButton = nullptr;
    bool didJoin = false;
};

}  // namespace game::troupel
