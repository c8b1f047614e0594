#pragma once

#include "game/ui/widgets/scene/on_object_click_handler.h"
#include "ui/popup/base_popup_handler.h"

namespace game {

// Tells why something can't be done now. Its template gives it an order above all other popups.
class NoticePopup : public ui::BasePopupHandler, public IOnObjectClickListener {
public:
    void OnClickQuit() { ClickAndClose({}); }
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
    InternetConnectionPopup() : NoticePopup("InternetConnectionPopup") {}
};

void RegisterNoticeComponents();

}  // namespace game
