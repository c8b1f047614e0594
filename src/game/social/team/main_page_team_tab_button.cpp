/*
 * Keeps the title and the two badges of the team tab in step with the chat, the player's team
 * data, the connection and the heart counts. Initialize sets the first state, and the listeners
 * added in WhenEnabled count anew at their events, so no number is carried from one event to the
 * next. At most one badge shows, and the first goes before the second.
 */
#include "game/social/team/main_page_team_tab_button.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "game/meta/economy/lives/inbox_system.h"
#include "game/social/team/chat/team_chat_ui.h"
#include "game/social/team/team_tab.h"

#include <algorithm>

namespace game {

using troupel::Teams;

void MainPageTeamTabButton::Initialize(int tabIndex, ui::TabSwiper& swiper) {
    MainPageTabButton::Initialize(tabIndex, swiper);
    HideBadges();
    // The page is new at each arrival, and the chat is not.
    SetTitle();
    // Without a connection the badges stay as HideBadges left them.
    if (Teams().IsConnected()) RefreshBadgeCountText();
}

void MainPageTeamTabButton::WhenEnabled() {
    // The event's own value is ignored, because the counts are taken from Teams() each time.
    const auto refresh = [this](const auto&) { RefreshBadgeCountText(); };
    listeners.push_back(Teams().OnMyChatValueChanged.AddListener(refresh));
    listeners.push_back(Teams().OnMyDataValueChanged.AddListener([this](const auto&...) { SetTitle(); }));
    listeners.push_back(Teams().OnConnectionChanged.AddListener(
        [this](bool connected) { connected ? RefreshBadgeCountText() : HideBadges(); }));
    listeners.push_back(InboxSystem::OnSavedHeartCountChanged().Add(refresh));
    listeners.push_back(InboxSystem::OnCheatHeartCountChanged().Add(refresh));
}

void MainPageTeamTabButton::SetTitle() {
    titleText->SetText(TeamTab::Title());
    if (!Teams().HasTeam()) HideBadges();
}

void MainPageTeamTabButton::HideBadges() {
    for (engine::SceneObject* badge : badges)
        badge->SetActive(false);
}

void MainPageTeamTabButton::RefreshBadgeCountText() {
    using troupel::ChatType;
    // Returns without touching the badges; after a lost team it is SetTitle that hides them.
    if (Teams().Chats().empty() || !Teams().HasTeam()) return;
    const services::team::User me = Teams().MyData();
    // Starts at 1 while the heart system is on and nothing is cooling down. A leader with two join
    // requests then gets 3.
    int own = Teams().GetTroupel()->EnableHeartSystem() && !troupel::TeamChatUI::IsCoolingDown() ? 1 : 0;
    int teammates = 0;
    for (const troupel::ChatMessage& message : Teams().Chats()) {
        if (message.Type == ChatType::JoinRequest && me.Rank == troupel::MemberRank::Leader) ++own;
        // A request drops out of the count once the player's id is in its sender list, and his own
        // is not counted.
        if (message.Type == ChatType::HeartRequest && message.SenderId != me.UId &&
            std::ranges::count(message.HeartSenderIdList, me.UId) == 0)
            ++teammates;
    }
    badges.at(0)->SetActive(own > 0);
    // With own at 1 and four teammates waiting, only the first badge shows, with "1".
    badges.at(1)->SetActive(own == 0 && teammates > 0);
    badgeTexts.at(0)->SetText(std::to_string(own));
    badgeTexts.at(1)->SetText(std::to_string(teammates));
}

void MainPageTeamTabButton::Describe(engine::Fields& fields) {
    MainPageTabButton::Describe(fields);
    fields.Add("badges", badges).Add("badgeTexts", badgeTexts);
}

}  // namespace game
