#pragma once

namespace resources {

// Makes the components of this folder known to templates.
void RegisterResourceComponents();

}  // namespace resources
