#pragma once

#include "tools/editor/page/edit_view.h"

#include <functional>
#include <string>

namespace tools {

// The designer's editor for this game's levels.
class GameEditorHost : public IEditViewInitializer {
public:
    // Where a data set's levels lie in the project.
    static std::string FolderOf(const std::string& dataSet);
    // Empty: the folder of the last time, or else that of MASTER. With `onClose` the editor has a way out.
    static void Open(const std::string& folder = "", std::function<void()> onClose = {});

    std::shared_ptr<const board::IGameInitializer> GameInitializer() override;
    std::shared_ptr<ILevelExporter> LevelExporter() override;
    EditInspectorUI::ComponentNames ComponentNames() const override;
    void Play(EditView& view) override;
    void OnInitialize(EditView& view) override;

private:
    std::function<void()> closed;
};

}  // namespace tools
