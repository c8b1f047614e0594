#pragma once

#include "engine/ui/button.h"

#include <string>

namespace engine {
class TextLabel;
}

namespace game {

// A button whose label changes its font material while it can't be pressed.
class CustomButton final : public engine::Button {
public:
    void Describe(engine::Fields& fields) override;

protected:
    void ShowState(engine::ControlState shown, engine::Pace pace) override;

private:
    engine::TextLabel* targetText = nullptr;
    std::string normalFontMaterial, disabledFontMaterial;
};

}  // namespace game
