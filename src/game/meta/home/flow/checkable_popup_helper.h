#pragma once

#include "foundation/extensions/lazy_sequence.h"
#include "game/meta/home/flow/base_checkable_popup.h"

#include <memory>
#include <vector>

namespace game {

enum class PopupFlowType {
    ContentsEnd,             // events and seasons that are over
    ContentsCompleteOrOpen,  // offers, gifts, unlocks, starts and tutorials
};

// The two lists of popups that the home walks at each arrival.
class CheckablePopupHelper {
public:
    using Checks = std::vector<std::unique_ptr<IPopupCheckable>>;

    static Checks& PopupCheckList(PopupFlowType flowType);
    // Those that are due. Each is asked when the walk reaches it.
    static foundation::LazySequence<IPopupCheckable*> GetAllPopupCheckList(PopupFlowType flowType);
    // One that had nothing to show in the last walk has now.
    static bool IsAnyLate();
};

}  // namespace game
