#pragma once

namespace tools {

void RegisterDevelopComponents();

}  // namespace tools
