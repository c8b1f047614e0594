/*
 * Declares the popups that accompany a season: its start, its end, an explanation and the
 * celebration of an activation. The start and end popups inherit the title, the sentence and the
 * timer from a common base, while the other two bring their own labels. The widget pointers start
 * as null and are named to the engine in Describe; OnWillEnter uses them unchecked, so they must
 * be bound before a popup opens.
 */
#pragma once

#include "game/ui/widgets/popups/sequential_info_popup.h"
#include "ui/popup/base_popup_handler.h"

namespace engine {
class Animator;
class TextLabel;
}  // namespace engine

namespace game {

class TickAnimTimerHolder;
class TitleHolder;

// Tells that a season has begun or ended.
class PremiumPassNoticePopup : public ui::BasePopupHandler {
public:
    // Covers the widgets of both notices. A derived popup that gains a field needs an override
    // that also calls this one.
    void Describe(engine::Fields& fields) override;

protected:
    using BasePopupHandler::BasePopupHandler;

    // The sentence goes on from the season's title.
    void SetView(const char* sentence);

    // Open to the derived popups because each drives it differently: one starts a countdown, the
    // other sets it to finished.
    TickAnimTimerHolder* popupTimer = nullptr;

private:
    TitleHolder* titleHolder = nullptr;
    engine::TextLabel* description = nullptr;
};

class PremiumPassOpenPopup final : public PremiumPassNoticePopup {
public:
    static constexpr const char* Name = "PremiumPassOpenPopup";

    PremiumPassOpenPopup() : PremiumPassNoticePopup(Name) {}

    void OnWillEnter(const ui::AnyValue& param) override;

private:
    // Escape is refused for as long as the popup is open, so it has to be closed in another way.
    bool CanEscape() const override { return false; }
};

class PremiumPassEndPopup final : public PremiumPassNoticePopup {
public:
    static constexpr const char* Name = "PremiumPassEndPopup";

    PremiumPassEndPopup() : PremiumPassNoticePopup(Name) {}

    void OnWillEnter(const ui::AnyValue& param) override;
};

// Only the title and one text follow the season; the rest is left to SequentialInfoPopup.
class PremiumPassInfoPopup final : public SequentialInfoPopup {
public:
    static constexpr const char* Name = "PremiumPassInfoPopup";

    PremiumPassInfoPopup() : SequentialInfoPopup(Name) {}

    void OnWillEnter(const ui::AnyValue& param) override;
    void Describe(engine::Fields& fields) override;

private:
    engine::TextLabel* title = nullptr;
    engine::TextLabel* descText = nullptr;
};

// Celebrates an activation. It stays until its title's animation has called AnimEnd.
class PremiumPassGainPopup final : public ui::BasePopupHandler {
public:
    static constexpr const char* Name = "PremiumPassGainPopup";

    PremiumPassGainPopup() : BasePopupHandler(Name) {}

    void OnWillEnter(const ui::AnyValue& param) override;
    void Describe(engine::Fields& fields) override;

private:
    std::string PopupInSFX() const override { return "pass_earn"; }
    // The base's own refusal still counts; the animation only adds a second one.
    bool CanEscape() const override { return BasePopupHandler::CanEscape() && !isAnim; }

    engine::Animator* titleAnimator = nullptr;
    engine::TextLabel* descriptionText = nullptr;
    bool isAnim = false;
};

}  // namespace game
