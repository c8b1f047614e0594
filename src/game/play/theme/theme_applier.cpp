/*
 * Puts the look of one theme on objects below the component's own, as a JSON table describes it.
 * Apply loads the text and reads it into ThemeEntries through the nested Fields methods; then each
 * entry finds its target, chooses one element by the theme's name and calls its ApplyTo. Problems
 * are thrown as exceptions, which end the run inside the guard. Objects that were changed before
 * that keep their new look.
 */
#include "game/play/theme/theme_applier.h"

#include "engine/core/json/json_record.h"
#include "engine/core/resources.h"
#include "engine/graphics/color_field.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/ui/image.h"
#include "foundation/diagnostics/guard.h"

#include <algorithm>
#include <stdexcept>

namespace game {
namespace {

using engine::JsonFields;
using engine::SceneObject;
using engine::Vec3;

// Reads a list of numbers, so [3, 4] becomes (3, 4, 0). A member that isn't there leaves the
// vector at the default its owner gave it. The count is checked before the indexing, which needs
// at least two numbers.
void VectorField(JsonFields& fields, std::string_view member, Vec3& vector) {
    std::vector<float> numbers;
    if (fields(member, numbers) != engine::JsonPresence::Present) return;
    if (numbers.size() != 2 && numbers.size() != 3) fields.Fail(member, "it is not two or three numbers");
    vector = {numbers[0], numbers[1], numbers.size() == 3 ? numbers[2] : 0};
}

// A vector of zeros stands for "as it is".
bool IsGiven(Vec3 vector) {
    // Compares the squared length, which saves a root: the limit is a length of 0.00001. A
    // position of [0, 0] thus leaves the object where it is.
    return vector.x * vector.x + vector.y * vector.y + vector.z * vector.z >= 1e-10f;
}

// Gets the component that an element changes. A target that has none, such as a plain text under
// imageThemes, ends the run with its full name in the message.
template <typename T>
T& ThemedPartOf(const SceneObject& target) {
    if (T* const part = target.Get<T>()) return *part;
    throw std::runtime_error(target.FullName() + " is in the wrong list");
}

struct UIThemeElement {
    void Fields(JsonFields& fields) {
        fields("theme", theme);
        engine::ColorField(fields, "color", color);
        fields("sprite", sprite);
        fields("material", material);
        fields("setNativeSize", setNativeSize);
    }
    void ApplyTo(SceneObject& target) const {
        auto& image = ThemedPartOf<engine::Image>(target);
        // The tint has no "as it is": an element without a colour sets the default one, which also
        // takes back the colour of an earlier theme.
        image.SetTint(color);
        if (!sprite.empty()) image.SetSprite(sprite);
        if (!material.empty()) {
            // A name other than "add" and "multiply" means normal blending. Only an empty one
            // keeps the blending the image has.
            image.SetBlending(material == "add"        ? engine::Blend::Add
                              : material == "multiply" ? engine::Blend::Multiply
                                                       : engine::Blend::Normal);
        }
        // Comes after SetSprite, so that the size is taken from the new sprite.
        if (setNativeSize) image.UseSpriteSize();
    }

    std::string theme, sprite;
    std::string material;  // how it blends: "normal", "add" or "multiply"
    engine::Color color;
    bool setNativeSize = false;
};

struct TextThemeElement {
    void Fields(JsonFields& fields) {
        fields("theme", theme);
        engine::ColorField(fields, "color", color);
        fields("fontSharedMaterial", fontSharedMaterial);
        fields("size", size);
    }
    void ApplyTo(SceneObject& target) const {
        auto& text = ThemedPartOf<engine::TextLabel>(target);
        text.SetTint(color);
        if (size > 0) text.SetFontSize(size);
        if (!fontSharedMaterial.empty()) text.SetFontMaterial(fontSharedMaterial);
    }

    std::string theme, fontSharedMaterial;
    engine::Color color;
    // Zero or less keeps the label's font size.
    float size = -1;
};

struct ObjectThemeElement {
    void Fields(JsonFields& fields) {
        fields("theme", theme);
        fields("isOn", isOn);
    }
    void ApplyTo(SceneObject& target) const { target.SetActive(isOn); }

    std::string theme;
    // An element that doesn't say isOn switches its target off.
    bool isOn = false;
};

// What objects with and without a rectangle have in common.
struct PoseThemeElement {
    void Fields(JsonFields& fields) {
        fields("theme", theme);
        VectorField(fields, "localScale", localScale);
        VectorField(fields, "eulerAngles", eulerAngles);
    }
    void ApplyTo(SceneObject& target) const {
        if (IsGiven(localScale)) target.SetLocalScale(localScale);
        // Set without asking IsGiven, because zeros are a real rotation here: they turn back an
        // object that another theme had tilted.
        target.SetLocalAngles(eulerAngles);
    }

