#include "game/meta/home/icons/page_banner_handler.h"

#include "engine/core/frame_loop.h"
#include "engine/core/tasks/task_scope.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "foundation/diagnostics/guard.h"
#include "foundation/diagnostics/guard_step.h"
#include "game/meta/events/rockets/zazovi_zarer_manager.h"
#include "game/meta/home/icons/base_icon.h"

#include <algorithm>

namespace game {

using namespace engine;
using foundation::Guard;

static bool WantsToAnimate(const BaseIcon* icon) {
    const auto* const animated = dynamic_cast<const IIconToAnim*>(icon);
    return animated && Guard("CanAnimIcon", [animated] { return animated->CanAnimIcon(); });
}

void PageBannerHandler::Initialize() {
    Guard("InitIconList", [this] { InitIconList(); });
    ArrangeIcons();
}

void PageBannerHandler::InitIconList() {
    bannerIcons.clear();
    taps.clear();
    for (const SceneObject* child : Object().Children()) {
        if (auto* const icon = child->Get<BaseIcon>()) bannerIcons.push_back(icon);
    }
    std::ranges::stable_sort(bannerIcons, {}, &BaseIcon::Priority);

    int place = 0;
    for (BaseIcon* icon : bannerIcons) {
        icon->Initialize();
        icon->Object().SetSiblingIndex(place++);
        if (auto* const button = icon->Object().GetBelow<Button>())
            taps.push_back(button->OnClick([this, icon] { OnButton(*icon); }));
    }
}

void PageBannerHandler::UnInitialize() {
    for (BaseIcon* icon : bannerIcons)
        Guard("UnInitialize", [icon] { icon->UnInitialize(); });
}

void PageBannerHandler::ArrangeIcons() {
    Guard("ArrangeIcons", [this] { PlaceIcons(); });
}

float PageBannerHandler::TopY() {
    return ZazoviZarerManager::Instance().CanShowIcon() ? -220 : -90;
}

void PageBannerHandler::PlaceIcons() {
    constexpr size_t mostShown = 4;
    std::vector<BaseIcon*> shown;
    for (BaseIcon* icon : bannerIcons) {
        const bool canShow = icon->CanShow();
        icon->SetActive(canShow);
        if (!canShow) continue;
        icon->Redraw();
        if (shown.size() == mostShown) {
            icon->SetActive(false);
        } else {
            shown.push_back(icon);
        }
    }

    // On a short screen the column shrinks, so that a full one stays clear of the play button. It does so
    // however many icons it has, or those of the two sides would differ in size.
    constexpr float spacing = 180, takenByOthers = 610, smallestScale = 0.75f;
    const float top = TopY();
    const float room = Object().Parent()->Rect()->Size().y - takenByOthers + top;
    const float scale = std::clamp(room / (spacing * (mostShown - 1)), smallestScale, 1.f);
    Object().SetLocalScale(scale);
    for (size_t place = 0; place < shown.size(); ++place)
        shown[place]->SetPosition(startPosX, top / scale - spacing * static_cast<float>(place));
}

bool PageBannerHandler::CanShowAnyIcon() const {
    return Guard("CanShowAnyIcon", [this] { return std::ranges::any_of(bannerIcons, &BaseIcon::CanShow); });
}

bool PageBannerHandler::CanAnim() const {
    return std::ranges::any_of(bannerIcons, WantsToAnimate);
}

Task<> PageBannerHandler::AnimIcons() {
    std::vector<Task<>> animations;
    for (BaseIcon* icon : bannerIcons) {
        if (!WantsToAnimate(icon)) continue;
        animations.push_back(foundation::GuardStep("AnimIcon", dynamic_cast<IIconToAnim*>(icon)->AnimIcon()));
        co_await Delay(0.15);
    }
    co_await WaitAll(std::move(animations));
}

Task<> PageBannerHandler::ProcessAfterMainFlow() {
    std::vector<Task<>> steps;
    for (BaseIcon* icon : bannerIcons)
        steps.push_back(foundation::GuardStep("ProcessAfterMainFlow", icon->ProcessAfterMainFlow()));
    return WaitAll(std::move(steps));
}

// The column's own routine: the icon may be hidden by what its popup does.
void PageBannerHandler::OnButton(BaseIcon& icon) {
    StartRoutine(ButtonAction(icon));
}

Task<> PageBannerHandler::ButtonAction(BaseIcon& icon) {
    ui::AnyValue closeParam = co_await icon.ShowPopup();
    if (BaseIcon::NeedToArrangeTotalIcons(closeParam)) ArrangeIcons();
    co_await icon.ProcessAfterClosePopup(std::move(closeParam));
}

LayoutRect& PageBannerHandler::RectTransform() const {
    return *Object().Rect();
}

void PageBannerHandler::Describe(Fields& fields) {
    fields.Add("startPosX", startPosX);
}

}  // namespace game
