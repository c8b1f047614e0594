#pragma once

#include "engine/graphics/color.h"
#include "engine/motion/tween.h"
#include "engine/scene/component.h"
#include "engine/scene/handle.h"
#include "game/meta/tutorials/level/tutorial.h"

#include <memory>

namespace board {
class EntityView;
class Tile;
class TileView;
}  // namespace board

namespace engine {
class SpriteDrawer;
class Texture;
}  // namespace engine

namespace game {

class CustomPlayGameView;
class TutorialPointer;

// Dims the play page for a tutorial, and lifts above the dimming what a step speaks of: pieces, the goal
// panel, boosters' buttons. The dimming has no holes; all of it is done with layers.
class TutorialMasks final : public engine::Component {
public:
    static bool HasSpecialPiece(const board::Tile& tile);
    // From a tile's middle.
    static engine::Vec2 GetTileSideOffset(TileSideMaskInfo::Side side);
    // As large as the board in view, and opaque over the mask's cells. None without a play.
    static std::shared_ptr<engine::Texture> CreateGameMask(const BoardMaskInfo& mask);

    // Before the first step, and after the last.
    void Open(engine::Handle<CustomPlayGameView> view, int newLevelIndex);
    void Close();

    // In place of the last step's. A board mask without cells is given those of the special pieces.
    void UpdateMasks(std::vector<MaskInfo>& masks);
    // In the world.
    const std::vector<engine::Rect>& TappableAreas() const { return tappableAreas; }
    // The dimming stays.
    void ResetAllMasks();
    void LowerPieces();
    // Fades from where the last fade has left it. Ends with the fade, or when the next one takes over.
    engine::Task<> ToggleMaskBackground(bool show);

    void WhenCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    const board::TileView* TileViewAt(TutorialCell cell) const;
    void UpdateBoardMask(BoardMaskInfo& mask);
    void AddSpecialPieceMaskInfo(BoardMaskInfo& mask);
    void NoteTappableAreas(const BoardMaskInfo& mask);
    void UpdateMissionMask();
    void UpdateBoosterMask(const BoosterMaskInfo& mask);
    void PutBackPieces();

    engine::SpriteDrawer* maskBackground = nullptr;
    engine::Canvas* maskCanvas = nullptr;
    TutorialPointer* pointer = nullptr;
    float maskBgFadeInDuration = 0.2f;
    float maskBgFadeOutDuration = 0.2f;

    engine::Color maskBgInitColor;
    std::string orgCanvasSortingLayerName;
    int orgCanvasSortingOrder = 0;
    engine::Handle<CustomPlayGameView> gameView;
    int levelIndex = 0;
    // The step's own move breaks them, and their pool hands them on.
    std::vector<engine::Handle<board::EntityView>> entityViews;
    std::vector<engine::Rect> tappableAreas;
    engine::Tween fading;
};

}  // namespace game
