/*
 * Draws the rows of the rush's ranking and ties its table to DazeziDedaHelper. For each row, Draw
 * sets the colours by whether it is the player's own, then the chest by rank, then the badge and
 * the place of the name. The table view takes the season's state and the player's data from the
 * helper.
 */
#include "game/social/rush/rush_table_view.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "game/social/ranking/gamification_item_ui_informer.h"
#include "game/social/rush/dazezi_deda_helper.h"
#include "game/social/rush/rank_chest.h"
#include "game/social/rush/vantrell_rush_helper.h"
#include "game/ui/bubbles/bubble_helper.h"

#include <fmt/format.h>

namespace game {

void RushItem::PlayClickSound() const {
    Rush::ExternalFunctionsDelegate::PlayButtonClickSound();
}

void RushItem::Draw(const CompetitionItemData& data) {
    SetUI(data.IsMine());
    SetRewardChest(data.Rank());
    teamBadge->SetSprite(Rush::ExternalFunctionsDelegate::GetTeamBadgeSprite(data));
    // Beside a team name that is switched on, the user name sits at 18 to make room; without one
    // it sits at 5. The team name must have been switched before this line.
    userName->Object().Rect()->SetAnchoredPosition({0, userTeamName->Object().IsSwitchedOn() ? 18.f : 5.f});
}

void RushItem::SetUI(bool isMe) {
    const GamificationItemUIInfo& look =
        isMe ? GamificationItemUIInformer::Me : GamificationItemUIInformer::Other;
    bg->SetSprite(look.Bg());
    innerBg->SetSprite(look.InnerBg());
    rank->SetFontMaterial(look.MainOutlineTextMaterial());
    rank->SetTint(look.mainTextColor);
    userName->SetFontMaterial(isMe ? look.MainOutlineTextMaterial() : look.DefaultOutlineTextMaterial());
    userName->SetTint(look.mainTextColor);
    userTeamName->SetTint(look.subTextColor);
    // The reverse of the names: the player's own score takes the sub colour, the others' the main
    // one.
    score->SetTint(isMe ? look.subTextColor : look.mainTextColor);
}

void RushItem::SetRewardChest(int rankValue) {
    const DazeziDedaHelper& rush = DazeziDedaHelper::Instance();
    const std::string rankKey = std::to_string(rankValue);
    // Ranks below 1 and ranks without a reward get an inactive chest. Init is called even so,
    // because a row drawn earlier with a reward would otherwise keep its chest.
    if (rankValue < 1 || !rush.CanGetReward(rankKey)) return rewardChest->Init({.isActive = false});
    // Full scale here, whereas the picture above the table uses 0.8 for its bubble.
    rewardChest->Init(RankChest(rankValue, rush.GetSmallRewardChestSpriteName(rankKey), 1));
    rewardChest->Object().SetName(fmt::format("{0}_{1}", "SmallRewardChest", rankValue));
}

void RushItem::Describe(engine::Fields& fields) {
    VantrellRushItem::Describe(fields);
    fields.Add("innerBg", innerBg).Add("rewardChest", rewardChest);
}

void RushItemCreator::Destroy(engine::SceneObject& item) const {
    BubbleHelper::Instance().UnInit();
    VantrellRushItemCreator::Destroy(item);
}

bool RushTableView::IsSeasonEnd() const {
    return DazeziDedaHelper::IsSeasonEnd();
}

vantrell::SharedMyData RushTableView::MyData() const {
    return DazeziDedaHelper::MyData();
}

}  // namespace game