    std::string theme;
    // Without a localScale in the table the object goes to its natural size; only zeros written
    // there keep the scale it has.
    Vec3 localScale{1, 1, 1}, eulerAngles;
};

struct TransformThemeElement : PoseThemeElement {
    void Fields(JsonFields& fields) {
        // The methods aren't virtual. ThemeEntry calls those of the concrete element, so each
        // derived element has to call the base's itself, or the theme's name and the pose would be
        // lost.
        PoseThemeElement::Fields(fields);
        VectorField(fields, "localPosition", localPosition);
    }
    void ApplyTo(SceneObject& target) const {
        PoseThemeElement::ApplyTo(target);
        if (IsGiven(localPosition)) target.SetLocalPosition(localPosition);
    }

    Vec3 localPosition;
};

struct RectThemeElement : PoseThemeElement {
    void Fields(JsonFields& fields) {
        PoseThemeElement::Fields(fields);
        VectorField(fields, "anchoredPosition", anchoredPosition);
        VectorField(fields, "sizeDelta", sizeDelta);
    }
    void ApplyTo(SceneObject& target) const {
        // Looked up before the pose is applied, so that a target in the wrong list is left
        // untouched.
        auto& rect = ThemedPartOf<engine::LayoutRect>(target);
        PoseThemeElement::ApplyTo(target);
        if (IsGiven(anchoredPosition)) rect.SetAnchoredPosition(anchoredPosition.Flat());
        if (IsGiven(sizeDelta)) rect.SetSizeDelta(sizeDelta.Flat());
    }

    Vec3 anchoredPosition{1, 1, 1}, sizeDelta;
};

// One target and its looks. An Element needs a member theme, a Fields to be read with and an
// ApplyTo that takes the target.
template <typename Element>
struct ThemeEntry {
    void Fields(JsonFields& fields) {
        fields.Required("target", target);
        fields("elements", elements);
    }
    void Apply(const SceneObject& root, const std::string& themeName) const {
        SceneObject* const found = root.Find(target);
        if (!found) throw std::runtime_error("there is no object " + target);
        // An empty list has no first element to fall back on, and with two for the same theme the
        // choice would be unclear. Only the theme being applied is checked for doubles.
        if (elements.empty() || std::ranges::count(elements, themeName, &Element::theme) > 1)
            throw std::runtime_error(target + " has no element, or two for " + themeName);
        // With elements for Normal and Hard, "Hard" takes the second, while "SuperHard" finds none
        // and takes the first.
        const auto named = std::ranges::find(elements, themeName, &Element::theme);
        (named == elements.end() ? elements.front() : *named).ApplyTo(*found);
    }

    std::string target;  // a path
    std::vector<Element> elements;
};

using ImageTheme = ThemeEntry<UIThemeElement>;
using TextTheme = ThemeEntry<TextThemeElement>;
using ObjectTheme = ThemeEntry<ObjectThemeElement>;
using TransformTheme = ThemeEntry<TransformThemeElement>;
using RectTheme = ThemeEntry<RectThemeElement>;

struct ThemeEntries {
    void Fields(JsonFields& fields) {
        fields("imageThemes", imageThemes);
        fields("textThemes", textThemes);
        fields("objectThemes", objectThemes);
        fields("transformThemes", transformThemes);
        fields("rectThemes", rectThemes);
    }
    void Apply(const SceneObject& root, const std::string& themeName) const {
        // Generic, because the five lists hold entries of different types.
        const auto apply = [&](const auto& entries) {
            for (const auto& entry : entries)
                entry.Apply(root, themeName);
        };
        // The lists go in this order, and each in the order of the table. Where two entries set
        // the same thing on an object, the later one wins.
        apply(imageThemes);
        apply(textThemes);
        apply(objectThemes);
        apply(transformThemes);
        apply(rectThemes);
    }

    std::vector<ImageTheme> imageThemes;
    std::vector<TextTheme> textThemes;
    std::vector<ObjectTheme> objectThemes;
    std::vector<TransformTheme> transformThemes;
    std::vector<RectTheme> rectThemes;
};

}  // namespace

void ThemeApplier::Apply(const std::string& themeName) {
    foundation::Guard(table, [&] {
        const std::optional<std::string> text = engine::Resources::LoadText(table);
        if (!text) throw std::runtime_error("there is no such table");
        // The whole table is read before the first object is touched.
        engine::FromJsonText<ThemeEntries>(*text).Apply(Object(), themeName);
    });
}

void ThemeApplier::Describe(engine::Fields& fields) {
    fields.Add("table", table).Operation("Apply", [this](const std::string& name) { Apply(name); });
}

}  // namespace game
