#include "game/ui/widgets/popups/sequential_info_popup.h"

#include "engine/motion/object_tweens.h"
#include "engine/scene/fields.h"
#include "ui/lock/screen_lock.h"
#include "ui/popup/animation_parts.h"

namespace game {

using namespace engine;

void SequentialInfoPopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    canClose = false;
}

Task<> SequentialInfoPopup::ShowTutorial() {
    const ui::ScreenMultiLock lock;
    Sequence reveal;
    reveal.AppendInterval(titleAnimEndTime).SetId(Object().Id()).SetTarget(Object());
    double start = titleAnimEndTime;
    for (SceneObject* item : animateTargetRects) {
        if (item) reveal.Insert(start, ScaleTo(*item, 1, duration).SetEase(ease));
        start += interval;
    }
    co_await reveal;
}

void SequentialInfoPopup::Describe(Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("animateTargetRects", animateTargetRects)
        .Add("titleAnimEndTime", titleAnimEndTime)
        .Add("interval", interval)
        .Add("duration", duration)
        .Operation("ShowTutorial", [this] { StartRoutine(ShowTutorial()); })
        .Operation("AppearTapToClaim", [this] { AppearTapToClaim(); });
    ui::AddEaseField(fields, "ease", ease);
}

}  // namespace game
