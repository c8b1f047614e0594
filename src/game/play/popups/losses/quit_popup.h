#pragma once

#include "game/play/popups/losses/base_penalty_popup_depth_handler.h"
#include "game/play/popups/themed_popup.h"

namespace game {

// The life first, or a plain question where none is at stake; then the events' items and an event's step.
class QuitPopupDepthHandler final : public BasePenaltyPopupDepthHandler {
public:
    void Describe(engine::Fields& fields) override;

private:
    void PlayAppearAnim() override;
    bool CanShowSecondView() const override;
    void SetFirstView() override;
    void SetSecondView() override;
    engine::Task<> ShowTheLifeOnceItIsAtStake();

    engine::SceneObject* goBrokenHeart = nullptr;
    engine::SceneObject* goInfiniteHeart = nullptr;
    engine::TextLabel* descText = nullptr;
};

// Shows a player who wants to leave a running level what that costs, a view for each press of its quit
// button. It answers true when he still wants to after the last.
class QuitPopup final : public ThemedPopup {
public:
    QuitPopup() : ThemedPopup("QuitPopup") {}

    // Whether the player quits. The play page then ends the level: only it knows whether that still runs.
    static engine::Task<bool> ShowAsync();

    void OnWillEnter(const ui::AnyValue& param) override;

    void Describe(engine::Fields& fields) override;

private:
    void OnClickQuit();

    QuitPopupDepthHandler* depthHandler = nullptr;
};

}  // namespace game
