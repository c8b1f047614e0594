#pragma once

#include "board/model/grid/layer.h"
#include "engine/core/listeners.h"
#include "engine/scene/component.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace board {
class Entity;
class Tile;
}  // namespace board

namespace tools {

class BoardEdit;
class EditGameView;
class EditTool;

// The designer's hand on the board: the left button places what is picked in the palette, the right one takes
// it away, and a held key with the wheel tunes what lies under the pointer. It lies beside the EditGameView.
class BoardPainter final : public engine::Component {
public:
    void Initialize(EditTool& palette);
    // Throws when the key has a layer already.
    void AddWheelKeyCodeCombinations(char key, board::Layer layer);
    // The picker of the creator or the collecting piece under the pointer.
    void ShowPiecePopup();

    void WhenEnabled() override;
    void WhenDisabled() override;
    void EachFrame() override;

private:
    enum class Stroke { Place, Erase };
    struct InputData {
        bool operator==(const InputData&) const = default;

        board::Tile* clickedTile;
        board::Entity* selectedEntity;
        Stroke stroke;
    };

    void InitializeWheelKeyCodeCombinations();
    void UpdateMouseEdits();
    void Paint(const InputData& input);
    void RecordPicks(board::Tile& tile, board::Entity& picked, const board::Entity& before);
    void FinishDrag(board::Entity* picked);
    void UpdateWheel();
    void MarkModified() const;

    EditGameView* view = nullptr;
    EditTool* editTool = nullptr;
    std::vector<std::pair<char, board::Layer>> wheelKeyCodeCombinations;
    bool tileDragStarted = false;
    std::vector<int> draggedTiles;
    std::shared_ptr<BoardEdit> lastEdit;  // of those tiles
    std::optional<InputData> cachedInputData;
    engine::Subscription replacingTiles;
};

}  // namespace tools
