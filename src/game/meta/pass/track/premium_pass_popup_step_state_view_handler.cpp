#include "game/meta/pass/track/premium_pass_popup_step_state_view_handler.h"

#include "engine/motion/animator.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "game/meta/home/progress/level_informer.h"
#include "game/meta/pass/track/premium_pass_popup.h"

namespace game {

using namespace engine;

SceneObject* PremiumPassPopupStepStateViewHandler::GetActivatedObject(ShownStep shown) const {
    const bool isLocked = shown->IsPremium() && PremiumPassPopup::LooksLocked();
    // The premium start reward is paid before the locks fall, and is ticked off when they do.
    const bool awaitsUnlock = isLocked && shown->IsStart() && PremiumPassHelper::IsPremiumUser();
    if (shown.IsReceived() && !awaitsUnlock) return goCheck;
    if (isLocked) return shown.IsReached() ? goTClaimWithTicketButton : goTicketButton;
    return shown.IsReached() ? goClaimButton : nullptr;
}

void PremiumPassPopupStepStateViewHandler::ShowOnly(SceneObject* chosen, float scale) {
    for (SceneObject* look : {goClaimButton, goTClaimWithTicketButton, goTicketButton, goCheck})
        look->SetActive(look == chosen);
    cachedActivatedGameObject = chosen;
    if (chosen) chosen->SetLocalScale(scale);
}

void PremiumPassPopupStepStateViewHandler::Init(ShownStep shown) {
    change.Kill();
    // Grey, as the button at the foot; but a tap still says why.
    const bool isOnSale = !LevelInformer::IsClearAllLevel();
    claimWithTicket->SetActive(isOnSale);
    noTicketOnSale->SetActive(!isOnSale);
    ShowOnly(GetActivatedObject(shown), 1);
}

void PremiumPassPopupStepStateViewHandler::AnimChange(ShownStep shown) {
    change.Kill();
    change = AnimRelease().OnComplete([this, shown] { AnimShow(shown); });
}

Tween PremiumPassPopupStepStateViewHandler::AnimRelease() {
    Sequence release;
    if (SceneObject* const old = cachedActivatedGameObject) {
        release.Append(ScaleTo(*old, 1.05f, 0.1)).Append(ScaleTo(*old, 0, 0.2).SetEase(Ease::OutBack));
    } else {
        release.AppendInterval(0.3);
    }
    return release.SetTarget(Object());
}

void PremiumPassPopupStepStateViewHandler::AnimShow(ShownStep shown) {
    SceneObject* const chosen = GetActivatedObject(shown);
    ShowOnly(chosen, 0);
    if (!chosen) return;
    Sequence growth;
    growth.Append(ScaleTo(*chosen, 1.1f, 0.3)).Append(ScaleTo(*chosen, 1, 0.2).SetEase(Ease::OutBack));
    change = growth.SetTarget(Object());
}

void PremiumPassPopupStepStateViewHandler::AddButtonListener(std::function<void()> action) {
    claimButton->RemoveAllListeners();
    claimButton->AddListener(std::move(action));
}

void PremiumPassPopupStepStateViewHandler::OnClickTicket() {
    if (!PremiumPassHelper::IsPremiumUser()) PremiumPassPopup::OnClickActivateButton();
}

void PremiumPassPopupStepStateViewHandler::Describe(Fields& fields) {
    fields.Add("claimButton", claimButton)
        .Add("goClaimButton", goClaimButton)
        .Add("goTClaimWithTicketButton", goTClaimWithTicketButton)
        .Add("goTicketButton", goTicketButton)
        .Add("goCheck", goCheck)
        .Add("claimWithTicket", claimWithTicket)
        .Add("noTicketOnSale", noTicketOnSale)
        .Operation("OnClickTicket", OnClickTicket);
}

}  // namespace game
