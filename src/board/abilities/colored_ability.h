#pragma once

#include "board/model/grid/capabilities.h"

namespace board {

// Gives an ability a colour, which a merge may set and the view may ask for.
template <typename Base>
class ColoredAbility : public Base, public IColor {
public:
    ColorIndex Color() const override { return color; }
    void SetColor(ColorIndex newColor) override { color = newColor; }
    IColor* AsColor() override { return this; }

protected:
    explicit ColoredAbility(ColorIndex color) : color(color) {}

private:
    ColorIndex color;
};

}  // namespace board
