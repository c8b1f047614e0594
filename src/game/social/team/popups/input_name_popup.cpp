/*
 * Asks for a name, checks it while it is typed and stores it through Teams(). OnWillEnter tells
 * from the parameter whether the player is forced, and OnInputFieldChanged and OnClickOK both
 * judge the trimmed text with ValidateName. The storing runs in the application scope with a
 * Handle to the popup, so it can outlast the popup. After that the rankings are told and the popup
 * closes with the name as its answer, which EnsureName turns into a bool.
 */
#include "game/social/team/popups/input_name_popup.h"

#include "engine/core/encoding/utf8.h"
#include "engine/core/tasks/waits.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text_field.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/social/leaderboard/leaderboard_data_helper.h"
#include "game/social/race/service/vantrell_race_helper.h"
#include "game/social/rush/vantrell_rush_helper.h"
#include "game/social/team/popups/popup_utility.h"
#include "game/social/team/widgets/bad_word_filter.h"
#include "game/social/team/widgets/team_screen_helper.h"
#include "platform/account/ostrane_helper.h"
#include "services/team/troupel_config.h"
#include "ui/lock/screen_wait.h"

namespace game::troupel {

using namespace engine;

namespace {

const char* ComplaintAbout(InputNamePopup::ValidateResult result) {
    // OK gets the text for invalid names too, because OnInputFieldChanged sets it even while the
    // label is hidden.
    return result == InputNamePopup::ValidateResult::TooShort ? "Type at least three characters."
                                                              : texts::invalidName;
}

const char* NameInvitation(InputNamePopup::State state) {
    switch (state) {
        case InputNamePopup::State::ChangeName:
            return "You can change your\nname. <color=#C41414>only once!";
        case InputNamePopup::State::DazeziDeda:
            return "Please type your name\nto join Dazezi Deda.";
        case InputNamePopup::State::DevadOvizu:
            return "Please type your name\nto join Devad Ovizu.";
        case InputNamePopup::State::Team:
            break;
    }
    return "Please type your name\nto join a team.";
}

}  // namespace

Task<bool> InputNamePopup::EnsureName(State state, ui::ScreenPatience patience) {
    if (Teams().IsMyUserExist()) co_return true;
    const ui::AnyValue name = co_await PopupUtility::ShowAsync(Name, Invitation{state, patience});
    // The popup answers with the stored name, so a close without one comes out as an empty string
    // and gives false.
    co_return !Trim(name.Or<std::string>()).empty();
}

InputNamePopup::ValidateResult InputNamePopup::ValidateName(const std::string& text) {
    // Bad words are looked for first, so a short one is reported as invalid and not as too short.
    if (BadWordFilter::IsContainBadWord(text)) return ValidateResult::BadWord;
    return HasThreeCharacters(text) ? ValidateResult::OK : ValidateResult::TooShort;
}

void InputNamePopup::WhenCreated() {
    // The grey button is wired as well, so that pressing it brings the complaint as a toast.
    for (Button* button : {okButton, okGreyButton})
        button->AddListener([this] { OnClickOK(); });
    changes = inputField->OnChange([this](const std::string&) { OnInputFieldChanged(); });
    submits = inputField->OnSubmit([this](const std::string&) { OnClickOK(); });
}

void InputNamePopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    const auto given = param.Or<std::string>();
    const auto invitation = param.Or<Invitation>();
    // A string that is not empty is his present name and means a change. Otherwise the parameter
    // is read as an Invitation, whose default state is Team.
    const State state = given.empty() ? invitation.state : State::ChangeName;
    patience = invitation.patience;
    // No value, rather than an empty string, marks a player without a name; StoreName decides by
    // it whether an unsent name is kept.
    currentName = given.empty() ? std::nullopt : std::optional(given);
    inputField->SetText(given);
    // Has to be set before SetUI, which reads it for the title and the close button.
    isForced = state != State::ChangeName;
    SetUI(state);
    // Judges the text just set, so that the buttons and the error fit it from the start.
    OnInputFieldChanged();
}

void InputNamePopup::SetUI(State state) {
    titleText->SetText(isForced ? "What is your name?" : "Change name");
    innerText->SetText(NameInvitation(state));
    goCloseButton->SetActive(!isForced);
}

std::string InputNamePopup::TypedName() const {
    return std::string(Trim(inputField->Text()));
}

