#pragma once

#include "ui/tabs/tab.h"

namespace game {

class ShopTableHandler;

// The main page's leftmost tab.
class ShopTab final : public ui::Tab {
public:
    ui::TabType TabType() const override;
    void Initialize(ui::TabSwiper& swiper) override;
    void UnInitialize() override;
    void OnWillLoad() override;
    engine::Task<bool> OnDidLoad() override;
    void OnDidUnload() override;

    void Describe(engine::Fields& fields) override;

private:
    ShopTableHandler* shopTable = nullptr;
    engine::SceneObject* inventory = nullptr;  // a place for rewards to fly to
};

}  // namespace game
