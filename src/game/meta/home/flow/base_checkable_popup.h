#pragma once

#include "engine/core/tasks/task.h"
#include "game/meta/home/flow/results_of_flow.h"
#include "ui/screen/any_value.h"

#include <string>

namespace game {

// A popup that the home shows by itself when it is due. A check has no state: that its popup was shown is for
// its feature to remember.
class IPopupCheckable {
public:
    virtual ~IPopupCheckable() = default;

    // Asked only when the walk gets here, so it sees what the checks before it have changed.
    virtual bool CanShow() const = 0;
    // Gives what the popup was closed with.
    virtual engine::Task<ui::AnyValue> ShowPopup() = 0;
    virtual engine::Task<ResultsOfFlow> ProcessAfterClosePopup(ui::AnyValue closeParam) = 0;
};

class BaseCheckablePopup : public IPopupCheckable {
public:
    virtual std::string PopupName() const = 0;
    virtual ui::AnyValue PopupOpenParam() const { return {}; }

    engine::Task<ui::AnyValue> ShowPopup() override;
    // See PopupFollowUp.
    engine::Task<ResultsOfFlow> ProcessAfterClosePopup(ui::AnyValue closeParam) override;
};

}  // namespace game
