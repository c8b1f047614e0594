#pragma once

#include <functional>
#include <string>
#include <vector>

namespace engine {
class Dropdown;
class SceneObject;
class TextLabel;
}  // namespace engine

namespace tools {

// Where a control's value lives.
template <typename T>
struct Bound {
    std::function<T()> read;
    std::function<void(T)> write;
};

// What is typed counts for nothing until somebody uses it.
inline Bound<std::string> Typed(std::string& text) {
    return {[&text] { return text; }, [&text](std::string typed) { text = std::move(typed); }};
}

// Adds a tester's or designer's controls to an object that has a layout. Each writes its value whenever the
// designer changes it, and shows it anew when the typing ends and at each Redraw. The names are those of the
// objects.
//
//     form.Row("Health").Int("health", Edit(boss.health));
class Form {
public:
    explicit Form(engine::SceneObject& parent, float captionWidth = 170)
        : parent(&parent), captionWidth(captionWidth) {}

    engine::SceneObject& Object() const { return *parent; }
    void Redraw() const;
    void Clear() const;
    // Does it now and at each Redraw, for as long as the object exists.
    void OnRedraw(std::function<void()> show) const;

    // A line of controls behind a caption, which may be empty. The object has the caption's name.
    Form Row(const std::string& caption = "") const;
    // Lines in a frame of their own.
    Form Box(const std::string& name) const;

    void Heading(const std::string& text) const;
    void Label(const std::string& name, std::function<std::string()> read) const;
    // A large text in the middle.
    void Banner(const std::string& name, std::function<std::string()> read) const;
    // A text of so many lines.
    void Note(const std::string& name, std::function<std::string()> read, int lines = 1) const;
    engine::SceneObject& Button(const std::string& text, std::function<void()> onClick) const;
    engine::SceneObject& Text(const std::string& name, Bound<std::string> value, int lines = 1) const;
    // A text that counts only once its typing has ended.
    void Entry(const std::string& name, Bound<std::string> value) const;
    void Int(const std::string& name, Bound<int> value) const;
    void Float(const std::string& name, Bound<float> value) const;
    void IntSlider(const std::string& name, Bound<int> value, int most) const;
    // From 0 to 1, with two decimals.
    void FloatSlider(const std::string& name, Bound<float> value) const;
    void Check(const std::string& text, Bound<bool> value) const;
    engine::Dropdown& Choice(const std::string& name, std::vector<std::string> options,
                             Bound<int> value) const;

private:
    engine::SceneObject& Add(const char* templateName, const std::string& name) const;
    engine::SceneObject& AddText(const char* templateName, const std::string& name,
                                 std::function<std::string()> read) const;
    template <typename T>
    void AddNumber(const std::string& name, Bound<T> value) const;
    template <typename T>
    void AddSlider(const std::string& name, Bound<T> value, T most) const;

    engine::SceneObject* parent;
    float captionWidth;
};

}  // namespace tools
