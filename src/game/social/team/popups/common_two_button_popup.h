#pragma once

#include "game/social/team/popups/base_popup_handler.h"

#include <optional>
#include <string>

namespace engine {
class Button;
class TextLabel;
}  // namespace engine

namespace game::troupel {

// A question. The red button answers true and the green one false, whichever of them confirms; the close
// button answers nothing.
class CommonTwoButtonPopup final : public BasePopupHandler {
public:
    static constexpr const char* Name = "CommonTwoButtonPopup";

    struct Param {
        std::string title;
        std::string message;  // with tags
        std::string greenButtonText, redButtonText;
        // Who won't be able to join again.
        std::optional<std::string> extra{};
    };

    CommonTwoButtonPopup() : BasePopupHandler(Slide::Silent) {}

    void OnWillEnter(const ui::AnyValue& param) override;
    void OnClickGreen() { OnClickCloseReturnBool(false); }
    void OnClickRed() { OnClickCloseReturnBool(true); }

    void WhenCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Button *greenBtn = nullptr, *redBtn = nullptr;
    engine::TextLabel *greenBtnTM = nullptr, *redBtnTM = nullptr;
    engine::TextLabel *message = nullptr, *title = nullptr;
    engine::SceneObject* goWarning = nullptr;
    engine::TextLabel* userNameText = nullptr;
};

}  // namespace game::troupel
