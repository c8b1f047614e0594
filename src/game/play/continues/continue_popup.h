#pragma once

#include "game/play/continues/continue_helper.h"
#include "game/play/popups/themed_popup.h"

namespace game {

class ContinueButtonHandler;
class ContinueMissionsHolder;
class ContinuePopupDepthHandler;

// Offers more moves to a player who has none left, and shows what giving up would cost before it lets him. It
// only answers, with a ContinueResult: ContinueHelper::ContinueGame takes the coins and adds the moves.
class ContinuePopup final : public ThemedPopup {
public:
    ContinuePopup() : ThemedPopup("ContinuePopup") {}

    void ClosePopup(ContinueResult result);
    // When it is back from stepping aside for a shop.
    void OnPopupShowUpAgain();
    // Where the growth of the moves sets out.
    const engine::SceneObject& AddMoreMovesTextAnimPos() const { return *addMoreMovesTextAnimPos; }

    void OnWillEnter(const ui::AnyValue& param) override;
    void OnWillLeave() override;
    void OnDidLeave() override;
    void OnEscape() override;
    // A stray tap, meant for the board, must not give the level up.
    void OnClickCurtain() override {}
    ui::AnyValue DefaultCloseParam() const override { return ContinueResult::NotUse; }

    void Describe(engine::Fields& fields) override;

private:
    bool IsPlayPopupOutSFX() const override { return isDecidedToUseContinue; }
    std::string PopupInSFX() const override { return "outofmoves"; }
    std::string PopupOutSFX() const override { return "continue"; }

    void OnClickPlayOn();
    void UseContinue();
    void OnClickWatchAd();
    void OnClickQuit();
    // No routines of the popup, which is switched off halfway.
    static engine::Task<> WatchAd(engine::Handle<ContinuePopup> popup);
    static engine::Task<> OfferBundle(engine::Handle<ContinuePopup> popup, std::string bundleId);

    ContinuePopupDepthHandler* depthHandler = nullptr;
    ContinueButtonHandler* buttonHandler = nullptr;
    ContinueMissionsHolder* missionsHolder = nullptr;
    engine::SceneObject* addMoreMovesTextAnimPos = nullptr;
    bool isDecidedToUseContinue = false;
};

}  // namespace game
