/*
 * Declares the race's four banners and the row that the standings are made of. Each banner names
 * its type, by which PopupDevadOvizuBannerArea picks the one to show, and fills itself in SetView
 * when the area calls Init. Start and Claim add a click flow, while Progress and End keep the
 * base's, which does nothing.
 */
#pragma once

#include "game/social/race/banners/popup_devad_ovizu_banner_area.h"
#include "game/social/race/service/vantrell_race_data.h"

namespace engine {
class Animator;
class Image;
class TextLabel;
}  // namespace engine

namespace game {

// Joins. Its popup steps aside for the race popup, and comes back with the standings.
class DevadOvizuPopupBannerStart final : public PopupDevadOvizuBannerView {
public:
    Type MyType() const override { return Type::Start; }
    engine::Task<> OnClick() override;

    void Describe(engine::Fields& fields) override;

private:
    // Each showing begins with the button visible and the waiting sign hidden.
    void SetView() override { Loading(false); }
    void Loading(bool isOn);
    // OnClick goes on to the race popup only when this gives true.
    engine::Task<bool> ClickStartAsync();

    engine::SceneObject* goStartButton = nullptr;
    engine::SceneObject* buffering = nullptr;
};

// One racer of the standings.
class DevadOvizuPopupBannerProgressUser final : public engine::Component {
public:
    void Init(const vantrell::VantrellItemData& row);

    void Describe(engine::Fields& fields) override;

private:
    engine::Image* bgImage = nullptr;
    engine::Image* medalBadgeImage = nullptr;
    // Takes turns with medalBadgeImage: just one of the two is active after Init.
    engine::SceneObject* goNoMedal = nullptr;
    engine::TextLabel* rankText = nullptr;
    engine::Image* scoreBgImage = nullptr;
    engine::TextLabel* scoreText = nullptr;
    engine::TextLabel* nameText = nullptr;
};

// The standings, best rank first, one view for each racer.
class DevadOvizuPopupBannerProgress final : public PopupDevadOvizuBannerView {
public:
    Type MyType() const override { return Type::Progress; }

    void Describe(engine::Fields& fields) override;

private:
    void SetView() override;

    engine::Animator* animator = nullptr;
    // Their number limits how many racers can be shown.
    std::vector<DevadOvizuPopupBannerProgressUser*> userViews;
};

// Pays, and closes its popup.
class DevadOvizuPopupBannerClaim final : public PopupDevadOvizuBannerView {
public:
    Type MyType() const override { return Type::Claim; }
    engine::Task<> OnClick() override;

    void Describe(engine::Fields& fields) override;

private:
    void SetView() override;

    engine::Image* rewardChestImage = nullptr;
    engine::Image* standImage = nullptr;
    engine::TextLabel* description = nullptr;
};

// Has nothing to fill in, so it appears just as the scene has laid it out.
class DevadOvizuPopupBannerEnd final : public PopupDevadOvizuBannerView {
public:
    Type MyType() const override { return Type::End; }

private:
    void SetView() override {}
};

}  // namespace game
