#pragma once

#include "engine/scene/component.h"

#include <string>

namespace game::troupel {

// On a text field: knows what its font can't show. It takes nothing out of the text, since players write in
// every script.
class InputFieldChecker final : public engine::Component {
public:
    // A regular expression for a run of such characters.
    const std::string& Pattern() const { return pattern; }

    void WhenCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    std::string characterSet;  // of the field's font, as between the brackets of a regular expression
    std::string pattern;
};

}  // namespace game::troupel
