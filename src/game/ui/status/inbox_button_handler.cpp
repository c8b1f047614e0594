/*
 * Shows the number of saved hearts on a badge while the button is enabled, and turns a heart
 * reward that reaches it into an inbox mail.
 */
#include "game/ui/status/inbox_button_handler.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "game/meta/economy/lives/inbox_system.h"
#include "game/ui/status/gain/gain_item_helper.h"

namespace game {

InboxButtonHandler::InboxButtonHandler() : GainButton(GainItemHelper::InboxKey) {}

bool InboxButtonHandler::IsValidGainUI(const RewardInfo& rewardInfo) {
    return rewardInfo.itemId == ItemId::Heart;
}

void InboxButtonHandler::GainItem(const RewardInfo& rewardInfo) {
    if (IsValidGainUI(rewardInfo)) InboxSystem::AddDefault("Play");
}

void InboxButtonHandler::OnSavedHeartCountChanged(int count) {
    // At 0 the badge is hidden with its old number left in it; the next count above 0 replaces
    // that.
    badgeRoot->SetActive(count > 0);
    if (count > 0) badgeText->SetText(std::to_string(count));
}

void InboxButtonHandler::WhenEnabled() {
    GainButton::WhenEnabled();
    countChanges =
        InboxSystem::OnSavedHeartCountChanged().Add([this](int count) { OnSavedHeartCountChanged(count); });
    // The listener hears only later changes, so the present count is read once to catch up on
    // those made while the button was disabled.
    OnSavedHeartCountChanged(InboxSystem::MailCount());
}

void InboxButtonHandler::WhenDisabled() {
    GainButton::WhenDisabled();
    countChanges.Cancel();
}

void InboxButtonHandler::Describe(engine::Fields& fields) {
    GainButton::Describe(fields);
    fields.Add("badgeRoot", badgeRoot).Add("badgeText", badgeText);
}

}  // namespace game
