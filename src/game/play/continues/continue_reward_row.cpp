/*
 * Shows an offer's bonus pieces in one of two layouts, chosen by the number of rewards.
 * ContinuePopupRewardDrawerHolder activates the fitting one and hands it the list; both then fill
 * their drawers in order through DrawBonusPieces. The first layout also hides the drawers it
 * doesn't need and scales itself to the length of the row.
 */
#include "game/play/continues/continue_reward_row.h"

#include "engine/scene/fields.h"

#include <array>

namespace game {
namespace {

// Gives the number of drawers that it has filled.
size_t DrawBonusPieces(const std::vector<RewardDrawer*>& drawers, const std::vector<RewardInfo>& infos,
                       RewardDrawer::TextType textType, RewardDrawer::RibbonType ribbonType,
                       RewardDrawer::GlowType glowType) {
    size_t filled = 0;
    for (const RewardInfo& info : infos) {
        // The placeholder for the moves takes no drawer, and pieces beyond the last drawer are
        // dropped, so filled stays a valid index below.
        if (info.type == RewardType::ETC || filled == drawers.size()) continue;
        drawers[filled]->SetActive(true);
        drawers[filled++]->Init(info, textType, ribbonType, glowType);
    }
    return filled;
}

}  // namespace

void ContinuePopupRewardDrawerHolderElement1::SetDrawers(const std::vector<RewardInfo>& infos,
                                                         RewardDrawer::TextType textType,
                                                         RewardDrawer::RibbonType ribbonType,
                                                         RewardDrawer::GlowType glowType) {
    const std::vector<RewardDrawer*>& drawers = GetAllDrawers();
    const size_t filled = DrawBonusPieces(drawers, infos, textType, ribbonType, glowType);
    for (size_t i = 0; i < drawers.size(); ++i) {
        // One plus goes with each filled drawer, so there must be at least as many icons as
        // drawers.
        plusIcons.at(i)->SetActive(i < filled);
        drawers[i]->SetActive(i < filled);
        drawers[i]->CachedTransform().SetLocalScale(1.2f);
    }
    constexpr std::array scaleByLength{1.f, 0.95f, 0.9f, 0.8f, 0.65f};
    // The size counts the placeholder too: one piece makes 2 entries and scale 0.9, three make 4
    // and 0.65. Longer lists would run past the table and get 1.
    Object().SetLocalScale(infos.size() < scaleByLength.size() ? scaleByLength[infos.size()] : 1.f);
}

void ContinuePopupRewardDrawerHolderElement1::Describe(engine::Fields& fields) {
    RewardDrawerHolder::Describe(fields);
    fields.Add("plusIcons", plusIcons);
}

void ContinuePopupRewardDrawerHolderElement2::SetDrawers(const std::vector<RewardInfo>& infos,
                                                         RewardDrawer::TextType textType,
                                                         RewardDrawer::RibbonType ribbonType,
                                                         RewardDrawer::GlowType glowType) {
    DrawBonusPieces(GetAllDrawers(), infos, textType, ribbonType, glowType);
}

void ContinuePopupRewardDrawerHolder::SetDrawers(const std::vector<RewardInfo>& infos) {
    // Five entries are the placeholder and four pieces, as in the last row of the offers. Shorter
    // lists go to element1, which adapts to their length.
    RewardDrawerHolder* const layout = infos.size() == 5 ? element2 : element1;
    for (RewardDrawerHolder* element : {element1, element2})
        element->Object().SetActive(element == layout);
    layout->SetDrawers(infos, RewardDrawer::TextType::NoText, RewardDrawer::RibbonType::None,
                       RewardDrawer::GlowType::None);
}

void ContinuePopupRewardDrawerHolder::Describe(engine::Fields& fields) {
    fields.Add("element1", element1).Add("element2", element2);
}

}  // namespace game
