/*
 * Answers what size an object would like, and applies it. A LayoutElement's wishes come before
 * those of the content, axis by axis. Changing one tells the listeners for content size and the
 * parent's layout group. SizeFitter only asks to be settled when something changes; Settle then
 * reads the wishes and resizes the rectangle.
 */
#include "engine/ui/layout_element.h"

#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/ui/layout_group.h"

namespace engine {
namespace {

// A disabled element counts like a missing one: -1 on both axes, which leaves them to the content.
Vec2 GivenSizeOf(const SceneObject& object) {
    const auto* element = object.Get<LayoutElement>();
    return element && element->IsEnabled() ? element->Preferred() : Vec2{-1, -1};
}

}  // namespace

void LayoutElement::SetPreferred(Vec2 size) {
    preferred = size;
    TellLayout();
}

void LayoutElement::SetFlexible(float share) {
    flexible = share;
    TellLayout();
}

void LayoutElement::SetIgnored(bool yes) {
    ignored = yes;
    TellLayout();
}

void LayoutElement::TellLayout() {
    TellContentSizeChanged(Object());
    SceneObject* const parent = Object().Parent();
    // The parent is told separately, since flexible and ignored matter to its layout alone and an
    // object at the root has none.
    if (auto* layout = parent ? parent->Get<LayoutGroup>() : nullptr) layout->WhenChildrenChanged();
}

void LayoutElement::Describe(Fields& fields) {
    fields.Add("width", preferred.x)
        .Add("height", preferred.y)
        .Add("flexible", flexible)
        .Add("ignored", ignored);
}

std::optional<float> PreferredWidthOf(const SceneObject& object) {
    // Zero is a given size too. With a preferred size of (120, -1) the width is 120, and the
    // height is asked of the content.
    if (const float given = GivenSizeOf(object).x; given >= 0) return given;
    const auto* content = object.Get<SizedContent>();
    return content ? std::optional(content->PreferredWidth()) : std::nullopt;
}

std::optional<float> PreferredHeightOf(const SceneObject& object, float width) {
    if (const float given = GivenSizeOf(object).y; given >= 0) return given;
    const auto* content = object.Get<SizedContent>();
    return content ? std::optional(content->PreferredHeight(width)) : std::nullopt;
}

void SizeFitter::SetFit(Fit axes) {
    fit = axes;
    AskToSettle();
}

void SizeFitter::Settle() {
    LayoutRect* rect = Object().Rect();
    if (!rect || !IsEnabled()) return;
    Vec2 size = rect->Size();
    // Width goes first, because the height of the content depends on it. An axis without any wish
    // keeps its present size.
    if (fit != Fit::Height) size.x = PreferredWidthOf(Object()).value_or(size.x);
    if (fit != Fit::Width) size.y = PreferredHeightOf(Object(), size.x).value_or(size.y);
    // Setting a size leads back here through WhenResized, so an unchanged one is left alone.
    if (size != rect->Size()) rect->SetSize(size);
}

void SizeFitter::Describe(Fields& fields) {
    fields.Choice("fit", fit, {{"width", Fit::Width}, {"height", Fit::Height}, {"both", Fit::Both}});
}

}  // namespace engine
