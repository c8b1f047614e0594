#pragma once

#include "ui/popup/base_popup_handler.h"

#include <vector>

namespace game {

// Tells what the three steps of the streak bring, and marks the one that the player is at.
class PicnicBasketPopup final : public ui::BasePopupHandler {
public:
    static constexpr const char* Name = "PicnicBasketPopup";

    PicnicBasketPopup() : BasePopupHandler(Name) {}

    void OnWillEnter(const ui::AnyValue& param) override;
    void Describe(engine::Fields& fields) override;

private:
    void Init();

    std::vector<engine::SceneObject*> goChecks;
};

}  // namespace game
