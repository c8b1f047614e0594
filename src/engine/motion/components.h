#pragma once

namespace engine {

// Makes the components of this folder known to templates.
void RegisterMotionComponents();

}  // namespace engine
