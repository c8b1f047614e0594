#pragma once

namespace tools {

void RegisterEditorComponents();

}  // namespace tools
