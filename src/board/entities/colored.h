#pragma once

#include "board/model/grid/entity.h"

namespace board {

// Gives a kind the colour that its parameter record holds.
template <typename Base>
class Colored : public Base, public IColor {
public:
    // RANDOM without a parameter record.
    ColorIndex Color() const override {
        return this->parameter ? this->parameter->color : ColorIndex::RANDOM;
    }
    void SetColor(ColorIndex color) override {
        if (!this->parameter) this->parameter.emplace();
        this->parameter->color = color;
    }
    ColorIndex GetColor() const override { return Color(); }
    IColor* AsColor() override { return this; }

protected:
    template <typename... Arguments>
    explicit Colored(EntityIndex index, Arguments... arguments) : Base(index, std::move(arguments)...) {}

    // The mission asks for that kind, in this entity's colour or in any.
    bool IsWantedAs(EntityIndex kind, const Entity* missionEntity) const {
        const IColor* const wanted =
            missionEntity && missionEntity->Index() == kind ? missionEntity->As<IColor>() : nullptr;
        return wanted && (wanted->Color() == ColorIndex::ALL || wanted->Color() == Color());
    }
};

}  // namespace board
