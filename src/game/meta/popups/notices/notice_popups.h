#pragma once

#include "game/ui/widgets/scene/on_object_click_handler.h"
#include "ui/popup/base_popup_handler.h"
#include "ui/popup/popup_manager.h"

namespace game {

// Tells why something can't be done now. Its template gives it an order above all other popups.
class NoticePopup : public ui::BasePopupHandler, public IOnObjectClickListener {
public:
    void OnClickQuit() { ui::PopupManager::Close(); }
    void OnClickObject() override { OnClickQuit(); }
    void Describe(engine::Fields& fields) override;

protected:
    using BasePopupHandler::BasePopupHandler;

    bool AutoSetSortingOrder() const override { return false; }
};

class NoAdsPopup final : public NoticePopup {
public:
    NoAdsPopup() : NoticePopup("NoAdsPopup") {}
};

class InternetConnectionPopup final : public NoticePopup {
public:
    static constexpr const char* Name = "InternetConnectionPopup";

    InternetConnectionPopup() : NoticePopup(Name) {}

    // For what needs the network: false when the phone has none, and then this popup says so.
    static bool RequireNetwork();
};

// Every level is cleared.
class ComingSoonPopup final : public ui::BasePopupHandler {
public:
    ComingSoonPopup() : BasePopupHandler("ComingSoonPopup") {}
};

// Confirms a purchase, above whatever is open.
class BuySuccessPopup : public ui::BasePopupHandler, public IOnObjectClickListener {
public:
    BuySuccessPopup() : BasePopupHandler("BuySuccessPopup") {}

    void OnClickObject() override { OnClickClose(); }

protected:
    using BasePopupHandler::BasePopupHandler;

    bool AutoSetSortingOrder() const override { return false; }
};

}  // namespace game
