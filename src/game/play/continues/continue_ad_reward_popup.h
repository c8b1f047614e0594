#pragma once

#include "game/play/popups/themed_popup.h"

namespace game {

class ContinueAdRewardPopupAdBadgeHolder;

// Follows an offer's first video: the player plays on with what he has earned, or watches the next. However
// it closes, the level goes on. It comes and goes without a sound, and isn't noted as seen.
class ContinueAdRewardPopup final : public ThemedPopup {
public:
    ContinueAdRewardPopup() : ThemedPopup("ContinueAdRewardPopup") {}

    void OnWillEnter(const ui::AnyValue&) override;
    void OnDidEnter(const ui::AnyValue&) override { StartRoutine(Anim()); }
    void OnWillLeave() override;

    void Describe(engine::Fields& fields) override;

private:
    bool CanEscape() const override { return false; }

    void SetDescription();
    void SetButtons();
    engine::Task<> Anim();
    void OnClickWatchAd();
    engine::Task<> ProcessWatchAd();

    engine::LayoutRect* playButtonRect = nullptr;
    engine::SceneObject* goWatchButton = nullptr;
    engine::TextLabel* descTMP = nullptr;
    ContinueAdRewardPopupAdBadgeHolder* badgeHolder = nullptr;
};

}  // namespace game
