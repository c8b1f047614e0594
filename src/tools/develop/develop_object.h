#pragma once

#include "engine/scene/component.h"

namespace tools {

// When it starts, it hides its object unless this is one of the kinds of build that it names.
class DevelopObject final : public engine::Component {
public:
    enum TYPE { EDITOR = 1, CHEAT = 2, DEVELOP = 4, ALL = EDITOR | CHEAT | DEVELOP };

    void WhenStarted() override;
    void Describe(engine::Fields& fields) override;

    int Type = ALL;
};

}  // namespace tools
