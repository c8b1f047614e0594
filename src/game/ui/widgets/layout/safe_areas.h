#pragma once

#include "ui/safe_area/extensible_safe_area.h"

namespace game {

// Lets the safe area reach a third of the way under the notch and the bottom bar.
class CustomSafeArea final : public ui::AbstractSafeAreaExtension {
public:
    bool NeedUpdate() override { return false; }
    void ChangeSafeAreaInPixel(engine::Rect&) override {}
    void ChangeSafeAreaInRatio(engine::Rect& area) override;
};

// Moves its rectangle, or changes its height, by half the notch. Once, when it is made.
class SimpleSafeArea final : public engine::Component {
public:
    enum class Direction { Down, Up };
    enum class Type { Move, Expand, Shrink };

    // The height of what is covered at the top, in design units.
    static float SizeDifference();

    void WhenCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    float sensitivity = 1;
    Direction move = Direction::Down;
    Type type = Type::Move;
};

// Draws its rectangle's upper and lower edge in by a part of what is covered there. Once, when it is made.
class MinMaxSafeArea final : public engine::Component {
public:
    void WhenCreated() override;
};

}  // namespace game
