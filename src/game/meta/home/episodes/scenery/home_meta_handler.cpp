/*
 * Swaps the scenery behind the home when the episode changes. A change keeps two sceneries alive:
 * the old one is frozen and drawn outside a mask, the new one inside it, and the mask's animation
 * uncovers the new one. When the wait is over, the new scenery is freed of the mask and the old
 * one is destroyed.
 */
#include "game/meta/home/episodes/scenery/home_meta_handler.h"

#include "engine/core/frame_loop.h"
#include "engine/motion/animator.h"
#include "game/meta/home/episodes/borrowed_item.h"
#include "game/ui/widgets/animator_constant.h"
#include "game/ui/widgets/haptic_helper.h"
#include "resources/sound/qj_sound_helper.h"

namespace game {

using namespace engine;

void HomeMetaHandler::Initialize() {
    // A repeated call thus replaces the scenery and doesn't stack a second one.
    UnInitialize();
    InitEpisodeObject();
}

void HomeMetaHandler::InitEpisodeObject() {
    episodeObject = MetaEpisodeObject::CreateCurrent(Object());
}

void HomeMetaHandler::UnInitialize() {
    if (episodeObject) episodeObject->Object().Destroy();
    // Covers a call in the middle of a change, when both sceneries exist.
    if (leavingObject) leavingObject->Object().Destroy();
}

Task<> HomeMetaHandler::ChangeNextEpisode() {
    HapticHelper::VibrateRepeat(2, HapticHelper::Interval::Short, HapticHelper::Power::Medium);
    // Has to come before InitEpisodeObject, which overwrites episodeObject.
    leavingObject = episodeObject;
    if (leavingObject) {
        leavingObject->Stop();
        leavingObject->SetMask(Masking::Outside);
    }
    InitEpisodeObject();
    if (episodeObject) episodeObject->SetMask(Masking::Inside);

    resources::QJSoundHelper::Play("episode_change");
    const BorrowedItem change("MetaSceneChange", *Object().Parent());
    change->ResetPlace();
    change->Get<Animator>()->PlayFromStart(AnimatorConstant::Change);
    co_await Delay(1.3, Object().DestroyToken());

    // The borrowed mask is still held here, so the new scenery is drawn whole before the mask
    // goes.
    if (episodeObject) episodeObject->SetMask(Masking::None);
    if (leavingObject) leavingObject->Object().Destroy();
}

}  // namespace game
