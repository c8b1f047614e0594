#pragma once

#include "engine/core/tasks/task.h"
#include "game/meta/home/flow/results_of_flow.h"
#include "ui/screen/any_value.h"

namespace game {

// Acts on what a popup of the home was closed with, whether a check or an icon opened it.
class PopupFollowUp {
public:
    // A RewardParam is granted, shown and followed by the offer to sign in; a PlayButtonResult leads to the
    // ready popup; the season pass's close value goes to the pass. Any other value changes nothing. A failure
    // is logged, and answers Normal.
    static engine::Task<ResultsOfFlow> Process(ui::AnyValue closeParam);
};

}  // namespace game
