#pragma once

#include "engine/graphics/geometry.h"
#include "engine/scene/component.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/shop/store/store_system.h"

#include <string>
#include <vector>

namespace engine {
class Button;
class LayoutRect;
}  // namespace engine

namespace game {

class PopupBannerArea;
class PopupBundleBanner;
class PopupBundleBannerArea;

// The strip at the bottom of a level's popup. It stands on the popup's own object, shows the best of the
// areas below it, makes room for that, and carries out the taps on it.
class BasePopupBottomBannerHandler : public engine::Component {
public:
    // From now on a click on the button reaches the strip above it, as a tap on that object.
    static void RouteTaps(engine::Button& button, engine::SceneObject& goButton);

    // When the popup is about to enter; UnInit when it has left.
    void InitBanners();
    void InitBannersWithChanceInfo(LogHelper::How how);
    void UnInit();
    // Chooses the area again.
    void Refresh();

    void OnButton(const engine::SceneObject& goButton);

    void WhenCreated() override;
    void Describe(engine::Fields& fields) override;

protected:
    // It runs in the application's scope, for it hides or closes the popup.
    virtual engine::Task<> ButtonAction(std::string buttonName) = 0;

    // Each does nothing for a name that is not its own.
    engine::Task<> SyncIfTapped(const std::string& buttonName);
    // The popup steps aside for the grant, and stays hidden. False when nothing was bought.
    engine::Task<bool> BuyIfTapped(std::string buttonName, GainAnimation showGainAnimation);
    // The same, and it comes back without that banner.
    engine::Task<> BuyAndComeBack(std::string buttonName, GainAnimation showGainAnimation);

private:
    PopupBannerArea* ChooseArea() const;
    void Arrange();
    void MakeRoomBelowBody();

    engine::LayoutRect* canvasArea = nullptr;
    engine::LayoutRect* popupBody = nullptr;

    engine::Vec2 bodyRestPosition;
    std::vector<PopupBannerArea*> bannerAreaList;  // the best first
    PopupBannerArea* currentArea = nullptr;
    PopupBundleBannerArea* bundleBannerArea = nullptr;
    bool isGranting = false;
    engine::Subscription grants;
};

}  // namespace game
