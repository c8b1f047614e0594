#include "game/meta/home/icons/collect_anim_strategy.h"

#include "engine/core/frame_loop.h"
#include "engine/motion/animator.h"
#include "engine/scene/fields.h"
#include "game/ui/widgets/animator_constant.h"
#include "game/ui/widgets/haptic_helper.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"

namespace game {

using namespace engine;

Task<> CollectAnimStrategy::Anim(IAnimSpecsForCollectingIcon& icon) {
    heard = {};
    icon.InitGainIcon();
    Play(AnimatorConstant::Gain);
    co_await WaitFor(&Heard::gain);
    if (heard.gain) {
        HapticHelper::VibrateLevel2();
        co_await icon.AnimProgressUI();
    }
    co_await WaitFor(&Heard::completeGain);

    const bool opens = icon.CanPlayCompleteAnim();
    icon.CollectForIconAnim().UpdateIconProgress();
    icon.Redraw();
    if (!opens) co_return;

    Play(AnimatorConstant::Open);
    co_await WaitFor(&Heard::completeOpen);
    icon.SetProgressReset();
}

// A hidden animator would keep the state for the time when it is shown.
void CollectAnimStrategy::Play(const char* state) {
    if (animator->IsActive()) animator->PlayFromStart(state);
}

// The screen is locked meanwhile, and a hidden animator never calls.
Task<> CollectAnimStrategy::WaitFor(bool Heard::*call) {
    co_await WaitUntil([this, call] { return heard.*call || !animator->IsActive(); });
}

void CollectAnimStrategy::Gain() {
    PlayEarnSound();
    heard.gain = true;
}

void CollectAnimStrategy::PlayAppearSound() {
    SFXSoundIntervalHelper::Play("collection_appear");
}

void CollectAnimStrategy::PlayEarnSound() {
    SFXSoundIntervalHelper::Play("collection_earn");
}

void CollectAnimStrategy::PlayCompleteSound() {
    SFXSoundIntervalHelper::Play("collection_complete");
}

void CollectAnimStrategy::Describe(Fields& fields) {
    fields.Add("animator", animator)
        .Operation("StartGain", [this] { PlayAppearSound(); })
        .Operation("Gain", [this] { Gain(); })
        .Operation("CompleteGain", [this] { heard.completeGain = true; })
        .Operation("Open", [this] { PlayCompleteSound(); })
        .Operation("CompleteOpen", [this] { heard.completeOpen = true; });
}

}  // namespace game
