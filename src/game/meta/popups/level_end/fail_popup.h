#pragma once

#include "game/board/progress/game_end_result.h"
#include "game/play/popups/themed_popup.h"

namespace game {

class BoosterHolder;
class MissionsHolder;
class PicnicBasketIcon;
class PlayButtonsHolder;

// Closes a level that was lost or quit. Its opening is what takes the life and counts the fail. It answers a
// PlayButtonResult.
class FailPopup final : public ThemedPopup {
public:
    static constexpr const char* Name = "FailPopup";

    FailPopup() : ThemedPopup(Name) {}

    // Ends the attempt's record and opens the popup; gives its answer.
    static engine::Task<ui::AnyValue> QueueFailPopup(GameEndResult result);

    void OnWillEnter(const ui::AnyValue& param) override;
    void OnDidEnter(const ui::AnyValue& param) override;
    void OnDidLeave() override;
    void OnEscape() override;
    ui::AnyValue DefaultCloseParam() const override;
    void OnClickQuit();
    void Describe(engine::Fields& fields) override;

private:
    std::string PopupInSFX() const override { return "fail"; }
    void CountFail() const;
    void UpdatePopup();

    BoosterHolder* boosterHolder = nullptr;
    MissionsHolder* missionsHolder = nullptr;
    PlayButtonsHolder* playButtonsHolder = nullptr;
    PicnicBasketIcon* picnicBasketIcon = nullptr;
    int levelIndex = 0;
};

}  // namespace game
