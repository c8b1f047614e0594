/*
 * Shows one mail of the inbox list, and the badge with the number of mails. A click on a MailItem
 * goes to the handler that Initialize was given, while MailCount listens for changes of the count
 * as long as it is enabled.
 */
#include "game/meta/economy/screens/mail_views.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "game/meta/economy/lives/inbox_system.h"

namespace game {

void MailItem::Initialize(const MailItemContents& contents, std::function<void()> onGet) {
    titleText->SetText(contents.title);
    description->SetText("from : " + contents.sentFrom);
    // Replaces the handler of the mail that a reused cell showed before.
    onClickGet = std::move(onGet);
}

void MailItem::OnClickGet() const {
    // A copy, for the handler sends this cell back to its pool.
    if (const std::function<void()> handler = onClickGet) handler();
}

engine::Vec3 MailItem::GetHeartPos() const {
    return heartPos->WorldPosition();
}

void MailItem::Describe(engine::Fields& fields) {
    fields.Add("titleText", titleText)
        .Add("description", description)
        .Add("heartPos", heartPos)
        .Operation("OnClickGet", [this] { OnClickGet(); });
}

void MailCount::RefreshBadgeCountText() {
    RefreshBadgeCountText(InboxSystem::MailCount());
}

void MailCount::RefreshBadgeCountText(int count) {
    mailRoot->SetActive(count > 0);
    mailCountText->SetText(std::to_string(count));
}

void MailCount::WhenEnabled() {
    const auto show = [this](int count) { RefreshBadgeCountText(count); };
    // The events bring their own count; the refresh at the end asks InboxSystem for the one to
    // start with.
    subscriptions = {InboxSystem::OnSavedHeartCountChanged().Add(show),
                     InboxSystem::OnCheatHeartCountChanged().Add(show)};
    RefreshBadgeCountText();
}

void MailCount::Describe(engine::Fields& fields) {
    fields.Add("mailRoot", mailRoot).Add("mailCountText", mailCountText);
}

}  // namespace game
