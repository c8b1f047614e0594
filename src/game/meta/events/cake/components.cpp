#include "game/meta/events/cake/components.h"

#include "engine/scene/scene.h"
#include "game/meta/events/cake/fail_info_gauge_zedo_zariz.h"
#include "game/meta/events/cake/zedo_zariz_banner.h"
#include "game/meta/events/cake/zedo_zariz_popup.h"
#include "game/meta/events/cake/zedo_zariz_popup_parts.h"

namespace game {

void RegisterCakeComponents() {
    engine::RegisterComponent<FailInfoGaugeZedoZariz>("FailInfoGaugeZedoZariz");
    engine::RegisterComponent<ZedoZarizBanner>("ZedoZarizBanner");
    engine::RegisterComponent<ZedoZarizPopup>("ZedoZarizPopup");
    engine::RegisterComponent<ZedoZarizPopupAnimatorHandler>("ZedoZarizPopupAnimatorHandler");
    engine::RegisterComponent<ZedoZarizPopupGaugePartition>("ZedoZarizPopupGaugePartition");
}

}  // namespace game
