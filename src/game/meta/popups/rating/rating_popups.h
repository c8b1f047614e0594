#pragma once

#include "game/ui/widgets/scene/on_object_click_handler.h"
#include "ui/popup/base_popup_handler.h"
#include "ui/popup/popup_manager.h"

namespace game {

// One of the three questions on the way to a rating.
class RatingQuestion : public ui::BasePopupHandler, public IOnObjectClickListener {
public:
    virtual void OnClickYes() = 0;
    virtual void OnClickNo() { OnClickQuit(); }
    void OnClickQuit() { ui::PopupManager::Close(); }
    void OnClickObject() override { OnClickQuit(); }
    void Describe(engine::Fields& fields) override;

protected:
    using BasePopupHandler::BasePopupHandler;

    // Leads the player there, notes that he went, and closes.
    void Accept(void (*leadOn)());
};

// Answers yes or no, and nothing when it is merely closed.
class HavingFunPopup final : public RatingQuestion {
public:
    HavingFunPopup() : RatingQuestion("HavingFunPopup") {}

    void OnWillEnter(const ui::AnyValue& param) override;
    void OnClickYes() override { ui::PopupManager::Close(true); }
    void OnClickNo() override { ui::PopupManager::Close(false); }
};

class RateUsPopup final : public RatingQuestion {
public:
    RateUsPopup() : RatingQuestion("RateUsPopup") {}

    void OnClickYes() override;
};

class SendUsFeedbackPopup final : public RatingQuestion {
public:
    SendUsFeedbackPopup() : RatingQuestion("SendUsFeedbackPopup") {}

    void OnClickYes() override;
};

}  // namespace game
