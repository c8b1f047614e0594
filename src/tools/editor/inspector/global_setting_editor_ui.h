#pragma once

#include "board/model/rules/global_setting.h"
#include "engine/scene/component.h"
#include "tools/panel/form.h"

namespace engine {
class TextLabel;
}

namespace tools {

class EditGameController;
class EditInspector;

// The head of a section; folding hides all that stands beside it.
class GlobalSettingUITitle final : public engine::Component {
public:
    bool IsFolded() const { return isFolded; }
    void SetFolded(bool folded);
    // For a section that makes its controls only when they are first to be seen.
    void OnceUnfolded(std::function<void()> action);
    void SetText(std::string text);
    void DrawFoldButtons();

    void Describe(engine::Fields& fields) override;

private:
    engine::TextLabel* label = nullptr;
    engine::SceneObject* foldButton = nullptr;
    engine::SceneObject* unfoldButton = nullptr;
    bool isFolded = false;
    std::function<void()> whenUnfolded;
};

// The base of the inspector's sections. One lasts as long as the controller that it was made for, so it may
// keep references into its setting.
class GlobalSettingEditorUI : public engine::Component {
public:
    // The three sections that every level has get no setting.
    void Initialize(EditInspector& owner, board::GlobalSetting* shown);

    virtual board::GlobalSettingIndex GetGlobalSettingIndex() const {
        return board::GlobalSettingIndex::NONE;
    }
    // Its place among the kinds of sections.
    virtual int GetIndex() const = 0;

    void Describe(engine::Fields& fields) override;

protected:
    // Adds its controls to the Body.
    virtual void DrawEditorUI() = 0;

    EditInspector& Inspector() const { return *inspector; }
    EditGameController& Controller() const;
    board::GlobalSetting* Setting() const { return globalSetting; }
    // Throws when the setting has no record of that kind.
    template <typename T>
    T& Record() const {
        auto* const record = dynamic_cast<T*>(globalSetting ? globalSetting->GetParameter() : nullptr);
        if (!record) RefuseSetting();
        return *record;
    }
    GlobalSettingUITitle& Title() const { return *title; }
    Form Body() const { return Form(*body); }

    // Marks the level modified, and lets the section's controls catch up.
    void OnEdited() const;
    // For a control that stands for one field of the level.
    template <typename T>
    Bound<T> Edit(T& field) const {
        return {[&field] { return field; },
                [this, &field](T value) {
                    if (std::exchange(field, value) != value) OnEdited();
                }};
    }
    // The same for a list whose options are in the order of an enumeration.
    template <typename Enum>
    Bound<int> EditChoice(Enum& field) const {
        return {[&field] { return static_cast<int>(field); },
                [this, &field](int option) { Edit(field).write(static_cast<Enum>(option)); }};
    }

private:
    [[noreturn]] void RefuseSetting() const;

    GlobalSettingUITitle* title = nullptr;
    engine::SceneObject* body = nullptr;
    EditInspector* inspector = nullptr;
    board::GlobalSetting* globalSetting = nullptr;
};

// A section that edits one kind of setting.
template <board::GlobalSettingIndex setting, int place>
class SettingSection : public GlobalSettingEditorUI {
public:
    board::GlobalSettingIndex GetGlobalSettingIndex() const final { return setting; }
    int GetIndex() const final { return place; }
};

}  // namespace tools