void InputNamePopup::OnInputFieldChanged() {
    const ValidateResult result = ValidateName(TypedName());
    // An empty optional equals no string, so for a player without a name ValidateName alone
    // decides.
    const bool isAcceptable = result == ValidateResult::OK && TypedName() != currentName;
    okButton->Object().SetActive(isAcceptable);
    okGreyButton->Object().SetActive(!isAcceptable);
    // What he found there is no mistake of his.
    const bool isMistake = !isAcceptable && TypedName() != currentName.value_or("");
    // Without a present name, an empty field shows the grey button and no error, while "ab" shows
    // both.
    errorIcon->Object().SetActive(isMistake);
    errorMessage->Object().SetActive(isMistake);
    errorMessage->SetText(ComplaintAbout(result));
}

// The grey button and the submit of the field lead here too, so the name is checked again.
void InputNamePopup::OnClickOK() {
    const std::string name = TypedName();
    if (name == currentName) return;
    if (const ValidateResult result = ValidateName(name); result != ValidateResult::OK)
        return Toast(ComplaintAbout(result));
    foundation::ApplicationScope().Run(ChangeNameAsync(this, name));
}

Task<> InputNamePopup::ChangeNameAsync(Handle<InputNamePopup> popup, std::string name) {
    using platform::OstraneHelper;
    const OstraneHelper::Services needed{services::team::TroupelConfig::TroupelUrl()};
    // Who is forced has no other way out: whatever the line is like, the device keeps his name.
    const bool isForced = popup->isForced;
    if (!isForced && OstraneHelper::IsServiceUnavailable(needed))
        co_return co_await OstraneHelper::ShowServiceUnavailableAlert(needed);
    // Serves an answer that comes after the wait was given up: the rankings are told in the
    // background, and the popup is closed if it still exists.
    const auto whenLate = [popup, name](const bool& isStored) {
        if (!isStored) return;
        foundation::ApplicationScope().Run(TellRankings());
        if (popup) PopupUtility::Close(popup.Get(), name);
    };
    // Copied before the first wait, because the popup may be gone after it and its fields could
    // not be read.
    const ui::ScreenPatience patience = popup->patience;
    const std::optional<bool> isStored =
        co_await ui::AwaitOnScreen<bool>(StoreName(name, popup->currentName), whenLate, patience);
    // No value means that the wait ended without an answer. A forced player then goes on with his
    // name, and another one gets the toast, as he does when the answer is false.
    if (!isStored.value_or(isForced)) co_return Toast(texts::networkIsUnstable);
    // Comes before the close, so that a caller waiting for the popup's answer goes on only after
    // this wait.
    co_await ui::AwaitOnScreen(TellRankings(), patience);
    PopupUtility::Close(popup.Get(), name);
}

// Changing "Fox" to "Wolf" with a ServerError sets "Fox" back, updates the data and gives true
// only if "Wolf" is found there. With a refusal "Fox" is set back and the result is false.
Task<bool> InputNamePopup::StoreName(std::string name, std::optional<std::string> before) {
    const DBResult<> result = co_await Teams().ChangeNameAsync(name);
    // These two errors leave open whether the change was made; other errors count as a refusal,
    // except UserNotJoinTeam below.
    const bool isAnswered =
        result.error != DBErrorCode::UnknownError && result.error != DBErrorCode::ServerError;
    if (!isAnswered) {
        // The service may have taken it, and would bring it at the next start.
        Teams().GetTroupel()->SetMyUserName(before.value_or(""));
        // Must end before isTaken is worked out, which compares the name in MyData with the new
        // one.
        co_await Teams().UpdateMyInfoAsync();
    }
    // Without a team, the device alone keeps it.
    const bool isTaken = result.IsSuccess() || result.error == DBErrorCode::UserNotJoinTeam ||
                         (!isAnswered && Teams().MyData().Name == name);
    // Who had no name gets the new one here, since there is none to go back to.
    if (!isTaken) Teams().GetTroupel()->SetMyUserName(before.value_or(name));
    // False needs both a failed change and an earlier name.
    co_return isTaken || !before;
}

// They learn it from a new entry, which should be there before they are shown.
Task<> InputNamePopup::TellRankings() {
    LeaderboardDataHelper::UploadCurrentLevel();
    co_await engine::WaitAll(VantrellRushHelper::SubmitWithoutIncreaseScore(),
                             VantrellRaceHelper::SubmitWithoutIncreaseScore());
}

void InputNamePopup::Describe(Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("okButton", okButton)
        .Add("okGreyButton", okGreyButton)
        .Add("goCloseButton", goCloseButton)
        .Add("inputField", inputField)
        .Add("errorIcon", errorIcon)
        .Add("errorMessage", errorMessage)
        .Add("titleText", titleText)
        .Add("innerText", innerText);
}

}  // namespace game::troupel
