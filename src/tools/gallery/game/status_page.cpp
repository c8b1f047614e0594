/*
 * Tries out the status bars: rewards that fly to their targets, popups that change which bars are
 * shown, and calls to hide, show and switch them. A sample home on the Play button counts landings
 * and calls to the shop tab for the readout. AddStatusOverlay also serves the other pages with
 * bars, which call it before ShowUpFromMainPage. Rewards are granted through the reward manager,
 * in the application scope.
 */
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/meta/economy/rewards/reward_manager.h"
#include "game/ui/rewards/iap_reward_popup.h"
#include "game/ui/status/gain/gain_button.h"
#include "game/ui/status/gain/gain_item_helper.h"
#include "game/ui/status/status_overlay.h"
#include "tools/gallery/pages.h"
#include "tools/gallery/parts.h"
#include "ui/popup/popup_manager.h"

#include <fmt/format.h>

namespace tools {

using namespace engine;
using game::RewardInfo;
using game::StatusOverlay;

namespace {

// Stands in for the main page, and for its play button as the place that boosters fly to.
class SampleHome final : public game::GainButton, public game::ICoinStatusMediator {
public:
    SampleHome() : GainButton(game::GainItemHelper::PlayButtonKey) {}

    // Left empty, as the page only counts what lands.
    void GainItem(const RewardInfo&) override {}
    void OnArrived() override {
        ++arrivals;
        game::ArrivedTween(Object());
    }
    void GoToShopTab() override { ++shopTaps; }

    int arrivals = 0, shopTaps = 0;
};

// Three of them lie over one another. Each is opened with its depth.
class BarsPopup final : public ui::BasePopupHandler {
public:
    // The depth serves both as the number in the template's name and as the popup's parameter:
    // Open(1) shows "BarsPopup1" with 1.
    static constexpr int both = 0, coinsAlone = 1, none = 2;

    BarsPopup() : BasePopupHandler("BarsPopup") {}

    static void Open(int depth) { ui::PopupManager::Show(fmt::format("BarsPopup{}", depth), depth); }

    void OnWillEnter(const ui::AnyValue& param) override {
        BasePopupHandler::OnWillEnter(param);
        // Set before the choice below and kept for OnWillLeave, which has to know whether bars
        // were put up. At none, neither call is made.
        depth = param.Or<int>();
        if (depth == both)
            StatusOverlay::ShowUpOnPopup(game::CoinStatusParam(true), game::HeartStatusParam(false, false));
        if (depth == coinsAlone) StatusOverlay::ShowUpOnPopup(game::SelectStatus::CoinStatus);
    }
    void OnWillLeave() override {
        BasePopupHandler::OnWillLeave();
        // Pairs with the ShowUpOnPopup made on entering; the popup without bars put none up, so it
        // takes none down.
        if (depth != none) StatusOverlay::ShowDownUnderPopup();
    }
    void Describe(Fields& fields) override {
        BasePopupHandler::Describe(fields);
        // Each press opens the next depth on top, 0 to 1 to 2, and at 2 closes that popup instead.
        fields.Operation("OnClickMore", [this] { depth == none ? OnClickClose() : Open(depth + 1); });
    }

private:
    int depth = both;
};

void AddBarsPopups(TemplateLibrary& templates) {
    // The three gaps take the panel's y, its title and the button's label; doubled braces come out
    // as single ones. The panels are 340 tall and 180 apart, so neighbours overlap by 160 and all
    // three can be seen.
    constexpr const char* pattern = R"({{
        "template": "BasePopup",
        "BarsPopup": {{}},
        "children": [{{"name": "Panel", "LayoutRect": {{"position": [0, {}], "size": [540, 340]}}, "children": [
            {{"name": "Title", "TextLabel": {{"text": "{}"}}}},
            {{"template": "GreenButton", "LayoutRect": {{"position": [0, -44]}}, "Button": {{"onClick": "OnClickMore"}},
             "children": [{{"name": "Label", "TextLabel": {{"text": "{}"}}}}]}}
        ]}}]
    }})";
    RegisterComponent<BarsPopup>("BarsPopup");
    templates.Add("BarsPopup0", fmt::format(pattern, 180, "Both bars", "More"));
    templates.Add("BarsPopup1", fmt::format(pattern, 0, "Coins alone", "More"));
    templates.Add("BarsPopup2", fmt::format(pattern, -180, "No bars", "OK"));
}

