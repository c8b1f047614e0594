/*
 * Holds one colour as a complete parameter, and copies itself through Clone for code that only
 * knows it as a Parameter.
 */
#pragma once

#include "board/model/grid/color_index.h"
#include "board/model/rules/parameter.h"

namespace board {

class ColorParameter : public Parameter {
public:
    ColorParameter() = default;
    explicit ColorParameter(ColorIndex color) : Color(color) {}
    std::unique_ptr<Parameter> Clone() const override { return std::make_unique<ColorParameter>(*this); }

    ColorIndex Color;
};

}  // namespace board
