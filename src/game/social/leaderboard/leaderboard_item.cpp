#include "game/social/leaderboard/leaderboard_item.h"

#include "engine/core/console.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/ui/image.h"
#include "foundation/diagnostics/guard.h"
#include "game/social/leaderboard/external_functions_delegate.h"
#include "game/social/ranking/ancestors.h"
#include "game/social/ranking/gamification_item_ui_informer.h"
#include "game/social/ranking/shown_level.h"
#include "platform/account/ostrane_helper.h"
#include "resources/cache/sprite_cache_helper.h"
#include "resources/pool/pool.h"
#include "ui/effects/click_sound.h"

#include <fmt/format.h>

namespace game {

using namespace engine;
using namespace services::marquel;
using Marquel::ExternalFunctionsDelegate;

namespace {

constexpr int highestShownRank = 1000;

}  // namespace

template <typename T>
T* LeaderboardItem::CreateInternal(SceneObject& parent, const LeaderboardRow& data) {
    return foundation::Guard("LeaderboardItem.CreateInternal", [&] {
        T* const item = resources::Pool::GetItem<T>(fmt::format("Marquel_{}", T::ClassName), &parent);
        if (item) item->Object().SetLocalScale(1);
        if (item && data) item->SetData(data);
        return item;
    });
}

LeaderboardItem* LeaderboardItem::Create(SceneObject& parentRT, Group groupType, const LeaderboardRow& data) {
    switch (groupType) {
        case Group::Players:
            return CreateInternal<LeaderboardPlayerItem>(parentRT, data);
        case Group::Team:
            return CreateInternal<LeaderboardTeamItem>(parentRT, data);
        case Group::Friends:
            return CreateInternal<LeaderboardFriendItem>(parentRT, data);
    }
    return nullptr;
}

void LeaderboardItem::Destroy(SceneObject& item) {
    resources::Pool::AbandonImmediate(item);
}

void LeaderboardItem::ReportBadData(std::string_view className, const LeaderboardRow& row) {
    Console::Write(ConsoleEntry::Warning, fmt::format("Marquel :: {} :: {}", className,
                                                      row ? "data is of another group" : "data is null"));
}

const GamificationItemUIInfo& LeaderboardItem::DrawRanked(TextLabel& name) {
    const bool isMine = IsMine();
    const auto& look = isMine ? GamificationItemUIInformer::Me : GamificationItemUIInformer::Other;
    bg->SetSprite(look.Bg());
    name.SetFontMaterial(isMine ? look.MainOutlineTextMaterial() : look.DefaultOutlineTextMaterial());
    name.SetTint(look.mainTextColor);
    if (rank && rankBadge) {
        rank->SetFontMaterial(look.MainOutlineTextMaterial());
        rank->SetTint(look.mainTextColor);
        GamificationItemUIInformer::SetRank(*rankBadge, *rank, data->Rank(), highestShownRank);
    }
    return look;
}

void LeaderboardItem::OnPointerClick(const PointerEvent&) {
    if (!data) return;
    const bool isMine = IsMine();
    if (!isMine && !HasTeam()) return;
    if (!isMine) ui::PlayClick();
    auto* const listener = Extensions::GetComponentInParentRecursive<ILeaderboardItemClickListener>(Object());
    if (!listener) return;
    const Vec2 pos = bg->Object().Rect()->WorldArea().Centre();
    if (isMine) return listener->OnClickMyLeaderboardItem(*data, pos);
    listener->OnClickLeaderboardItem(*data, pos);
}

void LeaderboardItem::Describe(Fields& fields) {
    fields.Add("bg", bg).Add("teamBadge", teamBadge).Add("rankBadge", rankBadge).Add("rank", rank);
}

// -- players and friends

const MarquelUserItemDataBase& LeaderboardUserItem::User() const {
    return static_cast<const MarquelUserItemDataBase&>(*Data());
}

bool LeaderboardUserItem::IsMine() const {
    return User().UserId() == platform::OstraneHelper::UserId();
}

void LeaderboardUserItem::DrawNamesAndLevel() {
    userName->SetText(User().Name());
    if (levelCount) levelCount->SetText(ShownLevel(User().Score1()));
    if (!userTeamName) return;
    const std::string teamName = User().TeamName();
    userTeamName->Object().SetActive(teamName.find_first_not_of(" \t\r\n") != std::string::npos);
    userTeamName->SetText(teamName);
}

void LeaderboardUserItem::Describe(Fields& fields) {
    LeaderboardItem::Describe(fields);
    fields.Add("userName", userName).Add("userTeamName", userTeamName).Add("levelCount", levelCount);
}

void LeaderboardPlayerItem::SetData(const LeaderboardRow& newData) {
    const auto* const player = Take<MarquelPlayerItemData>(newData, ClassName);
    if (!player) return;
    SetUi();
    const int badgeIndex = player->HasTeam() ? player->TeamBadgeIndex() : services::TeamInfo::noBadge;
    if (teamBadge) teamBadge->SetSprite(ExternalFunctionsDelegate::GetTeamBadgeSprite(badgeIndex));
    DrawNamesAndLevel();
    userName->Object().Rect()->SetAnchoredPosition({0, player->TeamName().empty() ? 5.f : 20.f});
}

void LeaderboardPlayerItem::SetUi() {
    const GamificationItemUIInfo& look = DrawRanked(*userName);
    if (userTeamName) userTeamName->SetTint(look.subTextColor);
    if (labelText) labelText->SetTint(look.subTextColor);
    if (levelCount) levelCount->SetFontMaterial(look.SubOutlineTextMaterial());
}

void LeaderboardPlayerItem::Describe(Fields& fields) {
    LeaderboardUserItem::Describe(fields);
    fields.Add("labelText", labelText);
}

void LeaderboardFriendItem::SetData(const LeaderboardRow& newData) {
    const auto* const person = Take<MarquelFriendItemData>(newData, ClassName);
    if (!person) return;
    bg->SetSprite(resources::SpriteCacheHelper::Get(IsMine() ? "team_member_you_list_bg_scale"
                                                             : "team_member_list_bg_scale"));
    DrawNamesAndLevel();
    if (!teamBadge) return;
    teamBadge->Object().SetActive(person->HasTeam());
    if (person->HasTeam())
        teamBadge->SetSprite(ExternalFunctionsDelegate::GetTeamBadgeSprite(person->TeamBadgeIndex()));
}

void LeaderboardFriendItem::SetUserName(const std::string& name) {
    userName->SetText(name);
}

void LeaderboardFriendItem::Describe(Fields& fields) {
    LeaderboardUserItem::Describe(fields);
    fields.Add("userProfile", userProfile);
}

// -- teams

void LeaderboardTeamItem::SetData(const LeaderboardRow& newData) {
    const auto* const team = Take<MarquelTeamItemData>(newData, ClassName);
    if (!team) return;
    SetUi();
    teamName->SetText(team->Name());
    capacityText->SetText(fmt::format("{}/{}", team->MemberCount(), LeaderboardDataHelper::TeamCapacity()));
    scoreText->SetText(std::to_string(team->Score()));
    if (teamBadge)
        teamBadge->SetSprite(ExternalFunctionsDelegate::GetTeamBadgeSprite(team->TeamBadgeIndex()));
}

bool LeaderboardTeamItem::IsMine() const {
    const IExternalFunctionsDelegate* const player = MarquelHelper::ExFunctions();
    return player && static_cast<const MarquelTeamItemData&>(*Data()).TeamId() == player->MyTeamId();
}

void LeaderboardTeamItem::SetUi() {
    const GamificationItemUIInfo& look = DrawRanked(*teamName);
    for (TextLabel* const label : labelTexts)
        label->SetTint(look.subTextColor);
    capacityBg->SetSprite(look.InnerBg());
    capacityText->SetTint(IsMine() ? look.subTextColor : look.mainTextColor);
    scoreText->SetFontMaterial(look.SubOutlineTextMaterial());
}

void LeaderboardTeamItem::Describe(Fields& fields) {
    LeaderboardItem::Describe(fields);
    fields.Add("teamName", teamName)
        .Add("capacityBg", capacityBg)
        .Add("capacityText", capacityText)
        .Add("scoreText", scoreText)
        .Add("labelTexts", labelTexts);
}

}  // namespace game
