// Which part of the board the play view shows.

#include "board/level/model/global_settings.h"
#include "board/view/mask_generator.h"
#include "board/view/play_game_view.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/clip_area.h"

namespace board {

using namespace engine;

void PlayGameView::OnLoadCompleted() {
    if (auto* const setting = controller->GetGlobalSetting<CameraGlobalSetting>(GlobalSettingIndex::CAMERA))
        OnUpdateCamera(*setting);
    else
        cameraOffset->SetLocalPosition(BoardCenter({}));
    SetMaskSprite(CreateMaskSprite(0));
}

void PlayGameView::OnUpdateCamera(CameraGlobalSetting& cameraGlobalSetting) {
    const auto& details = cameraGlobalSetting.Details();
    if (details.empty()) return cameraOffset->SetLocalPosition(BoardCenter({}));
    ChangeCamera(details.back(), false);
}

const CameraDetailParameter* PlayGameView::GetFirstCameraDetail(CameraGlobalSetting* cameraSetting) {
    return cameraSetting && !cameraSetting->Details().empty() ? &cameraSetting->Details().front() : nullptr;
}

void PlayGameView::ChangeCamera(const CameraDetailParameter& option, bool withAnimation) {
    // Remembered at once, so that ChangeCameraAsync for the same area does nothing even while this
    // move is under way.
    previousBoardArea = option.CreateBoardArea();
    Start(MoveCamera(*previousBoardArea, withAnimation));
}

Task<> PlayGameView::ChangeCameraAsync(const BoardArea& boardArea, bool withAnimation) {
    // The new area is remembered in any case. The camera moves only if there was one before and it
    // differs.
    const auto from = std::exchange(previousBoardArea, boardArea);
    return from && *from != boardArea ? MoveCamera(boardArea, withAnimation) : Task<>();
}

// The area comes by value, because the coroutine still needs it after its caller has gone on.
Task<> PlayGameView::MoveCamera(BoardArea boardArea, bool withAnimation) {
    if (withAnimation) {
        SendStartMoveCamera();
        co_await MoveLocal(*cameraOffset, BoardCenter(boardArea), 1);
        SendEndMoveCamera();
    } else {
        cameraOffset->SetLocalPosition(BoardCenter(boardArea));
    }
    // Other tiles are to be seen now.
    for (TileView* tileView : tileViewList)
        tileView->OnUpdateTile(tileView->Tile(), DrawMode::GAME);
    // With animation the old mask stays until the slide has ended.
    SetMaskSprite(CreateMaskSprite(0));
}

void PlayGameView::SendStartMoveCamera() {
    for (TileView* tileView : tileViewList)
        tileView->OnStartMoveCamera();
}

void PlayGameView::SendEndMoveCamera() {
    for (TileView* tileView : tileViewList)
        tileView->OnEndMoveCamera();
}

Vec3 PlayGameView::BoardCenter(const std::optional<BoardArea>& boardArea) const {
    const BoardArea area = boardArea ? *boardArea : GetBoardArea();
    // The limits are inclusive, hence the 1: columns 0 to 8 have their middle at 4.5, and with
    // tiles 100 wide the result is x = -450.
    const Vec2 middle{static_cast<float>(area.minX + area.maxX + 1) * 0.5f,
                      static_cast<float>(area.minY + area.maxY + 1) * 0.5f};
    return -(middle * TileSize());
}

// -- the board's mask

SpriteRef PlayGameView::CreateMaskSprite(int border) const {
    std::vector<bool> visibles;
    // Hidden tiles get a flag too, since the place in the list stands for the tile.
    for (const Tile* tile : controller->Tiles())
        visibles.push_back(tile->CanShow(DrawMode::GAME));
    // Half a tile's size, in pixels: a tile of 100 units gets 50 pixels, which 0.5 pixels per unit
    // spread over 100 units again.
    const Vec2 cell = TileSize() * 0.5f;
    return MakeSprite("board mask",
                      MaskGenerator::CreateMaskTexture(
                          border, static_cast<int>(cell.x), static_cast<int>(cell.y), controller->Width(),
                          controller->Height(), visibles, MaskGenerator::Corners::Sharp),
                      0.5f);
}

void PlayGameView::SetMaskSprite(SpriteRef sprite) {
    mask->SetShape(std::move(sprite));
    const Vec2 size{static_cast<float>(controller->Width()), static_cast<float>(controller->Height())};
    // In the middle of the whole grid, not of the shown area, because the mask is made for the
    // grid: 9 by 9 tiles of 100 give (450, 450).
    mask->Object().SetLocalPosition(size * TileSize() * 0.5f);
}

}  // namespace board
