#include "game/social/race/banners/popup_devad_ovizu_banner_area.h"

#include "engine/scene/fields.h"
#include "engine/ui/button.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/social/race/devad_ovizu_helper.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"

#include <algorithm>

namespace game {

void PopupDevadOvizuBannerView::Init() {
    if (button) {
        button->RemoveAllListeners();
        button->AddListener([this] {
            SFXSoundIntervalHelper::Play("button_click");
            foundation::ApplicationScope().Run(OnClick());
        });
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
    for (const PopupDevadOvizuBannerView* view : devadOvizuBannerViews)
        view->Object().SetActive(false);
    const auto shown = std::ranges::find(devadOvizuBannerViews, DevadOvizuHelper::GetBannerType(),
                                         &PopupDevadOvizuBannerView::MyType);
    if (shown == devadOvizuBannerViews.end()) return;
    (*shown)->Object().SetActive(true);
    (*shown)->Init();
}

void PopupDevadOvizuBannerArea::Describe(engine::Fields& fields) {
    PopupBannerArea::Describe(fields);
    fields.Add("devadOvizuBannerViews", devadOvizuBannerViews);
}

}  // namespace game
