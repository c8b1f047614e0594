#pragma once

namespace engine {

// Lets templates use the components of this folder.
void RegisterUiComponents();

}  // namespace engine
