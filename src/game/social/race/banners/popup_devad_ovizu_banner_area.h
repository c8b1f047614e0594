#pragma once

#include "game/meta/shop/banners/popup_banner_area.h"
#include "game/social/race/rules/devad_ovizu_enums.h"

#include <string>
#include <vector>

namespace engine {
class Button;
}

namespace game {

class PopupDevadOvizuBannerArea;

// One of the race's four banners.
class PopupDevadOvizuBannerView : public engine::Component {
public:
    using Type = DevadOvizuBannerType;

    virtual Type MyType() const = 0;
    void Init(PopupDevadOvizuBannerArea& devadOvizuBannerArea);
    // It runs in the application's scope, for it may hide or close the popup that carries the banner.
    virtual engine::Task<> OnClick() { return {}; }

    void Describe(engine::Fields& fields) override;

private:
    virtual void SetView() = 0;

    engine::Button* button = nullptr;  // may be none
};

// The dog race in a popup's strip. A claim closes that popup, so it must be one that can do without an
// answer.
class PopupDevadOvizuBannerArea final : public PopupBannerArea {
public:
    int Priority() const override { return 1; }
    Type PosType() const override { return Type::BottomOfScreen; }
    bool CanShow() const override;
    engine::Task<> AnimEnter() override { return SlideIn(-Height()); }

    void OnButton(const engine::SceneObject& banner);
    // Banners go by the names of their objects. An unknown name gives none, and does nothing.
    engine::Task<> ButtonAction(const std::string& bannerName);
    PopupDevadOvizuBannerView* GetClickedDevadOvizuView(const std::string& bannerName) const;

    void Describe(engine::Fields& fields) override;

private:
    void Setup() override;

    std::vector<PopupDevadOvizuBannerView*> devadOvizuBannerViews;
};

}  // namespace game
