/*
 * Fills a two-button question from its Param and hands the pressed button on as a bool through the
 * base's close. The buttons are wired once at creation and the texts are set at each entry, so one
 * instance can ask different questions without gathering listeners.
 */
#include "game/social/team/popups/common_two_button_popup.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/button.h"

namespace game::troupel {

void CommonTwoButtonPopup::WhenCreated() {
    greenBtn->AddListener([this] { OnClickGreen(); });
    redBtn->AddListener([this] { OnClickRed(); });
}

void CommonTwoButtonPopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    const auto popupParam = param.Or<Param>();
    title->SetText(popupParam.title);
    message->SetText(popupParam.message);
    greenBtnTM->SetText(popupParam.greenButtonText);
    redBtnTM->SetText(popupParam.redButtonText);
    // Set either way at each entry, so that a warning from an earlier question does not stay.
    goWarning->SetActive(popupParam.extra.has_value());
    if (popupParam.extra) userNameText->SetText(*popupParam.extra + " won't be able to join this team.");
}

void CommonTwoButtonPopup::Describe(engine::Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("greenBtn", greenBtn)
        .Add("greenBtnTM", greenBtnTM)
        .Add("redBtn", redBtn)
        .Add("redBtnTM", redBtnTM)
        .Add("message", message)
        .Add("title", title)
        .Add("goWarning", goWarning)
        .Add("userNameText", userNameText);
}

}  // namespace game::troupel
