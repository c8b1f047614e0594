/*
 * Fills a chest popup from its RewardChestData: the chest's sprites, then the reward drawers, then
 * the animation that fits the number of drawers filled. A tap on the curtain ends in OnClickClaim,
 * which closes the popup with the rewards as its result. Derived chests change the sound, the
 * claim or the filling by overriding the virtual methods.
 */
#include "game/ui/rewards/reward_chest_popup.h"

#include "engine/graphics/sprite_library.h"
#include "engine/motion/animator.h"
#include "engine/scene/fields.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "foundation/diagnostics/debugger.h"
#include "game/ui/rewards/reward_drawer_holder.h"
#include "game/ui/widgets/animator_constant.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"
#include "ui/popup/popup_manager.h"

#include <algorithm>

namespace game {

using namespace engine;
using foundation::Debugger;

void RewardChestPopup::OnWillEnter(const ui::AnyValue& param) {
    // A parameter of another type leaves the data already held in place. Only when there is none
    // at all does the popup warn and stay unfilled.
    if (const auto* data = param.As<RewardChestData>()) rewardChestData = *data;
    if (!rewardChestData) return Debugger::Warning(GetName() + " was opened without a RewardChestData");
    SetChest();
    SetRewards();
    AnimateChest();
}

void RewardChestPopup::SetChest() {
    SetPiece(headChestImage, rewardChestData->headSpriteName);
    SetPiece(bodyChestImage, rewardChestData->bodySpriteName);
    SetPiece(headOpenChestImage, rewardChestData->headOpenSpriteName);
}

// The atlas is asked only when the sprite cache is switched off; without an atlas the image then
// stays as it is.
void RewardChestPopup::SetPiece(Image* image, const std::string& spriteName) const {
    if (spriteName.empty() || !image) return;
    if (isUseSpriteCacheHelper) {
        image->SetSprite(resources::SpriteCacheHelper::Get(spriteName));
    } else if (chestAtlas) {
        image->SetSprite(chestAtlas->Find(spriteName));
    }
}

// Limits both the filling and the animation, so that they agree: 6 rewards for 4 drawers give 4.
size_t RewardChestPopup::ShownCount() const {
    return std::min(rewardChestData->rewardInfos.size(), rewardDrawers.size());
}

void RewardChestPopup::SetRewards() {
    const std::vector<RewardInfo>& rewardInfos = rewardChestData->rewardInfos;
    for (size_t i = 0; i < ShownCount(); ++i) {
        rewardDrawers[i]->Init(rewardInfos[i], RewardDrawer::TextType::NoTextWhenCount1,
                               RewardDrawer::RibbonType::OnlyTimerReward, RewardDrawer::GlowType::Show);
    }
    ReportRewardsBeyond(rewardDrawers.size(), rewardInfos);
}

void RewardChestPopup::AnimateChest() {
    // NumDict needs an entry for each count from 0 up to the number of drawers.
    chestAnimator->Play(AnimatorConstant::NumDict.at(static_cast<int>(ShownCount())));
    titleAnimator->Play(AnimatorConstant::On);
}

void RewardChestPopup::OnClickClaim() {
    ui::PopupManager::Close(rewardChestData ? ui::AnyValue(rewardChestData->rewardInfos) : ui::AnyValue());
}

void RewardChestPopup::PlayOpenChestSound() const {
    SFXSoundIntervalHelper::Play(OpenSound());
}

void RewardChestPopup::WhenCreated() {
    // Cleared first so that one tap claims once. The lambda calls the virtual method, so an
    // override is reached too.
    curtain->RemoveAllListeners();
    curtain->AddListener([this] { OnClickClaim(); });
}

void RewardChestPopup::Describe(Fields& fields) {
    fields.Add("rewardDrawers", rewardDrawers)
        .Add("curtain", curtain)
        .Add("titleAnimator", titleAnimator)
        .Add("chestAnimator", chestAnimator)
        .Add("headChestImage", headChestImage)
        .Add("headOpenChestImage", headOpenChestImage)
        .Add("bodyChestImage", bodyChestImage)
        .Add("isUseSpriteCacheHelper", isUseSpriteCacheHelper)
        .Operation("PlayOpenChestSound", [this] { PlayOpenChestSound(); });
}

}  // namespace game
