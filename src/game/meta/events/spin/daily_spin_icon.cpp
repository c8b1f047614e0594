/*
 * Draws the wheel's icon from the stored day. A free first spin shows one animation and the time
 * left, a paid one the other animation without a timer. The badge stays until the popup has been
 * opened that day.
 */
#include "game/meta/events/spin/daily_spin_icon.h"

#include "engine/motion/animator.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "game/meta/events/spin/daily_spin_manager.h"
#include "game/meta/events/spin/daily_spin_popup.h"
#include "game/ui/widgets/animator_constant.h"
#include "game/ui/widgets/timers/tick_timer_holders.h"

namespace game {

std::string DailySpinIcon::PopupName() const {
    return DailySpinPopup::Name;
}

void DailySpinIcon::Redraw() {
    const DailySpinData data = DailySpinManager::Instance().Data();
    const bool isFree = data.SpinIndex() == 0;
    animator->Play(isFree ? AnimatorConstant::DailySpinGlintWheel : AnimatorConstant::DailySpinCoinWheel);
    goTimer->SetActive(isFree);
    goBadge->SetActive(!data.HasShownSpinPopupToday());
    if (isFree) timerHolder->SetTimerText(data.GetUserEventTimer().get());
}

// The visit is noted before the redraw, because Redraw reads that flag to put the badge out. The
// other way round it would stay lit behind the popup.
engine::Task<ui::AnyValue> DailySpinIcon::ShowPopup() {
    DailySpinManager::Instance().CheckFirstOpenToday();
    Redraw();
    return BaseIcon::ShowPopup();
}

void DailySpinIcon::Describe(engine::Fields& fields) {
    fields.Add("animator", animator)
        .Add("goBadge", goBadge)
        .Add("goTimer", goTimer)
        .Add("timerHolder", timerHolder);
}

}  // namespace game
