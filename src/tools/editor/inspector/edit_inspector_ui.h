#pragma once

#include "board/model/rules/global_setting.h"
#include "engine/core/listeners.h"
#include "engine/scene/component.h"

#include <map>
#include <string>

namespace tools {

class EditInspector;

// The column of sections: three that every level has, then one for each of its settings. It is made anew for
// each controller.
class EditInspectorUI final : public engine::Component {
public:
    // The template of each setting's section. An empty name says that the setting needs none.
    using ComponentNames = std::map<board::GlobalSettingIndex, std::string>;

    void Initialize(EditInspector& owner, ComponentNames names);
    bool IsInitialized() const { return inspector != nullptr; }

    void CreateComponents();
    void ClearComponents();
    void SpawnGlobalSettingUI(const std::string& name, board::GlobalSetting* setting);
    // After a change of the board.
    void RefreshMissions();

    void Describe(engine::Fields& fields) override;

private:
    engine::SceneObject* componentRoot = nullptr;
    EditInspector* inspector = nullptr;
    ComponentNames componentNames;
    engine::Subscription loading;
};

}  // namespace tools
