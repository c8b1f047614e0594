/*
 * Builds the column of inspector sections from templates, and builds it again for each controller
 * that the EditInspector adopts. Initialize draws nothing itself but listens to OnLoadLevel, so it
 * must run before the first load for that level to get its sections. A missing name, a missing
 * template or a section that throws is reported and passed over, and the remaining sections still
 * appear.
 */
#include "tools/editor/inspector/edit_inspector_ui.h"

#include "engine/core/console.h"
#include "engine/core/enum_names.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene.h"
#include "foundation/diagnostics/debugger.h"
#include "tools/editor/inspector/edit_inspector.h"
#include "tools/editor/inspector/global_setting_editor_ui.h"
#include "tools/editor/sections/mission_drawer.h"

#include <fmt/format.h>

namespace tools {

void EditInspectorUI::Initialize(EditInspector& owner, ComponentNames names) {
    inspector = &owner;
    componentNames = std::move(names);
    loading = owner.OnLoadLevel.Add([this](EditGameController&) { CreateComponents(); });
}

void EditInspectorUI::CreateComponents() {
    ClearComponents();
    for (const char* name : {"OverviewComponent", "ResizeComponent", "ClearInfoComponent"})
        SpawnGlobalSettingUI(name, nullptr);
    for (board::GlobalSetting* setting : inspector->Controller()->GlobalSettings()) {
        // A setting that isn't in the map gives a warning; one with an empty name is skipped
        // silently.
        const auto named = componentNames.find(setting->Index());
        if (named == componentNames.end())
            foundation::Debugger::Warning(
                fmt::format("Component Not Found: {0}", engine::EnumName(setting->Index())));
        else if (!named->second.empty())
            SpawnGlobalSettingUI(named->second, setting);
    }
}

void EditInspectorUI::ClearComponents() {
    Form(*componentRoot).Clear();
}

void EditInspectorUI::SpawnGlobalSettingUI(const std::string& name, board::GlobalSetting* setting) {
    engine::TemplateLibrary& templates = GetScene().Assets().templates;
    if (!templates.Contains(name))
        return engine::Console::Write(engine::ConsoleEntry::Log, "There is no section " + name);
    // The template must carry a GlobalSettingEditorUI, which is used at once.
    auto* const section = templates.Create(name, *componentRoot)->Get<GlobalSettingEditorUI>();
    // A section throws from its drawing when, for example, Record finds another kind of parameter.
    // It may be half drawn by then, so the whole object goes.
    try {
        section->Initialize(*inspector, setting);
    } catch (const std::exception& error) {
        foundation::Debugger::Warning(error.what());
        section->Object().Destroy();
    }
}

void EditInspectorUI::RefreshMissions() {
    for (MissionDrawer* drawer : componentRoot->AllBelow<MissionDrawer>())
        drawer->RefreshMissionCount();
}

void EditInspectorUI::Describe(engine::Fields& fields) {
    fields.Add("componentRoot", componentRoot);
}

}  // namespace tools