void Grant(const std::vector<RewardInfo>& rewards) {
    foundation::ApplicationScope().Run(
        game::RewardManager::GiveRewardsAndShowAnim(game::TillwardStatus::EARN, rewards, "gallery"));
}

// Eleven rewards of different kinds in one grant, to see many of them fly at once.
void GrantBundle() {
    Grant({RewardInfo::Coin(2500), RewardInfo::InfiniteHeart(60), RewardInfo::Rocket(2),
           RewardInfo::FireCracker(1), RewardInfo::Bomb(3), RewardInfo::Rainbow(1), RewardInfo::Scoop(5),
           RewardInfo::PastryBag(2), RewardInfo::RollingPin(1), RewardInfo::MixingBowl(10),
           RewardInfo::InfiniteBomb(90)});
}

}  // namespace

// The bars belong at the screen's upper edge, so a band takes the place of the gallery's title.
void AddStatusOverlay(SceneObject& page) {
    SceneObject& screen = page.AddChild("Overlays");
    const ScreenArea& area = page.GetScene().Screen();
    const Rect world = area.World();
    // Covers the strip above the safe area plus 108 below its edge. With the world's top at 640
    // and the safe top at 600 it would be 40 + 108 = 148.
    const float bandHeight = world.Top() - area.Safe().Top() + 108;
    screen.Add<LayoutRect>().SetSize({world.width, world.height});
    // The rectangle starts at its lower edge, so taking the height from the top makes the band end
    // exactly at the screen's edge.
    AddImage(screen, "", {world.x, world.Top() - bandHeight, world.width, bandHeight})
        .SetTint({0.98f, 0.72f, 0.78f});
    // Created after the band and under the same parent, which was given the size of the whole
    // world rather than the page.
    page.GetScene().Assets().templates.Create(StatusOverlay::Name, screen);
    screen.Add<ui::OverlayParent>();
}

void ShowBars(SceneObject& page) {
    AddBarsPopups(page.GetScene().Assets().templates);
    AddStatusOverlay(page);
    // The component sits on the button's own object, so boosters fly to the button. The readout
    // and the overlay both keep hold of it.
    auto& home =
        AddButton(page, "Play", Rect::Around({0, -400}, {300, 110}), "green").Object().Add<SampleHome>();
    AddTemplate(page, "InboxButton", {-250, -400});
    AddTemplate(page, "InventoryButton", {250, -400});
    AddReadout(page, {0, -290},
               [&home] { return fmt::format("landed: {}, shop: {}", home.arrivals, home.shopTaps); });
    // The overlay must exist by now. The home is passed as the mediator, so requests for the shop
    // tab raise its counter.
    StatusOverlay::ShowUpFromMainPage(&home, &game::HeartManager::Instance());

    // Plain function pointers, so the lambdas can't capture anything; in return they can be copied
    // into the handlers and outlive this array. Two days passes 2 * 24 * 60 = 2880, which makes
    // the argument minutes.
    const std::pair<const char*, void (*)()> deeds[] = {
        {"Bundle", GrantBundle},
        {"Popups", [] { BarsPopup::Open(BarsPopup::both); }},
        {"Coins", [] { Grant({RewardInfo::Coin(500)}); }},
        {"Use a life", [] { game::HeartManager::Instance().UseHeart(1, "gallery"); }},
        {"Two days", [] { Grant({RewardInfo::InfiniteHeart(2 * 24 * 60)}); }},
        {"Mail lives", [] { Grant({RewardInfo::Heart(3, game::RewardTarget::Inbox)}); }},
        {"Hide", [] { StatusOverlay::AnimHide(0.2); }},
        {"Show", [] { StatusOverlay::AnimShow(0.4); }},
        {"Shop tab", [] { StatusOverlay::ShopOnShopTab(true); }},
        {"Home tab", [] { StatusOverlay::ShopOnShopTab(false); }},
    };
    for (int index = 0; const auto& [text, deed] : deeds) {
        // Worked out before index goes up in the next line. Index 0 gives (-160, 300), 1 gives
        // (160, 300), 2 starts the next row at 190, and 9 ends at (160, -140).
        const int row = index / 2;
        const Vec2 place{index++ % 2 ? 160.0f : -160.0f, 300 - 110 * static_cast<float>(row)};
        OnClick(AddButton(page, text, Rect::Around(place, {290, 88})), deed);
    }
}

}  // namespace tools
