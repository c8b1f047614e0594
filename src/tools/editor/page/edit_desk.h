#pragma once

#include "engine/core/listeners.h"
#include "engine/graphics/geometry.h"
#include "engine/scene/component.h"

#include <memory>
#include <string>

namespace board {
class IGameInitializer;
}

namespace engine {
class TextLabel;
}

namespace game {
enum class BoosterIndex;
}

namespace tools {

class EditGameView;
class EditInspector;
class EditTool;
class ILevelExporter;
class MiniMapCanvas;

// What the game's editor page and the designer's editor share: board, palette and inspector wired together, a
// bar of buttons, and the lines that tell of the level and of what lies under the pointer.
class EditDesk final : public engine::Component {
public:
    // Loads no level yet.
    void Initialize(std::shared_ptr<const board::IGameInitializer> game,
                    std::shared_ptr<ILevelExporter> exporter, std::function<void()> play);

    EditInspector& Inspector() const { return *editInspector; }
    EditGameView& GameView() const { return *editGameView; }
    EditTool& Tool() const { return *editTool; }

    void AddButton(const std::string& text, std::function<void()> onClick);
    // For the next test play.
    static void ChangeBooster(game::BoosterIndex index);

    void WhenEnabled() override;
    void WhenDisabled() override;
    void WhenDestroyed() override;
    void LateEachFrame() override;
    void Describe(engine::Fields& fields) override;

private:
    void AddButtons(std::function<void()> play);
    void Check();
    engine::Task<> Import();
    engine::Task<> QuitOnceSaved();
    std::string StatusLine() const;
    std::string Tooltip() const;

    EditTool* editTool = nullptr;
    EditGameView* editGameView = nullptr;
    EditInspector* editInspector = nullptr;
    MiniMapCanvas* miniMapCanvas = nullptr;
    engine::SceneObject* buttons = nullptr;
    engine::TextLabel* status = nullptr;
    engine::TextLabel* tooltip = nullptr;
    std::optional<engine::Vec2> describedPlace;
    bool wasHidden = false;
    engine::Subscription changing, quitting;
};

}  // namespace tools
