/*
 * Declares a component with a single label, which must be bound before the component is enabled.
 */
#pragma once

#include "engine/scene/component.h"

namespace engine {
class TextLabel;
}

namespace game::troupel {

class TroupelLockedUI final : public engine::Component {
public:
    void WhenEnabled() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::TextLabel* unLockText = nullptr;
};

}  // namespace game::troupel
