#pragma once

namespace tools {

void RegisterPanelComponents();

}  // namespace tools
