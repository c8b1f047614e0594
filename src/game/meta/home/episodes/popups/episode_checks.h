/*
 * Declares the episode popups' entries in the home's popup flow. Each names its popup and says
 * whether it may show; the flow itself comes from BaseCheckablePopup.
 */
#pragma once

#include "game/meta/home/flow/base_checkable_popup.h"

namespace game {

// Reports to MetaManager after closing and lets the flow go on.
class MetaComingSoonPopupCheck final : public BaseCheckablePopup {
public:
    std::string PopupName() const override;
    bool CanShow() const override;
    engine::Task<ResultsOfFlow> ProcessAfterClosePopup(ui::AnyValue) override;
};

// Its last step waits for the home to change episodes, so it can take a while to finish.
class MetaEpisodeUnlockPopupCheck final : public BaseCheckablePopup {
public:
    std::string PopupName() const override;
    bool CanShow() const override;
    engine::Task<ResultsOfFlow> ProcessAfterClosePopup(ui::AnyValue) override;
};

// It ends the walk, for its tap leads to the meta page.
class MetaIconTutorialPopupCheck final : public BaseCheckablePopup {
public:
    std::string PopupName() const override;
    bool CanShow() const override;
    engine::Task<ResultsOfFlow> ProcessAfterClosePopup(ui::AnyValue) override;
};

// Overrides the showing itself, because the move to the episode tab belongs to it.
class EpisodePageTutorialPopupCheck final : public BaseCheckablePopup {
public:
    std::string PopupName() const override;
    ui::AnyValue PopupOpenParam() const override;
    bool CanShow() const override;
    engine::Task<ui::AnyValue> ShowPopup() override;
};

}  // namespace game
