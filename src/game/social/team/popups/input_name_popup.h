#pragma once

#include "game/social/team/popups/base_popup_handler.h"
#include "ui/lock/screen_wait.h"

#include <optional>
#include <string>

namespace engine {
class Button;
class Image;
class TextField;
class TextLabel;
}  // namespace engine

namespace game::troupel {

// Asks for the name under which the player is seen by others, and stores it. Opened with a State it ends only
// with a name; opened with his present name it may be closed, and answers only a name that was really
// changed.
class InputNamePopup final : public BasePopupHandler {
public:
    enum class State { ChangeName, Team, DazeziDeda, DevadOvizu };
    enum class ValidateResult { OK, BadWord, Occupied, TooShort };
    static constexpr const char* Name = "InputNamePopup";

    // Shows it unless he has a name. True when he has one then. What it waits for is taken from the patience.
    static engine::Task<bool> EnsureName(State state, ui::ScreenPatience patience = {});
    static ValidateResult ValidateName(const std::string& text);

    InputNamePopup() : BasePopupHandler(Slide::Sounds) {}

    void OnWillEnter(const ui::AnyValue& param) override;
    bool CanEscape() const override { return BasePopupHandler::CanEscape() && !isForced; }

    void WhenCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    struct Invitation {
        State state = State::Team;
        ui::ScreenPatience patience;
    };

    static engine::Task<> ChangeNameAsync(engine::Handle<InputNamePopup> popup, std::string name);
    // False when it was refused or lost, and the name is as before. Who had none keeps it unsent.
    static engine::Task<bool> StoreName(std::string name, std::optional<std::string> before);
    static engine::Task<> TellRankings();

    std::string TypedName() const;
    void SetUI(State state);
    void OnInputFieldChanged();
    void OnClickOK();

    engine::Button *okButton = nullptr, *okGreyButton = nullptr;
    engine::SceneObject* goCloseButton = nullptr;
    engine::TextField* inputField = nullptr;
    engine::Image* errorIcon = nullptr;
    engine::TextLabel *errorMessage = nullptr, *titleText = nullptr, *innerText = nullptr;

    ui::ScreenPatience patience;
    bool isForced = true;
    std::optional<std::string> currentName;
    engine::Subscription changes, submits;
};

}  // namespace game::troupel
