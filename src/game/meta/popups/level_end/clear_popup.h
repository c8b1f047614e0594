#pragma once

#include "game/play/popups/themed_popup.h"

namespace engine {
class Animator;
}

namespace game {

class PicnicBasketIcon;

struct ClearPopupResult {
    int levelIndex = 0;
    bool isFirstClear = false;
    bool goToNextLevel = false;  // closed by its Next button
};

// Closes a cleared level, whose win is stored and paid already. It is opened with the GameEndResult, and
// answers a ClearPopupResult.
class ClearPopup final : public ThemedPopup {
public:
    static constexpr const char* Name = "ClearPopup";

    ClearPopup() : ThemedPopup(Name) {}

    void OnWillEnter(const ui::AnyValue& param) override;
    void OnDidLeave() override;
    void OnDidEnter(const ui::AnyValue& param) override;
    ui::AnyValue DefaultCloseParam() const override { return clearPopupResult; }
    void OnClickNext();
    void OnDataSyncSuccess();
    void Describe(engine::Fields& fields) override;

private:
    std::string PopupInSFX() const override { return "clear"; }
    void UpdatePopupInfo(int levelIndex);
    engine::Task<> ClearAnimation();

    engine::Animator* textAnimator = nullptr;
    engine::Animator* starAnimator = nullptr;
    PicnicBasketIcon* picnicBasketIcon = nullptr;
    ClearPopupResult clearPopupResult;
};

}  // namespace game
