#pragma once

#include "engine/core/tasks/task.h"
#include "engine/scene/handle.h"
#include "ui/popup/base_popup_handler.h"

namespace game {

// Closes that very popup, wherever it stands, as soon as no popup is opening or closing. Not for its own
// routines, which end with it.
engine::Task<> CloseWhenSettled(engine::Handle<ui::BasePopupHandler> popup, ui::AnyValue answer = {});

}  // namespace game
