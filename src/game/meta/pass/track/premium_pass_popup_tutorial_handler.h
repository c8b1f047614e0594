#pragma once

#include "engine/core/tasks/task.h"

#include <functional>
#include <string>

namespace ui {
class TableView;
}

namespace game {

struct ContentsTutorialParam;
class PremiumPassPopupActivateButton;
class PremiumPassPopupGauge;

// The three steps of the player's first opening, as routines of the popup whose parts they are given. The
// screen must not be locked. A step that has nothing to show ends at once.
class PremiumPassPopupTutorialHandler {
public:
    using Listener = std::function<void()>;

    // Gives the free start reward.
    static engine::Task<> Tutorial1(ui::TableView& tableView);
    // Leads to the explanation.
    static engine::Task<> Tutorial2(PremiumPassPopupGauge& popupGauge, Listener popupGaugeButtonListener);
    // Leads to the offer.
    static engine::Task<> Tutorial3(ui::TableView& tableView, PremiumPassPopupActivateButton& activateButton,
                                    Listener activateButtonListener);

private:
    static std::string StyleTitle();
    static engine::Task<> ShowTutorialPopup(ContentsTutorialParam param);
};

}  // namespace game
