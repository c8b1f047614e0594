#pragma once

#include "engine/graphics/geometry.h"
#include "engine/scene/component.h"
#include "engine/scene/content_size.h"

#include <optional>

namespace engine {

// Says what a layout shall make of its object, in place of what the content says.
class LayoutElement final : public Component {
public:
    // An axis below 0 is left to the content.
    Vec2 Preferred() const { return preferred; }
    void SetPreferred(Vec2 size);
    // Its share of the room that a row or a column has to spare.
    float Flexible() const { return flexible; }
    void SetFlexible(float share);
    // The layout passes it by: a background, a badge.
    bool IsIgnored() const { return ignored; }
    void SetIgnored(bool yes);

    void WhenEnabled() override { TellLayout(); }
    void WhenDisabled() override { TellLayout(); }
    void Describe(Fields& fields) override;

private:
    void TellLayout();

    Vec2 preferred{-1, -1};
    float flexible = 0;
    bool ignored = false;
};

// What an object would like to measure: by its LayoutElement, else by its text or layout. None without any.
std::optional<float> PreferredWidthOf(const SceneObject& object);
std::optional<float> PreferredHeightOf(const SceneObject& object, float width);

// Keeps its object's rectangle as wide or as high as the object would like to be.
class SizeFitter final : public Component, public ContentSizeListener {
public:
    enum class Fit { Width, Height, Both };
    void SetFit(Fit axes);

    void WhenEnabled() override { AskToSettle(); }
    void WhenResized() override { AskToSettle(); }
    void WhenContentSizeChanged() override { AskToSettle(); }
    // Also for those who need the size at once.
    void Settle() override;
    void Describe(Fields& fields) override;

private:
    Fit fit = Fit::Both;
};

}  // namespace engine
