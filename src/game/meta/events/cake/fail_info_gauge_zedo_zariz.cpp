#include "game/meta/events/cake/fail_info_gauge_zedo_zariz.h"

#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "game/meta/events/cake/zedo_zariz_manager.h"
#include "resources/cache/sprite_cache_helper.h"

#include <fmt/format.h>

namespace game {

int FailInfoGaugeZedoZariz::CurrentGoalCount() const {
    const ZedoZarizManager& cake = ZedoZarizManager::Instance();
    return cake.GetCurrentStepGoalCount(ProgressType::Total) -
           cake.GetPreviousStepGoalCount(ProgressType::Icon);
}

bool FailInfoGaugeZedoZariz::CanShow() const {
    const ZedoZarizManager& cake = ZedoZarizManager::Instance();
    return cake.TempCountInLevel() >= 1 &&
           cake.IconCount() + cake.TempCountInLevel() >= cake.GetCurrentStepGoalCount(ProgressType::Total);
}

void FailInfoGaugeZedoZariz::Setup() {
    const int step = ZedoZarizManager::Instance().GetCurrentProgressStepIndex(ProgressType::Total);
    chestImage->SetSprite(resources::SpriteCacheHelper::Get(fmt::format("img_box{}_on_zedozariz", step + 1)));
}

void FailInfoGaugeZedoZariz::Describe(engine::Fields& fields) {
    BaseFailInfoGauge::Describe(fields);
    fields.Add("chestImage", chestImage);
}

}  // namespace game
