#include "game/social/ranking/ui_blocker.h"

#include "engine/core/frame_loop.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "foundation/diagnostics/singleton.h"
#include "resources/pool/pool.h"

#include <map>

namespace game {

using namespace engine;

namespace {

constexpr double dimmingSeconds = 0.2;
// From one dimmed popup to the next, the screen doesn't flash.
constexpr double stillDimmedSeconds = 0.5;

struct RaisedBlockers : foundation::Singleton<RaisedBlockers> {
    std::map<long, Handle<UIBlocker>> instances;
    double lastHideTime = 0;  // of one that dims
};

}  // namespace

void UIBlocker::Setup(const std::string& templateName, long key, std::function<void()> onClick,
                      const std::string& sortingLayer, int sortingOrder) {
    Handle<UIBlocker>& blocker = RaisedBlockers::Instance().instances[key];
    if (!blocker) blocker = resources::Pool::GetItem<UIBlocker>(templateName);
    blocker->onClick = std::move(onClick);
    blocker->canvas->SetSortingLayer(sortingLayer);
    blocker->canvas->SetSortingOrder(sortingOrder);
    blocker->ShowInternal();
}

void UIBlocker::ShowInternal() {
    fading.Kill();
    const double sinceHide = FrameLoop::Current().Time() - RaisedBlockers::Instance().lastHideTime;
    const bool fades = dimming > 0 && sinceHide >= stillDimmedSeconds;
    image->SetOpacity(fades ? 0 : dimming);
    if (fades) fading = FadeTo(*image, dimming, dimmingSeconds);
}

void UIBlocker::Hide(long key) {
    RaisedBlockers& raised = RaisedBlockers::Instance();
    const auto entry = raised.instances.extract(key);
    UIBlocker* const blocker = entry ? entry.mapped().Get() : nullptr;
    if (!blocker) return;
    if (blocker->dimming > 0) raised.lastHideTime = FrameLoop::Current().Time();
    blocker->fading.Kill();
    blocker->onClick = {};
    resources::Pool::AbandonImmediate(blocker->Object());
}

void UIBlocker::OnPointerDown(const PointerEvent&) {
    // A copy, since it usually hides this blocker.
    if (const auto action = onClick) action();
}

void UIBlocker::Describe(Fields& fields) {
    fields.Add("canvas", canvas).Add("image", image).Add("dimming", dimming);
}

}  // namespace game
