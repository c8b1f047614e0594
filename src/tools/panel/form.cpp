/*
 * Builds the panels' forms out of named templates. Each value control gets a Binding, which
 * carries data both ways: its show function reads the value into the control, and its subscription
 * passes edits to the value's write function. A value changed from elsewhere appears when Redraw
 * runs the Bindings below the form's parent. The Bindings sit on the scene objects, so rows and
 * other short-lived Form objects can go once the controls are made.
 */
#include "tools/panel/form.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "engine/ui/button.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/layout_element.h"
#include "engine/ui/slider.h"
#include "engine/ui/text_field.h"
#include "engine/ui/toggle.h"
#include "tools/panel/value_controls.h"

namespace tools {
namespace {

using namespace engine;

// Ties a control to its value for as long as the control exists.
class Binding final : public Component {
public:
    // Holding the editing subscription here ends the writing together with the control.
    Binding(std::function<void()> showValue, Subscription editing)
        : show(std::move(showValue)), editing(std::move(editing)) {}

    void WhenCreated() override {
        field = Object().Get<TextField>();
        // Redraws pass over a field while it has the focus, so the end of typing is the moment to
        // catch up with the value.
        if (field) ending = field->OnEnd([this](const std::string&) { Show(); });
        Show();
    }
    // A focused field is left alone, or a redraw would overwrite what is half typed.
    void Show() const {
        // A field also ends its typing because it is being taken away, and then its value may be gone.
        if (Object().Exists() && !(field && field->IsFocused())) show();
    }

private:
    std::function<void()> show;
    TextField* field = nullptr;
    Subscription editing, ending;
};

// Keeps the height that the control has at this moment, so a different height must be set before
// this call.
void SetWidth(SceneObject& control, float width, float flexible) {
    auto& element = control.GetOrAdd<LayoutElement>();
    element.SetPreferred({width, control.Rect()->Size().y});
    element.SetFlexible(flexible);
}

}  // namespace

// Reaches the controls in nested rows and boxes too, so a redraw of the outermost form is enough.
void Form::Redraw() const {
    for (const Binding* binding : parent->AllBelow<Binding>())
        binding->Show();
}

void Form::Clear() const {
    for (SceneObject* child : parent->Children())
        child->Destroy();
}

SceneObject& Form::Add(const char* templateName, const std::string& name) const {
    SceneObject& made = *parent->GetScene().Assets().templates.Create(templateName, *parent);
    made.SetName(name);
    return made;
}

void Form::OnRedraw(std::function<void()> show) const {
    // The empty subscription makes this a display without editing.
    parent->Add<Binding>(std::move(show), Subscription());
}

SceneObject& Form::AddText(const char* templateName, const std::string& name,
                           std::function<std::string()> read) const {
    SceneObject& text = Add(templateName, name);
    // The Binding sits on the text's own object, so the label it refers to lives as long as it
    // does.
    Form(text).OnRedraw([&shown = *text.Get<TextLabel>(), read] { shown.SetText(read()); });
    return text;
}

Form Form::Row(const std::string& caption) const {
    const Form row(Add("ToolRow", caption.empty() ? "Row" : caption));
    // Without a caption the row has no label, and its controls start at its edge.
    if (caption.empty()) return row;
    SceneObject& label = row.Add("ToolLabel", "Caption");
    label.Get<TextLabel>()->SetText(caption);
    SetWidth(label, captionWidth, 0);
    return row;
}

Form Form::Box(const std::string& name) const {
    return Form(Add("ToolBox", name));
}

void Form::Heading(const std::string& text) const {
    Add("PanelHeading", text).Get<TextLabel>()->SetText(text);
}

void Form::Banner(const std::string& name, std::function<std::string()> read) const {
    AddText("PanelBanner", name, std::move(read));
}

void Form::Note(const std::string& name, std::function<std::string()> read, int lines) const {
    SceneObject& note = AddText("PanelNote", name, std::move(read));
    // Each line takes 34 units of height, so 3 lines make 102.
    note.Get<LayoutElement>()->SetPreferred({-1, 34.f * static_cast<float>(lines)});
}

void Form::Label(const std::string& name, std::function<std::string()> read) const {
    SetWidth(AddText("ToolLabel", name, std::move(read)), 70, 0.5f);
}

SceneObject& Form::Button(const std::string& text, std::function<void()> onClick) const {
    SceneObject& button = Add("ToolButton", text);
    SetWidth(button, 50, 1);
    button.GetBelow<TextLabel>()->SetText(text);
    // Within Form the bare name Button means this method, so the class needs its namespace.
    button.Get<engine::Button>()->AddListener(std::move(onClick));
    return button;
}

// Writes the value at every change of the text, unlike Entry, which waits for the end of typing.
SceneObject& Form::Text(const std::string& name, Bound<std::string> value, int lines) const {
    SceneObject& field = Add("ToolField", name);
    if (lines > 1) {
        // Must come before SetWidth, which takes over the height found here: 3 lines give 102.
        field.Rect()->SetSize({0, 34.f * static_cast<float>(lines)});
        field.Get<TextField>()->SetLines(TextFieldLines::Several);
        field.GetBelow<TextLabel>()->SetAlignment({0, 1});
    }
    SetWidth(field, 70, 1);
    auto& input = field.Add<TextInput>();
    field.Add<Binding>([&input, value] { input.SetText(value.read()); },
                       input.onTextChanged.Add(value.write));
    return field;
}

// For values that shouldn't see half-typed text. The writer is subscribed while the arguments of
// Add are evaluated, hence before the Binding's own handler, which shows the value again and
// counts on the write having come first.
void Form::Entry(const std::string& name, Bound<std::string> value) const {
    SceneObject& field = Add("ToolField", name);
    SetWidth(field, 70, 1);
    auto& input = field.Add<TextInput>();
    field.Add<Binding>([&input, value] { input.SetText(value.read()); },
                       field.Get<TextField>()->OnEnd([&field, value](const std::string& typed) {
                           // Typing also ends when the field is taken away; the text is then
                           // dropped, as its value may be gone.
                           if (field.Exists()) value.write(typed);
                       }));
}

template <typename T>
void Form::AddNumber(const std::string& name, Bound<T> value) const {
    SceneObject& field = Add("ToolField", name);
    SetWidth(field, 70, 1);
    auto& input = field.Add<NumberInputField<T>>();
    field.Add<Binding>([&input, value] { input.SetValue(value.read()); },
                       input.onValueChanged.Add(value.write));
}

void Form::Int(const std::string& name, Bound<int> value) const {
    AddNumber(name, std::move(value));
}

void Form::Float(const std::string& name, Bound<float> value) const {
    AddNumber(name, std::move(value));
}

// Makes a slider and a number field side by side that edit one value. An IntSlider "Lives" with
// most 5 gives the objects "LivesSlider", ranging from 0 to 5, and "Lives". The single Binding
// sits on the field and sets both through the NumberSlider.
template <typename T>
void Form::AddSlider(const std::string& name, Bound<T> value, T most) const {
    auto& slider = *Add("ToolSlider", name + "Slider").Get<Slider>();
    slider.SetRange(0, static_cast<float>(most));
    SetWidth(slider.Object(), 120, 1);
    SceneObject& field = Add("ToolField", name);
    SetWidth(field, 90, 0);
    // Whole numbers get no count of decimals, fractions get 2.
    const std::optional<int> decimals = std::is_integral_v<T> ? std::nullopt : std::optional(2);
    auto& pair = field.Add<NumberSlider<T>>(slider, field.Add<NumberInputField<T>>(), decimals);
    field.Add<Binding>([&pair, value] { pair.SetValue(value.read()); }, pair.onValueChanged.Add(value.write));
}

void Form::IntSlider(const std::string& name, Bound<int> value, int most) const {
    AddSlider(name, std::move(value), most);
}

void Form::FloatSlider(const std::string& name, Bound<float> value) const {
    // Fractions run from 0 to 1; just the whole-number slider lets the caller choose the top.
    AddSlider(name, std::move(value), 1.f);
}

void Form::Check(const std::string& text, Bound<bool> value) const {
    SceneObject& box = Add("ToolToggle", text);
    SetWidth(box, 100, 1);
    box.GetBelow<TextLabel>()->SetText(text);
    auto& toggle = *box.Get<Toggle>();
    // The silent setter is used because showing a value is no edit and shouldn't be written back.
    box.Add<Binding>([&toggle, value] { toggle.SetOnSilently(value.read()); }, toggle.OnChange(value.write));
}

Dropdown& Form::Choice(const std::string& name, std::vector<std::string> options, Bound<int> value) const {
    SceneObject& box = Add("ToolDropdown", name);
    SetWidth(box, 200, 2);
    auto& dropdown = *box.Get<Dropdown>();
    // The options go in before the Binding, whose first Show already chooses one of them by its
    // position.
    dropdown.SetOptions(std::move(options));
    box.Add<Binding>([&dropdown, value] { dropdown.ChooseSilently(value.read()); },
                     dropdown.OnChange(value.write));
    return dropdown;
}

}  // namespace tools
