#pragma once

#include "board/level/verify/level_verify.h"

namespace tools {

class EditGameController;

// Whether the edited level may be saved, and what the designer should know of it.
class LevelCheck {
public:
    // False, with a dialog, when there are errors.
    bool Run(EditGameController& level);
    const board::LevelVerifyResult& Latest() const { return latest; }

private:
    board::LevelVerifyResult latest;
};

}  // namespace tools
