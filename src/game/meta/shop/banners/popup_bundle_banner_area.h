#pragma once

#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/shop/banners/popup_banner_area.h"

#include <string>
#include <vector>

namespace engine {
class LayoutGroup;
}

namespace game {

class PopupBundleBanner;

// Shows each of the banners below it that has something to offer. Their objects' names must differ.
class PopupBundleBannerArea final : public PopupBannerArea {
public:
    int Priority() const override { return 2; }
    Type PosType() const override { return Type::BottomOfPopup; }
    bool CanShow() const override;
    void UnInit() override;
    engine::Task<> AnimEnter() override;

    // Opens the logs of the offers that show; UnInit closes them.
    void SetChanceInfo(LogHelper::How how);
    // Or none.
    PopupBundleBanner* GetClickedBundleBanner(const std::string& buttonName) const;

    void WhenCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    void Setup() override;

    engine::SceneObject* startPosTransform = nullptr;
    engine::SceneObject* canvasArea = nullptr;
    engine::LayoutGroup* column = nullptr;
    std::vector<PopupBundleBanner*> bundleBanners;
    std::vector<std::string> chanceInfoWhereList;
};

}  // namespace game
