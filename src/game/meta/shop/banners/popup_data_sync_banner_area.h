#pragma once

#include "game/meta/shop/banners/popup_banner_area.h"

#include <string>

namespace engine {
class Button;
class Image;
class TextLabel;
}  // namespace engine

namespace game {

// Invites a player who has not signed in to keep his progress in the cloud; in the ready and clear popups.
class PopupDataSyncBannerArea final : public PopupBannerArea {
public:
    // Its object's, under which its taps reach the strip.
    static constexpr const char* Name = "PopupDataSyncBannerArea";
    static constexpr int CanShowDataSyncLevel = 6;

    int Priority() const override { return 3; }
    Type PosType() const override { return Type::BottomOfScreen; }
    bool CanShow() const override;
    engine::Task<> AnimEnter() override { return SlideIn(-Height()); }

    static engine::Task<> OnClickSync();

    void WhenCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    void Setup() override { SetTheme(); }
    void SetTheme();
    // Its own, which need not be the top one.
    std::string PopupName() const;

    engine::Image* bgImage = nullptr;
    engine::TextLabel* descriptionText = nullptr;
    engine::Button* syncButton = nullptr;
};

}  // namespace game
