#pragma once

#include "engine/scene/component.h"

namespace tools {

// The keys of the EditInspector beside it.
class EditInspectorKeys final : public engine::Component {
public:
    void WhenEnabled() override;
    void WhenDisabled() override;
};

}  // namespace tools
