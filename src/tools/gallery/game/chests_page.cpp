/*
 * Builds a page of buttons that open reward chest popups on sample contents, show one reward
 * alone, start a fade-out and let rewards rise over a tray. ShowChests registers the popup
 * component and both templates first, because the handlers and AddTemplate later find them by
 * name. ChestContent supplies the rewards for the chests and the rising ones alike.
 */
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "engine/ui/button.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/ui/rewards/fade_out.h"
#include "game/ui/rewards/flying_reward_creator.h"
#include "game/ui/rewards/reward_chest_data.h"
#include "game/ui/rewards/reward_popup.h"
#include "tools/gallery/pages.h"
#include "tools/gallery/parts.h"
#include "ui/popup/popup_manager.h"

namespace tools {

using namespace engine;
using game::RewardChestData;
using game::RewardInfo;
using ui::PopupManager;

namespace {

class SampleRewardPopup final : public game::RewardPopup {};

constexpr const char* sampleRewardTemplate = R"({
    "template": "BaseRewardPopup",
    "SampleRewardPopup": {"titleAnimator": "Heading", "rewardDrawer": "Drawer", "goTabToContinue": "Hint"}
})";

constexpr const char* risingAreaTemplate = R"({
    "LayoutRect": {"size": [600, 80]},
    "FlyingRewardCreator": {"myArea": "."}
})";

// Copies the first count entries of a fixed list of ten, so count must stay within 0 to 10.
// ChestContent(3) gives the coins, the infinite heart and the rockets.
std::vector<RewardInfo> ChestContent(int count) {
    const std::vector all{RewardInfo::Coin(1500),     RewardInfo::InfiniteHeart(30),
                          RewardInfo::Rocket(2),      RewardInfo::InfiniteBomb(90),
                          RewardInfo::Scoop(1),       RewardInfo::Rainbow(3),
                          RewardInfo::Heart(5),       RewardInfo::PastryBag(2),
                          RewardInfo::FireCracker(1), RewardInfo::MixingBowl(10)};
    return {all.begin(), all.begin() + count};
}

}  // namespace

void ShowChests(SceneObject& page) {
    RegisterComponent<SampleRewardPopup>("SampleRewardPopup");
    TemplateLibrary& templates = page.GetScene().Assets().templates;
    templates.Add("SampleReward", sampleRewardTemplate);
    templates.Add("RisingArea", risingAreaTemplate);

    AddCaption(page, "A chest with so many rewards", {0, 470});
    for (int count = 1; count <= 10; ++count) {
        // Two rows of five: count 1 lands at x = (0 - 2) * 130 = -260, count 5 at 260, and count 6
        // wraps back to -260 with y down from 390 to 290.
        const Vec2 place{static_cast<float>((count - 1) % 5 - 2) * 130, count <= 5 ? 390.0f : 290.0f};
        // Captured by value, as the loop has moved on long before a click; the contents are made
        // at the click.
        OnClick(AddButton(page, std::to_string(count), Rect::Around(place, {120, 88})),
                [count] { PopupManager::Show("RewardChestPopup", RewardChestData(ChestContent(count))); });
    }
    const auto add = [&page](const char* text, Vec2 place, std::function<void()> deed) {
        OnClick(AddButton(page, text, Rect::Around(place, {290, 88}), "orange"), std::move(deed));
    };
    add("Daily", {-160, 150}, [] {
        PopupManager::Show("DailyRewardChestPopup",
                           RewardChestData("dailybox03_head", "dailybox03_body", ChestContent(3)));
    });
    add("Race", {160, 150},
        [] { PopupManager::Show("DevadOvizuRewardChestPopup", RewardChestData(ChestContent(5))); });
    add("Single", {-160, 40}, [] { PopupManager::Show("SampleReward", RewardInfo::InfiniteHeart(30)); });
    add("Fade", {160, 40}, [] { foundation::ApplicationScope().Run(game::FadeOutHelper::Show()); });

    AddTray(page, Rect::Around({0, -310}, {660, 340}));
    // The Rise handler keeps this reference, so the creator has to live as long as its button;
    // both belong to the page.
    auto& creator = *AddTemplate(page, "RisingArea", {0, -350}).Get<game::FlyingRewardCreator>();
    add("Rise", {0, -70}, [&creator] {
        creator.StartRoutine(
            creator.CreateAndAnim(ChestContent(4), game::FlyingRewardCreator::StartHeight::Random, {}));
    });
}

}  // namespace tools
