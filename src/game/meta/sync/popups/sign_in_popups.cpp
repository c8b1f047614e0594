#include "game/meta/sync/popups/sign_in_popups.h"

#include "engine/core/encoding/utf8.h"
#include "engine/core/enum_names.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/meta/sync/network_recovery_helper.h"
#include "game/ui/title_holder.h"
#include "ui/popup/popup_manager.h"

namespace game {
namespace {

using Network = platform::LoginBridge::TYPE;

std::string Capitalized(const std::string& word) {
    return engine::ToUpper(word.substr(0, 1)) + engine::ToLower(word.substr(1));
}

std::string NetworkName(Network network) {
    return Capitalized(engine::EnumName(network));
}

engine::Task<> ReconnectAccount() {
    co_await NetworkRecoveryHelper::EnsureOstraneReadyAsync();
}

}  // namespace

void SignInPopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    foundation::ApplicationScope().Run(ReconnectAccount());
    goApple->SetActive(IsAppleSupported);
    goGoogle->SetActive(IsGoogleSupported);
}

void SignInPopup::Describe(engine::Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("goApple", goApple)
        .Add("goGoogle", goGoogle)
        .Operation("OnClickFacebook", [] { ui::PopupManager::Close(Network::FACEBOOK); })
        .Operation("OnClickApple", [] { ui::PopupManager::Close(Network::APPLE); })
        .Operation("OnClickGoogle", [] { ui::PopupManager::Close(Network::GOOGLE); });
}

void SignInErrorPopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    const auto* const failure = param.As<Param>();
    const Network* const network = failure ? &failure->network : param.As<Network>();
    if (!network) return;
    if (failure) reasonText->SetText(failure->reason);
    if (failure && !failure->message.empty()) messageText->SetText(failure->message);
    goBridgeIconImages.at(0)->SetActive(*network == Network::FACEBOOK);
    goBridgeIconImages.at(1)->SetActive(*network != Network::FACEBOOK);
    reasonText->Object().SetActive(failure);
    goFacebook->SetActive(!failure && *network == Network::FACEBOOK);
    goApple->SetActive(!failure && *network == Network::APPLE);
}

void SignInErrorPopup::Describe(engine::Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("goBridgeIconImages", goBridgeIconImages)
        .Add("goFacebook", goFacebook)
        .Add("goApple", goApple)
        .Add("messageText", messageText)
        .Add("reasonText", reasonText)
        .Operation("OnClickSignInAgain", [] { ui::PopupManager::Close(true); });
}

void SignOutPopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    if (const Network* const network = param.As<Network>())
        descText->SetText("Do you want to\ndisconnect from " + NetworkName(*network) + "?");
}

void SignOutPopup::Describe(engine::Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("descText", descText).Operation("OnClickDisconnect", [] { ui::PopupManager::Close(true); });
}

std::string SignSuccessPopup::Param::PopupTitle() const {
    return Capitalized(StateString()) + "!";
}

std::string SignSuccessPopup::Param::LoginBridgeString() const {
    return NetworkName(loginBridge);
}

void SignSuccessPopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    const Param* const done = param.As<Param>();
    if (!done) return;
    titleHolder->SetTitle(done->PopupTitle());
    descText->SetText("You've successfully\n" + done->StateString() + " with " + done->LoginBridgeString() +
                      "!");
}

void SignSuccessPopup::Describe(engine::Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("titleHolder", titleHolder).Add("descText", descText);
}

}  // namespace game
