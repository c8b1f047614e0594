#pragma once

#include "game/meta/shop/banners/popup_banner_area.h"
#include "game/social/race/rules/devad_ovizu_enums.h"

#include <vector>

namespace engine {
class Button;
}

namespace game {

// One of the race's four banners.
class PopupDevadOvizuBannerView : public engine::Component {
public:
    using Type = DevadOvizuBannerType;

    virtual Type MyType() const = 0;
    void Init();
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

    void Describe(engine::Fields& fields) override;

private:
    void Setup() override;

    std::vector<PopupDevadOvizuBannerView*> devadOvizuBannerViews;
};

}  // namespace game
