#pragma once

namespace ui {

// Lets templates use the components of this folder.
void RegisterUiFrameworkComponents();

}  // namespace ui
