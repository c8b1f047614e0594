/*
 * Makes the treats' components known to the engine by name, and holds the one gauge that no other
 * file needs. RegisterTreatComponents has to run before anything asks for one of these names.
 */
#include "game/meta/events/treats/components.h"

#include "engine/scene/fields.h"
#include "engine/scene/template_library.h"
#include "engine/ui/image.h"
#include "game/meta/events/core/ladder_fail_info.h"
#include "game/meta/events/treats/vuzez_ariro_banner.h"
#include "game/meta/events/treats/vuzez_ariro_manager.h"
#include "game/meta/events/treats/vuzez_ariro_popup.h"
#include "game/meta/events/treats/vuzez_ariro_reward_state_object.h"
#include "game/meta/events/treats/vuzez_ariro_tutorials.h"
#include "resources/cache/sprite_cache_helper.h"

namespace game {
namespace {

using VuzezAriroFailInfoItem = LadderFailInfoItem<VuzezAriroManager, 2>;

// The ladder's gauge on the fail screen, with the current step's bowl as its chest. Being local to
// this file, it can be reached only through its registration.
class FailInfoGaugeVuzezAriro final : public LadderFailInfoGauge<VuzezAriroManager, 2> {
public:
    void Setup() override {
        // The bowl's colour follows the event's index: at step 1 this is "feedingbowl_pink_s".
        chestImage->SetSprite(resources::SpriteCacheHelper::Get(
            "feedingbowl_" + VuzezAriroManager::Instance().GetBowlSpriteName() + "_s"));
    }
    void Describe(engine::Fields& fields) override {
        LadderFailInfoGauge::Describe(fields);
        fields.Add("chestImage", chestImage);
    }

private:
    engine::Image* chestImage = nullptr;
};

}  // namespace

void RegisterTreatComponents() {
    engine::RegisterComponent<FailInfoGaugeVuzezAriro>("FailInfoGaugeVuzezAriro");
    engine::RegisterComponent<VuzezAriroBanner>("VuzezAriroBanner");
    // This type is an alias of a template, so its name exists only as the string given here.
    // Renaming a class must leave these strings alone unless their users change too.
    engine::RegisterComponent<VuzezAriroFailInfoItem>("VuzezAriroFailInfoItem");
    engine::RegisterComponent<VuzezAriroInfoPopup>("VuzezAriroInfoPopup");
    engine::RegisterComponent<VuzezAriroInfoTutorialPopup>("VuzezAriroInfoTutorialPopup");
    engine::RegisterComponent<VuzezAriroPlayTutorialPopup>("VuzezAriroPlayTutorialPopup");
    engine::RegisterComponent<VuzezAriroPopup>("VuzezAriroPopup");
    engine::RegisterComponent<VuzezAriroRewardStateObject>("VuzezAriroRewardStateObject");
}

}  // namespace game
