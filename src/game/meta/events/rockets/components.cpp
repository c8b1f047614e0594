/*
 * Makes the rockets' views known to the engine by name, and defines the two entries the event adds
 * to the popup about a loss. Those entries are the generic ladder ones bound to
 * ZazoviZarerManager; the gauge adds a picture of the quest and the reward at stake.
 * RegisterRocketComponents has to run before any of these names is looked up.
 */
#include "game/meta/events/rockets/components.h"

#include "engine/scene/fields.h"
#include "engine/scene/template_library.h"
#include "engine/ui/image.h"
#include "game/meta/events/core/ladder_fail_info.h"
#include "game/meta/events/rockets/mission_reward_view.h"
#include "game/meta/events/rockets/zazovi_zarer_banner.h"
#include "game/meta/events/rockets/zazovi_zarer_manager.h"
#include "game/meta/events/rockets/zazovi_zarer_popups.h"
#include "game/meta/events/rockets/zazovi_zarer_reward_data_object.h"
#include "game/meta/events/rockets/zazovi_zarer_reward_popups.h"
#include "resources/cache/sprite_cache_helper.h"

namespace game {
namespace {

using ZazoviZarerFailInfoItem = LadderFailInfoItem<ZazoviZarerManager, 3>;

// Whether it shows, and towards which goal, is decided in the base. It has the same priority, 3,
// as the item above.
class FailInfoGaugeZazoviZarer final : public LadderFailInfoGauge<ZazoviZarerManager, 3> {
public:
    void Setup() override {
        const ZazoviZarerManager& event = ZazoviZarerManager::Instance();
        rewardImage->SetSprite(resources::SpriteCacheHelper::Get(event.GetQuestIconSpriteName()));
        // The index is that of the current mission, whose reward the level would have earned. A
        // gift box opens its bubble below.
        reward->Show(event.Index(), MissionRewardView::Contents::BubbleBelow);
    }
    void Describe(engine::Fields& fields) override {
        // The base comes first, so that its own fields stay described beside the two added here.
        LadderFailInfoGauge::Describe(fields);
        fields.Add("rewardImage", rewardImage).Add("reward", reward);
    }

private:
    // Setup uses both pointers without a null check, so they must be bound through Describe before
    // it runs.
    engine::Image* rewardImage = nullptr;
    MissionRewardView* reward = nullptr;
};

}  // namespace

void RegisterRocketComponents() {
    using engine::RegisterComponent;
    // The names are plain strings: renaming a class does not change them, and whatever refers to a
    // component by name depends on them.
    RegisterComponent<FailInfoGaugeZazoviZarer>("FailInfoGaugeZazoviZarer");
    RegisterComponent<MissionRewardView>("MissionRewardView");
    RegisterComponent<ZazoviZarerAnimPopup>("ZazoviZarerAnimPopup");
    RegisterComponent<ZazoviZarerBanner>("ZazoviZarerBanner");
    RegisterComponent<ZazoviZarerEndPopup>("ZazoviZarerEndPopup");
    // This type is an alias of a template instance, so the string is the only place where it is
    // registered under a short name.
    RegisterComponent<ZazoviZarerFailInfoItem>("ZazoviZarerFailInfoItem");
    RegisterComponent<ZazoviZarerPopup>("ZazoviZarerPopup");
    RegisterComponent<ZazoviZarerRewardChestPopup>("ZazoviZarerRewardChestPopup");
    RegisterComponent<ZazoviZarerRewardDataObject>("ZazoviZarerRewardDataObject");
    RegisterComponent<ZazoviZarerRewardInfosPopup>("ZazoviZarerRewardInfosPopup");
    RegisterComponent<ZazoviZarerRewardInfosPopupRewardDrawer>("ZazoviZarerRewardInfosPopupRewardDrawer");
    RegisterComponent<ZazoviZarerRewardInfosPopupRewardDrawerHolder>(
        "ZazoviZarerRewardInfosPopupRewardDrawerHolder");
    RegisterComponent<ZazoviZarerRewardPopup>("ZazoviZarerRewardPopup");
    RegisterComponent<ZazoviZarerStartPopup>("ZazoviZarerStartPopup");
}

}  // namespace game
