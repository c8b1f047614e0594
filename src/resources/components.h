#pragma once

namespace resources {

// Makes the components of this folder, and those of the foundation, known to templates.
void RegisterResourceComponents();

}  // namespace resources
