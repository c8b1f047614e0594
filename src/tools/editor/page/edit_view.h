#pragma once

#include "board/model/grid/layer.h"
#include "engine/core/listeners.h"
#include "engine/scene/component.h"
#include "tools/editor/inspector/edit_inspector_ui.h"

#include <memory>

namespace board {
class IGameInitializer;
}

namespace tools {

class EditDesk;
class EditInspector;
class EditView;
class ILevelExporter;

// Whoever opens the designer's editor says through this what game it is for.
class IEditViewInitializer {
public:
    virtual ~IEditViewInitializer() = default;

    virtual std::shared_ptr<const board::IGameInitializer> GameInitializer() = 0;
    virtual std::shared_ptr<ILevelExporter> LevelExporter() = 0;
    virtual EditInspectorUI::ComponentNames ComponentNames() const = 0;
    // The level is saved.
    virtual void Play(EditView& view) = 0;
    // Before the layout is chosen that suits the screen.
    virtual void PrepareScreen() {}
    // Before its first level is loaded.
    virtual void OnInitialize(EditView&) {}
    virtual void OnEnterEditView(EditView&) {}
    virtual void OnLeaveEditView(EditView&) {}
};

// The designer's editor: the desk with the inspector's sections beside it.
class EditView final : public engine::Component {
public:
    EditDesk& Desk() const { return *desk; }
    EditInspector& Inspector() const;
    engine::Task<> Play();
    void AddWheelKeyCodeCombinations(char key, board::Layer layer);
    static void ResetTimeScale();

    void WhenEnabled() override;
    void WhenDisabled() override;
    void WhenStarted() override;
    void Describe(engine::Fields& fields) override;

private:
    EditDesk* desk = nullptr;
    EditInspectorUI* editInspectorUI = nullptr;
    std::shared_ptr<IEditViewInitializer> host;
    engine::Subscription countingMissions;
};

// Opens the designer's editor in the current scene, laid out for the screen's shape.
class LevelEditorHelper {
public:
    static void Initialize(std::shared_ptr<IEditViewInitializer> initializer);
    static bool IsInitialized() { return Initializer() != nullptr; }
    static std::shared_ptr<IEditViewInitializer> Initializer();
    static EditView* View();

    static void ShowEditor();
    static void DestroyEditor();
};

}  // namespace tools
