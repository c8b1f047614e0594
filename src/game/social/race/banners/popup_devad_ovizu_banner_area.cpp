/*
 * Picks the race banner to show in a popup's strip and routes its click. Setup activates the view
 * whose type matches the helper's answer, and Init ties the view's button to the area. A click
 * comes back through OnButton, which finds the view again by its object's name and starts its
 * flow.
 */
#include "game/social/race/banners/popup_devad_ovizu_banner_area.h"

#include "engine/scene/fields.h"
#include "engine/ui/button.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/social/race/devad_ovizu_helper.h"

#include <algorithm>

namespace game {

void PopupDevadOvizuBannerView::Init(PopupDevadOvizuBannerArea& devadOvizuBannerArea) {
    if (button) {
        // Init runs again whenever Setup shows the view, and without this a second showing would
        // make one click start the flow twice.
        button->RemoveAllListeners();
        button->AddListener([this, &devadOvizuBannerArea] { devadOvizuBannerArea.OnButton(Object()); });
    }
    SetView();
}

void PopupDevadOvizuBannerView::Describe(engine::Fields& fields) {
    fields.Add("button", button);
}

bool PopupDevadOvizuBannerArea::CanShow() const {
    return DevadOvizuHelper::GetBannerType() != DevadOvizuBannerType::None;
}

void PopupDevadOvizuBannerArea::Setup() {
    // Hiding them all first leaves at most one banner active, and none when no view has the wanted
    // type.
    for (const PopupDevadOvizuBannerView* view : devadOvizuBannerViews)
        view->Object().SetActive(false);
    const auto shown = std::ranges::find(devadOvizuBannerViews, DevadOvizuHelper::GetBannerType(),
                                         &PopupDevadOvizuBannerView::MyType);
    if (shown == devadOvizuBannerViews.end()) return;
    (*shown)->Object().SetActive(true);
    (*shown)->Init(*this);
}

void PopupDevadOvizuBannerArea::OnButton(const engine::SceneObject& banner) {
    foundation::ApplicationScope().Run(ButtonAction(banner.Name()));
}

engine::Task<> PopupDevadOvizuBannerArea::ButtonAction(const std::string& bannerName) {
    PopupDevadOvizuBannerView* const view = GetClickedDevadOvizuView(bannerName);
    return view ? view->OnClick() : engine::Task<>();
}

PopupDevadOvizuBannerView* PopupDevadOvizuBannerArea::GetClickedDevadOvizuView(
    const std::string& bannerName) const {
    for (PopupDevadOvizuBannerView* view : devadOvizuBannerViews) {
        // The first match wins, so the banners' objects need different names.
        if (view->Object().Name() == bannerName) return view;
    }
    return nullptr;
}

void PopupDevadOvizuBannerArea::Describe(engine::Fields& fields) {
    PopupBannerArea::Describe(fields);
    fields.Add("devadOvizuBannerViews", devadOvizuBannerViews);
}

}  // namespace game
