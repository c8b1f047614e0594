/*
 * Dims the play page and raises what a tutorial step speaks of above the dimming by changing
 * sorting layers. Open has to come first, for it stores the canvas's layer and order that
 * ResetAllMasks puts back. UpdateMasks undoes the last step, applies the new step's masks and
 * starts the fade. The raised pieces are kept in entityViews until PutBackPieces returns them to
 * their own layer.
 */
#include "game/meta/tutorials/level/tutorial_masks.h"

#include "board/level/model/camera_parameter.h"
#include "board/model/controller/game_initializer.h"
#include "board/view/entity_view.h"
#include "board/view/mask_generator.h"
#include "board/view/tile_view.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/fields.h"
#include "foundation/diagnostics/debugger.h"
#include "game/board/progress/player_info.h"
#include "game/meta/tutorials/level/tutorial_pointer.h"
#include "game/play/masks/mask_handler.h"
#include "game/views/goals/mission_holder.h"
#include "game/views/play/custom_play_game_view.h"

#include <algorithm>

namespace game {

using namespace engine;

static constexpr Color noDimming{0, 0, 0, 0};

// The camera's own area wins. Without one, it is the smallest rectangle around the tiles that can
// show in the game.
static board::BoardArea AreaInViewOf(const board::PlayGameController& controller) {
    if (const auto* const camera = controller.CurrentCameraDetailParameter())
        return camera->CreateBoardArea();
    std::optional<board::BoardArea> area;
    for (const board::Tile* tile : controller.Tiles()) {
        if (!tile->CanShow(board::DrawMode::GAME)) continue;
        const int x = tile->X(), y = tile->Y();
        // Tiles at (2, 3) and then (5, 1) give x from 2 to 2 and y from 3 to 3, then x from 2 to 5
        // and y from 1 to 3.
        area = area ? board::BoardArea{std::min(area->minX, x), std::max(area->maxX, x),
                                       std::min(area->minY, y), std::max(area->maxY, y)}
                    : board::BoardArea{x, x, y, y};
    }
    return area.value_or(board::BoardArea{});
}

bool TutorialMasks::HasSpecialPiece(const board::Tile& tile) {
    using enum board::EntityIndex;
    constexpr board::EntityIndex specials[] = {FLY_AWAY_PIECE, LINE_PIECE, BOMB_PIECE, RAINBOW_PIECE};
    return tile.Piece() && std::ranges::count(specials, tile.Piece()->Index()) > 0;
}

Vec2 TutorialMasks::GetTileSideOffset(TileSideMaskInfo::Side side) {
    switch (side) {
        case TileSideMaskInfo::Side::Up:
            return {0, 45};
        case TileSideMaskInfo::Side::Right:
            return {45, 0};
        case TileSideMaskInfo::Side::Down:
            return {0, -45};
        case TileSideMaskInfo::Side::Left:
            return {-45, 0};
    }
    return {};
}

std::shared_ptr<Texture> TutorialMasks::CreateGameMask(const BoardMaskInfo& mask) {
    const board::PlayGameController* const controller = PlayerInfo::TryToGetGameController();
    foundation::Debugger::Assert(controller != nullptr, "Error : Game is NOT playing");
    if (!controller) return nullptr;
    const board::BoardArea area = AreaInViewOf(*controller);
    // Both ends belong to the area, hence the 1: x from 2 to 5 is 4 cells wide.
    const int boardWidth = area.maxX - area.minX + 1, boardHeight = area.maxY - area.minY + 1;
    std::vector<bool> isMasked(static_cast<size_t>(boardWidth * boardHeight));
    for (const TutorialCell cell : mask.maskedTileCoords) {
        const int x = cell.x - area.minX, y = cell.y - area.minY;
        // Cells out of view are dropped. Unchecked, x = -1 in row 1 of a board 4 wide would mark
        // index 3, the last cell of row 0.
        if (x >= 0 && x < boardWidth && y >= 0 && y < boardHeight) isMasked[y * boardWidth + x] = true;
    }
    const board::IGameInitializer& game = controller->Initializer();
    return board::MaskGenerator::CreateMaskTexture(
        0, static_cast<int>(game.TileWidth()), static_cast<int>(game.TileHeight()), boardWidth, boardHeight,
        isMasked, board::MaskGenerator::Corners::Rounded);
}

// -- its life

void TutorialMasks::WhenCreated() {
    // Each fade-in ends at this tint, so it is read before Open overwrites it with noDimming.
    maskBgInitColor = maskBackground->Tint();
}

void TutorialMasks::Open(Handle<CustomPlayGameView> view, int newLevelIndex) {
    gameView = view;
    levelIndex = newLevelIndex;
    orgCanvasSortingLayerName = maskCanvas->SortingLayer();
    orgCanvasSortingOrder = maskCanvas->SortingOrder();
    maskBackground->SetTint(noDimming);
    // Switched off, so that a call to hide the dimming before it was ever shown returns at once.
    maskBackground->Object().SetActive(false);
}

void TutorialMasks::Close() {
    // On level index 0 the reset leaves the pieces lifted, so they are put back separately here.
    // On later levels the second call finds an empty list.
    ResetAllMasks();
    PutBackPieces();
}

Task<> TutorialMasks::ToggleMaskBackground(bool show) {
    fading.Kill();
    SceneObject& dimming = maskBackground->Object();
    if (!show && !dimming.IsSwitchedOn()) return {};
    // Needed for fading out too, as the object has to stay on until the fade completes; only then
    // does `show` decide whether it is switched off.
    dimming.SetActive(true);
    fading = show ? TintTo(*maskBackground, maskBgInitColor, maskBgFadeInDuration)
                  : TintTo(*maskBackground, noDimming, maskBgFadeOutDuration);
    return fading.OnComplete([&dimming, show] { dimming.SetActive(show); }).AsTask();
}

// -- lifting

void TutorialMasks::UpdateMasks(std::vector<MaskInfo>& masks) {
    ResetAllMasks();
    for (MaskInfo& mask : masks) {
        // The checks don't exclude each other. This one comes first because it can write cells
        // into an empty mask, and NoteTappableAreas reads just the cells that are there by then.
        if (auto* const cells = MaskAs<BoardMaskInfo>(mask)) UpdateBoardMask(*cells);
        if (const auto* const cells = MaskAs<TileMaskInteractableInfo>(mask)) NoteTappableAreas(*cells);
        if (MaskAs<MissionMaskInfo>(mask)) UpdateMissionMask();
        if (const auto* const button = MaskAs<BoosterMaskInfo>(mask)) UpdateBoosterMask(*button);
    }
    StartRoutine(ToggleMaskBackground(true));
}

// Null without a play, without a view, or for a cell that has no tile; callers skip such cells.
const board::TileView* TutorialMasks::TileViewAt(TutorialCell cell) const {
    const board::PlayGameController* const controller = PlayerInfo::TryToGetGameController();
    const board::Tile* const tile = controller && gameView ? controller->GetTile(cell.x, cell.y) : nullptr;
    return tile ? gameView->GetTileView(*tile) : nullptr;
}

void TutorialMasks::UpdateBoardMask(BoardMaskInfo& mask) {
    if (mask.maskedTileCoords.empty()) AddSpecialPieceMaskInfo(mask);
    for (const TutorialCell cell : mask.maskedTileCoords) {
        const board::TileView* const tileView = TileViewAt(cell);
        if (!tileView) continue;
        for (board::EntityView* view : tileView->EntityViews()) {
            view->ResetRenderers("Front");
            entityViews.push_back(view);
        }
    }
}

// Writes the cells into the step itself, and points the hand at the last of them.
void TutorialMasks::AddSpecialPieceMaskInfo(BoardMaskInfo& mask) {
    board::PlayGameController* const controller = PlayerInfo::TryToGetGameController();
    if (!controller) return;
    for (const board::Tile* tile : controller->PlayingTiles()) {
        if (HasSpecialPiece(*tile)) mask.maskedTileCoords.push_back({tile->X(), tile->Y()});
    }
    // Without special pieces there is no last cell to read, and the pointer is left as it is.
    if (mask.maskedTileCoords.empty()) return;
    if (const board::TileView* const last = TileViewAt(mask.maskedTileCoords.back()))
        pointer->PointAt(last->Object().WorldPosition(), TutoAnimType::HandClick);
}

void TutorialMasks::NoteTappableAreas(const BoardMaskInfo& mask) {
    for (const TutorialCell cell : mask.maskedTileCoords) {
        const board::TileView* const tileView = TileViewAt(cell);
        if (!tileView) continue;
        const Vec2 size = gameView->TileSize() * tileView->Object().WorldScale();
        // The tile's position is its middle: at (3, 2) with a size of 1 by 1, the area starts at
        // (2.5, 1.5).
        const Vec2 corner = tileView->Object().WorldPosition().Flat() - size / 2;
        tappableAreas.push_back({corner.x, corner.y, size.x, size.y});
    }
}

void TutorialMasks::UpdateMissionMask() {
    if (gameView) gameView->MissionHolder().SetTutorial();
}

// The canvas keeps taps from the buttons, and so goes just below the one that is lifted.
void TutorialMasks::UpdateBoosterMask(const BoosterMaskInfo& mask) {
    maskCanvas->SetSortingLayer(MaskHandler::GetCurrentBoosterSortingLayerName());
    // With the buttons at order 10, the canvas goes to 9.
    maskCanvas->SetSortingOrder(MaskHandler::GetCurrentBoosterSortingOrder() - 1);
    MaskHandler::UpdateBoosterOrderInLayer(mask.boosterType);
}

// -- putting back

void TutorialMasks::ResetAllMasks() {
    if (gameView) gameView->MissionHolder().CloseTutorial();
    maskCanvas->SetSortingLayer(orgCanvasSortingLayerName);
    maskCanvas->SetSortingOrder(orgCanvasSortingOrder);
    tappableAreas.clear();
    LowerPieces();
}

// On level index 0 the views stay in entityViews, where those of later steps join them until
// Close.
void TutorialMasks::LowerPieces() {
    // The very first cubes stay bright while they go.
    if (levelIndex > 0) PutBackPieces();
}

void TutorialMasks::PutBackPieces() {
    // The list is emptied before the loop, so a repeated call does nothing. A handle whose view is
    // gone is passed over.
    for (const Handle<board::EntityView>& view : std::exchange(entityViews, {})) {
        if (view) view->ResetRenderers("Game");
    }
}

void TutorialMasks::Describe(Fields& fields) {
    fields.Add("maskBackground", maskBackground)
        .Add("maskCanvas", maskCanvas)
        .Add("pointer", pointer)
        .Add("maskBgFadeInDuration", maskBgFadeInDuration)
        .Add("maskBgFadeOutDuration", maskBgFadeOutDuration);
}

}  // namespace game
