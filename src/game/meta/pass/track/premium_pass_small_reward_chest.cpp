#include "game/meta/pass/track/premium_pass_small_reward_chest.h"

#include "engine/motion/object_tweens.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/image.h"
#include "game/meta/pass/season/premium_pass_step.h"
#include "game/meta/pass/track/premium_pass_popup.h"
#include "game/ui/rewards/reward_drawer.h"
#include "resources/cache/sprite_cache_helper.h"

namespace game {

using namespace engine;

void PremiumPassSmallRewardChest::ShowReward(const PremiumPassStep& step, RewardDrawer& singleReward) {
    Object().SetActive(step.IsChest());
    singleReward.SetActive(!step.IsChest());
    if (step.IsChest()) return SetChest(step.ChestSpriteName());
    singleReward.Init(step.RewardInfos().front(), RewardDrawer::TextType::ShowAllCount,
                      RewardDrawer::RibbonType::All, RewardDrawer::GlowType::None);
}

void PremiumPassSmallRewardChest::SetChest(const std::string& spriteName) {
    chestImage->SetSprite(resources::SpriteCacheHelper::Get(spriteName));
    chestImage->UseSpriteSize();
}

Color PremiumPassSmallRewardChest::GetShadowColor(bool isLock) {
    return isLock ? Color{0.22f, 0.0157f, 0.286f, 1} : Color{0.321f, 0.04f, 0.41f, 1};
}

void PremiumPassSmallRewardChest::SetShadow(int stepIndex) {
    shadowImage->SetTint(GetShadowColor(PremiumPassPopup::LooksUnreached(stepIndex)));
}

void PremiumPassSmallRewardChest::AnimShadow() {
    TintTo(*shadowImage, GetShadowColor(false), 0.66);
}

void PremiumPassSmallRewardChest::Describe(Fields& fields) {
    fields.Add("chestImage", chestImage).Add("shadowImage", shadowImage);
}

}  // namespace game
