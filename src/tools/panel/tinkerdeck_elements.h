/*
 * Gives the panel's controls a common way to be switched on or off for the user and to keep their
 * values. WhenCreated leads to Load, which reaches the subclass through LoadFrom, and Save reaches
 * it through SaveTo. A subclass without a value inherits empty transfers, so a key has no effect
 * there. The widget pointers start as null and have to be set before a method uses them.
 */
#pragma once

#include "engine/core/listeners.h"
#include "engine/scene/component.h"

#include <functional>
#include <string>

namespace engine {
class Button;
class Slider;
class TextField;
class TextLabel;
class Toggle;
}  // namespace engine

namespace tools {

struct CheatInfo;

// A control of the panel. With a key it keeps its value in the preferences.
class TinkerdeckElement : public engine::Component {
public:
    virtual bool Interactable() const = 0;
    virtual void SetInteractable(bool yes) = 0;
    void Load();
    void Save() const;

    // A subclass that overrides this has to call Load itself, as the slider field does, or its
    // stored value is not read.
    void WhenCreated() override { Load(); }
    void Describe(engine::Fields& fields) override;

protected:
    // Called by Load with a key that is not empty and has a stored value, so an override need not
    // check for either.
    virtual void LoadFrom(const std::string& /*key*/) {}
    virtual void SaveTo(const std::string& /*key*/) const {}

private:
    // Empty means that the value is not kept. Two controls with the same key would share one
    // stored value.
    std::string key;
};

// Has no widget to switch, so it reports that it is not interactable and ignores attempts to
// change that.
class TinkerdeckLabel final : public TinkerdeckElement {
public:
    bool Interactable() const override { return false; }
    void SetInteractable(bool) override {}
};

class TinkerdeckButton final : public TinkerdeckElement {
public:
    // Names the object and its text after the cheat and makes a click invoke it. Call it once for
    // each use from the pool, as a second call would add a second action.
    void Initialize(const CheatInfo& info);
    engine::Button& Button() const { return *button; }
    bool Interactable() const override;
    void SetInteractable(bool yes) override;

    // It comes from a pool, and must not bring the last use's action along.
    void WhenDisabled() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Button* button = nullptr;
    engine::TextLabel* text = nullptr;
};

class TinkerdeckInputField final : public TinkerdeckElement {
public:
    const std::string& Text() const;
    void SetText(const std::string& text);
    engine::TextField& Field() const { return *inputField; }
    bool Interactable() const override;
    void SetInteractable(bool yes) override;

    void Describe(engine::Fields& fields) override;

private:
    void LoadFrom(const std::string& key) override;
    void SaveTo(const std::string& key) const override;

    engine::TextField* inputField = nullptr;
};

// A factor with one decimal, or a whole number.
class TinkerdeckSliderField final : public TinkerdeckElement {
public:
    float Value() const;
    void SetValue(float value);
    engine::Slider& Slider() const { return *slider; }
    bool Interactable() const override;
    void SetInteractable(bool yes) override;

    // Rounds the value and shows it; WhenCreated calls it once directly and then connects it to
    // the slider.
    void OnChangeSlider(float value);
    void RedrawText(float value);

    void WhenCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    void LoadFrom(const std::string& key) override;
    void SaveTo(const std::string& key) const override;

    engine::Slider* slider = nullptr;
    // May stay null, in which case no text is written.
    engine::TextLabel* sliderText = nullptr;
    // Chooses between whole numbers and one decimal, both for the rounding and for the text.
    bool isInteger = false;
    // Kept as a member because the handler captures this component and must not outlast it.
    engine::Subscription sliding;
};

class TinkerdeckToggle final : public TinkerdeckElement {
public:
    bool IsOn() const;
    void SetOn(bool on);
    bool Interactable() const override;
    void SetInteractable(bool yes) override;

    void Describe(engine::Fields& fields) override;

private:
    void LoadFrom(const std::string& key) override;
    void SaveTo(const std::string& key) const override;

    engine::Toggle* toggle = nullptr;
};

// A label with the control that it stands for. While this lives, the callback hears of each use.
class TinkerdeckComponentCtrl {
public:
    TinkerdeckComponentCtrl(TinkerdeckLabel& label, TinkerdeckButton& button, std::function<void()> callback);
    TinkerdeckComponentCtrl(TinkerdeckLabel& label, TinkerdeckSliderField& slider,
                            std::function<void()> callback);

    const engine::Handle<TinkerdeckLabel> _label;
    // Set by the constructor that takes a button; the other one leaves it empty. The same holds
    // for the slider below, so check the handle before using it.
    const engine::Handle<TinkerdeckButton> _button;
    const engine::Handle<TinkerdeckSliderField> _slider;

private:
    // Stays empty when no callback was given.
    engine::Subscription listening;
};

}  // namespace tools
