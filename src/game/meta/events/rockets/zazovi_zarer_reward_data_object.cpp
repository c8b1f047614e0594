/*
 * Draws one tier of the mission column as locked, current or finished. Init sets all that depends
 * on the state and SetWays the links to the neighbours, so a tier taken from the pool needs both
 * calls. The shine's tween runs under one id for the whole class, which lets the static Release
 * stop it without knowing the tier.
 */
#include "game/meta/events/rockets/zazovi_zarer_reward_data_object.h"

#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "game/meta/events/rockets/mission_reward_view.h"
#include "resources/cache/sprite_cache_helper.h"

namespace game {

using namespace engine;

constexpr const char* shineSpinId = "Shine_Ani";

void ZazoviZarerRewardDataObject::Init(int index, State state) {
    using resources::SpriteCacheHelper;
    const bool isLocked = state == State::Locked, isCurrent = state == State::Current;
    imageStarBg->SetSprite(SpriteCacheHelper::Get(isLocked    ? "tier_locked"
                                                  : isCurrent ? "img_tier_rocket"
                                                              : "tier_finished"));
    imageBoardBg->SetSprite(SpriteCacheHelper::Get(isLocked ? "board_blue" : "board_yellow"));
    // The current tier shows the rocket picture instead of a number. The others count from 1, so
    // index 4 reads "5".
    textIndex->SetText(isCurrent ? "" : std::to_string(index + 1));
    goComplete->SetActive(state == State::Finished);
    goLock->SetActive(isLocked);
    reward->Show(index, MissionRewardView::Contents::BubbleBelow);

    goShine->SetActive(isCurrent);
    if (!isCurrent) return;
    // An earlier spin may have left the pooled object turned. From 0, each full turn ends where
    // the next begins, so the restart does not show.
    goShine->SetLocalAngle(0);
    RotateBy(*goShine, -360, 10)
        .SetEase(Ease::Linear)
        .SetLoops(endlessly, LoopType::Restart)
        .SetId(shineSpinId);
}

void ZazoviZarerRewardDataObject::SetWays(bool isWay1, bool isWay2) {
    // The list needs at least two entries, or at() throws.
    goWays.at(0)->SetActive(isWay1);
    goWays.at(1)->SetActive(isWay2);
}

SceneObject& ZazoviZarerRewardDataObject::GetSmallRewardChest() const {
    return reward->GiftBox();
}

void ZazoviZarerRewardDataObject::Release() {
    Tweens::Kill(shineSpinId);
}

void ZazoviZarerRewardDataObject::Describe(Fields& fields) {
    fields.Add("goWays", goWays)
        .Add("imageStarBg", imageStarBg)
        .Add("goShine", goShine)
        .Add("textIndex", textIndex)
        .Add("imageBoardBg", imageBoardBg)
        .Add("reward", reward)
        .Add("goComplete", goComplete)
        .Add("goLock", goLock);
}

}  // namespace game
