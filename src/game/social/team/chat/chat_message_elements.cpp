#include "game/social/team/chat/chat_message_elements.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/ui/button.h"
#include "foundation/diagnostics/guard.h"
#include "game/social/ranking/ancestors.h"
#include "game/social/team/widgets/gauges.h"
#include "game/ui/widgets/scene/extensions.h"
#include "platform/time/server_time.h"

#include <algorithm>

#include <fmt/format.h>

namespace game::troupel {

using namespace engine;

std::string ChatMessageElement::GetSenderName(const ChatMessage& message) {
    for (const auto& [id, member] : Teams().TeamData().Members) {
        if (id == message.SenderId) return ShownText(member.UserName);
    }
    return ShownText(message.Sender);
}

std::string ChatMessageElement::SendTimeText(Moment sentUtc, Moment nowUtc) {
    const DateTime sent = sentUtc.ToLocal();
    const auto days =
        std::chrono::floor<std::chrono::days>(nowUtc.ToLocal().Midnight() - sent.Midnight()).count();
    if (days > 0) return fmt::format("{}d ago", days);
    const std::chrono::hh_mm_ss clock(sent.TimeOfDay());
    return fmt::format("{:02}:{:02}", clock.hours().count(), clock.minutes().count());
}

float ChatMessageElement::SetData(const ChatMessage& shown) {
    message = shown;
    foundation::Guard("ChatMessageElement.SetData", [this] { SetDataImpl(); });
    return Height();
}

float ChatMessageElement::Height() const {
    return RectTr().Size().y;
}

LayoutRect& ChatMessageElement::RectTr() const {
    return *Object().Rect();
}

IChatItemClickListener* ChatMessageElement::Listener() const {
    return Extensions::GetComponentInParentRecursive<IChatItemClickListener>(Object());
}

// -- texts

Vec2 ChatTextElement::SetMessageTextAndCalculateSize(const ChatMessage& measured) {
    if (initialSize == Vec2()) initialSize = RectTr().Size();
    text->SetText(ShownText(measured.Message));
    const float textHeight = std::max(text->PreferredHeight(), text->Style().size);
    RectTransformExtensions::SetHeight(*text->Object().Rect(), textHeight);
    return {initialSize.x, initialSize.y - text->Style().size + textHeight};
}

void ChatTextElement::SetDataImpl() {
    time->SetText(SendTimeText(Message().SendTime, platform::ServerTime::Instance().GetServerTime()));
    RectTr().SetSize(SetMessageTextAndCalculateSize(Message()));
}

void TeamChatNormal::SetDataImpl() {
    userName->SetText(GetSenderName(Message()));
    ChatTextElement::SetDataImpl();
}

void TeamChatNormal::Describe(Fields& fields) {
    fields.Add("userName", userName).Add("msg", text).Add("sendTime", time);
}

void TeamChatSystem::Describe(Fields& fields) {
    fields.Add("title", text).Add("msg", time);
}

// -- requests

void TeamChatRequestHeart::WhenCreated() {
    sendBtn->AddListener([this] { OnClickSend(); });
    sendBtnDisabled->AddListener([] { Toast("You already helped\nthis team member."); });
}

void TeamChatRequestHeart::SetDataImpl() {
    const std::string me = Teams().MyData().UId;
    const std::vector<std::string>& helpers = Message().HeartSenderIdList;
    const bool isMine = Message().SenderId == me;
    helped = std::ranges::count(helpers, me) > 0;

    userName->SetText(GetSenderName(Message()));
    trBackground->SetLocalScale({isMine ? -1.0f : 1.0f, 1, 1});
    Extensions::SetLeft(*rectTransformRoot, isMine ? -25 : 0);
    Extensions::SetRight(*rectTransformRoot, isMine ? 25 : 0);
    Extensions::SetLeft(*rectTransformContents, isMine ? 80 : 0);
    helpButtonsRoot->SetActive(!isMine);
    sendBtn->Object().SetActive(!helped);
    sendBtnDisabled->Object().SetActive(helped);
    gauge->UpdateGauge(static_cast<int>(helpers.size()), TeamDBController::heartsPerRequest,
                       Filling::Instant);
}

void TeamChatRequestHeart::OnClickSend() {
    if (std::exchange(helped, true) || !Listener()) return;
    Listener()->OnClickSendHeart(Message(), sendBtn->Object().WorldPosition().Flat());
}

void TeamChatRequestHeart::Describe(Fields& fields) {
    fields.Add("trBackground", trBackground)
        .Add("rectTransformRoot", rectTransformRoot)
        .Add("rectTransformContents", rectTransformContents)
        .Add("userName", userName)
        .Add("helpButtonsRoot", helpButtonsRoot)
        .Add("sendBtn", sendBtn)
        .Add("sendBtnDisabled", sendBtnDisabled)
        .Add("gauge", gauge);
}

void TeamChatRequestJoin::WhenCreated() {
    declineButton->AddListener([this] { Answer(JoinAnswer::Decline); });
    acceptButton->AddListener([this] { Answer(JoinAnswer::Accept); });
}

void TeamChatRequestJoin::SetDataImpl() {
    userName->SetText(ShownText(Message().Sender));
    didJoin = false;
}

void TeamChatRequestJoin::Answer(JoinAnswer answer) {
    if (answer == JoinAnswer::Accept && std::exchange(didJoin, true)) return;
    if (Listener()) Listener()->OnClickAnswerRequestJoin(Message(), answer);
}

void TeamChatRequestJoin::Describe(Fields& fields) {
    fields.Add("userName", userName).Add("declineButton", declineButton).Add("acceptButton", acceptButton);
}

}  // namespace game::troupel
