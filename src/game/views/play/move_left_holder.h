#pragma once

#include "engine/scene/component.h"

#include <string>

namespace engine {
class TextLabel;
}

namespace game {

// A number in three layers: its shadow, its outlined body and the light on top.
class MoveLeftHolder final : public engine::Component {
public:
    void SetText(const std::string& text);
    // Of the two layers that have an outline.
    void SetFontMaterial(const std::string& name);

    void Describe(engine::Fields& fields) override;

private:
    engine::TextLabel* main = nullptr;
    engine::TextLabel* lower = nullptr;
    engine::TextLabel* upper = nullptr;
};

}  // namespace game
