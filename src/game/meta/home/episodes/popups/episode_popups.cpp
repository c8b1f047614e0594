/*
 * Runs two popups around the change of episode: one unveils the next episode, the other shows a
 * banner that closes itself. The unveiling sets its start state while the popup is about to enter,
 * then plays a timed routine once it has entered, and the continue button stays without effect
 * until that routine has ended. The banner starts its closing task on entering; that task runs in
 * the application's scope and knows the popup by its destroy token and its name alone.
 */
#include "game/meta/home/episodes/popups/episode_popups.h"

#include "engine/core/frame_loop.h"
#include "engine/graphics/units.h"
#include "engine/motion/animator.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene.h"
#include "engine/ui/image.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/meta/home/episodes/meta_manager.h"
#include "game/ui/widgets/animator_constant.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"
#include "ui/popup/popup_manager.h"

namespace game {

using namespace engine;

void MetaEpisodeUnlockPopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    const MetaManager& meta = MetaManager::Instance();
    // Scale zero hides the silhouette until Reveal grows it to full size.
    tsSilhouette->SetLocalScale(0);
    textEpisodeTitle->SetText(meta.GetNextEpisodeTitle().value_or(""));
    lockAnimator->Play(AnimatorConstant::Idle);
    particleAnimator->Play(AnimatorConstant::Idle);
    bgCurtain->SetOpacity(0.5f);
    bgImage->SetSprite(meta.GetNextEpisodeUnlockBgSpriteName());
    silhouette->SetSprite(meta.GetNextEpisodeSilhouetteSpriteName());
    // Comes after SetSprite, since the size is taken from the sprite that is set by then.
    silhouette->UseSpriteSize();
}

void MetaEpisodeUnlockPopup::OnDidEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnDidEnter(param);
    reveal = StartRoutine(Reveal());
}

// The two tweens aren't awaited, so they run beside the particles. Growth and fade start at 0.4 s
// and end at 0.9 s, and the routine ends at 1.6 s, which is when OnClickContinue begins to
// respond.
Task<> MetaEpisodeUnlockPopup::Reveal() {
    resources::QJSoundHelper::Play("unlock");
    lockAnimator->Play(AnimatorConstant::Unlock);
    co_await Delay(0.4);
    resources::QJSoundHelper::Play("next_episode");
    ScaleTo(*tsSilhouette, 1.f, 0.5).SetEase(Ease::OutBack);
    FadeTo(*bgCurtain, 0, 0.5);
    particleAnimator->Play(AnimatorConstant::On);
    co_await Delay(1.2);
}

void MetaEpisodeUnlockPopup::OnClickContinue() {
    if (!IsRunning(reveal)) ui::PopupManager::Close();
}

void MetaEpisodeUnlockPopup::Describe(Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("textEpisodeTitle", textEpisodeTitle)
        .Add("lockAnimator", lockAnimator)
        .Add("tsSilhouette", tsSilhouette)
        .Add("silhouette", silhouette)
        .Add("bgImage", bgImage)
        .Add("bgCurtain", bgCurtain)
        .Add("particleAnimator", particleAnimator)
        .Operation("OnClickContinue", [this] { OnClickContinue(); });
}

float MetaEpisodeCompletePopup::RibbonHeight(float aspect) {
    if (aspect >= 0.5625f) return aspect >= 0.7f ? 3.5f : 3.8f;
    return aspect >= 0.45f ? 5.f : 5.4f;
}

void MetaEpisodeCompletePopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    SFXSoundIntervalHelper::Play("episode_clear");
    tsRibbon->SetLocalPosition({0, RibbonHeight(GetScene().Screen().AspectRatio()) * worldUnit, 0});
    spriteRenderer->SetSprite(MetaManager::Instance().GetClearIconSpriteName());
    foundation::ApplicationScope().Run(CloseLater(Object().DestroyToken()));
}

Task<> MetaEpisodeCompletePopup::CloseLater(CancellationToken gone) {
    co_await Delay(3);
    // Waits out a popup change in progress, so that the close doesn't fall into the middle of it.
    co_await ui::PopupManager::WaitWhileChanging();
    // The token is checked after both waits, as the popup can go during either. Without it, the
    // name could match a later popup of the same kind.
    if (!gone.IsCancelled()) ui::PopupManager::CloseByName(Name);
}

void MetaEpisodeCompletePopup::Describe(Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("tsRibbon", tsRibbon).Add("spriteRenderer", spriteRenderer);
}

}  // namespace game
