/*
 * Places the basket icon and plays its animations from the counts in PicnicBasketManager. Show
 * first brings the icon down at the previous count, waits, and then plays the change to the
 * present one and marks it as shown. A tap opens the basket's popup in a task that outlives the
 * icon's own routines, and the icon shows itself again afterwards if it still exists.
 */
#include "game/meta/events/basket/picnic_basket_icon.h"

#include "engine/core/tasks/task_scope.h"
#include "engine/core/tasks/waits.h"
#include "engine/motion/animator.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene.h"
#include "engine/ui/image.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/meta/events/basket/picnic_basket_manager.h"
#include "game/meta/events/basket/picnic_basket_popup.h"
#include "game/ui/widgets/animator_constant.h"
#include "game/ui/widgets/haptic_helper.h"
#include "game/ui/widgets/popups/popup_utility.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"
#include "resources/cache/sprite_cache_helper.h"
#include "ui/popup/popup_manager.h"

#include <fmt/format.h>

namespace game {

using namespace engine;

void PicnicBasketPlace::WhenCreated() {
    // A ratio of 0.45 gives the height 660 and one of 0.56 gives 630; exactly 0.5 counts as tall.
    const bool isTall = GetScene().Screen().AspectRatio() <= 0.5f;
    Object().SetLocalPosition({258, isTall ? 660.f : 630.f, 0});
}

std::string PicnicBasketIcon::SpriteName(int count) {
    return fmt::format("btn_picnicbasket_{:02}", count);
}

void PicnicBasketIcon::Init(std::function<void()> onHostBack) {
    animator->SetTrigger(AnimatorConstant::Ready);
    action = std::move(onHostBack);
}

Task<> PicnicBasketIcon::Show() {
    const Handle<PicnicBasketIcon> icon = this;
    PicnicBasketManager& basket = PicnicBasketManager::Instance();
    // The old count comes first, so that the change can start from it. PrevCount runs from 0 to 3,
    // and NumDict needs an entry for each.
    animator->SetTrigger(AnimatorConstant::NumDict.at(basket.PrevCount()));
    co_await Delay(0.5);
    // The icon may be gone after the wait, and another one may have shown the change already.
    if (!icon || !basket.IsChange()) co_return;
    Change();
    // Must follow Change, which reads the previous count to choose its sound and animation.
    basket.SetPrevCount();
}

void PicnicBasketIcon::StartShowIfKnown() {
    if (PicnicBasketManager::Instance().IsShow()) StartShow();
}

void PicnicBasketIcon::Change() {
    const PicnicBasketManager& basket = PicnicBasketManager::Instance();
    const int before = basket.PrevCount(), now = basket.PicnicBasketCount();
    SFXSoundIntervalHelper::Play(before < now ? "win_upgrade" : "win_downgrade");
    // A win from 1 to 2 looks up "01to02", and a loss at 3 looks up "03to00". A pair without an
    // entry plays its sound but moves nothing.
    const auto change = AnimatorConstant::PicnicBasketDict.find(fmt::format("{:02}to{:02}", before, now));
    if (change != AnimatorConstant::PicnicBasketDict.end()) animator->SetTrigger(change->second);
}

Task<> PicnicBasketIcon::Hide() {
    // Or a change that is still due would bring it down again.
    StopRoutines();
    animator->SetTrigger(AnimatorConstant::Up);
    co_await Delay(0.3);
}

Task<> PicnicBasketIcon::AnimationOut() {
    // While the basket isn't shown there is nothing to hide, so no trigger is set.
    return PicnicBasketManager::Instance().IsShow() ? Hide() : Task<>();
}

void PicnicBasketIcon::OnClick() {
    if (ui::PopupManager::IsChanging()) return;
    HapticHelper::VibrateLevel1();
    // The icon is switched off with its host meanwhile.
    foundation::ApplicationScope().Run(OpenPicnicBasketPopup());
}

Task<> PicnicBasketIcon::OpenPicnicBasketPopup() {
    const Handle<PicnicBasketIcon> icon = this;
    co_await PopupUtility::ShowSpuriously(PicnicBasketPopup::Name,
                                          ui::PopupManager::CurrentPopup<ui::BasePopupHandler>(), action);
    // The popup may outlast the icon, so the handle is checked before the icon is touched.
    if (icon) StartShow();
}

void PicnicBasketIcon::Describe(Fields& fields) {
    // A call and no track, so that the picture outlasts the state that has brought it.
    const auto showPicture = [this](const std::string& name) {
        picture->SetSprite(resources::SpriteCacheHelper::Get(name));
    };
    fields.Add("animator", animator)
        .Add("picture", picture)
        .Operation("ShowPicture", showPicture)
        .Operation("OnClick", [this] { OnClick(); });
}

}  // namespace game
