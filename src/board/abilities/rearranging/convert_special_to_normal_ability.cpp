/*
 * Turns a random choice of special pieces into normal ones. Run collects the tiles that CanTarget
 * accepts, shuffles and cuts the list, and passes Convert as a callback to the view's Prepare step
 * before AfterRun ends the run. CanTarget and Convert are virtual, so a derived class can change
 * the choice or the result.
 */
#include "board/abilities/rearranging/convert_special_to_normal_ability.h"

#include "board/abilities/ability_effect.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/play_tile_extension.h"

#include <algorithm>

namespace board {

engine::Task<> ConvertSpecialToNormalAbility::Run(PlayGameController& controller,
                                                  std::span<Tile* const> targets) {
    std::vector<Tile*> chosen;
    std::ranges::copy_if(controller.Tiles(), std::back_inserter(chosen),
                         [this](const Tile* tile) { return CanTarget(*tile); });
    if (chosen.empty()) co_return;
    Shuffle(chosen, controller.Random());
    // A negative count becomes 0 before the cast, which would otherwise make it huge. With 7
    // tiles, a count of 10 keeps all 7 and a count of 3 keeps the first three of the shuffled
    // order.
    chosen.resize(std::min(chosen.size(), static_cast<size_t>(std::max(targetTileCount, 0))));
    engine::Task<> converted =
        OwnView::Prepare(controller, *this, targets, chosen, [&](Tile& tile) { Convert(controller, tile); });
    co_await converted;
    co_await OwnView::AfterRun(controller, *this, targets, chosen);
}

bool ConvertSpecialToNormalAbility::CanTarget(const Tile& tile) const {
    if (tile.IsLocked() || !tile.Piece()) return false;
    const EntityIndex kind = tile.Piece()->Index();
    return kind == EntityIndex::LINE_PIECE || kind == EntityIndex::BOMB_PIECE ||
           kind == EntityIndex::FLY_AWAY_PIECE || kind == EntityIndex::CROSS_PIECE;
}

void ConvertSpecialToNormalAbility::Convert(PlayGameController& controller, Tile& tile) const {
    Entity* const cube = controller.CreateNeededEntity(EntityIndex::NORMAL_PIECE);
    // With no new entity the tile keeps its special piece.
    if (!cube) return;
    // A cube without a colour could never be matched.
    const ColorIndex color = PlayTileExtension::GetColor(&tile);
    cube->As<IColor>()->SetColor(color.IsRealColor() ? color : controller.CalculateRandomColor());
    // The colour has to be read before this call replaces the piece.
    tile.SetEntity(*cube, {Ignore::Mission, Ignore::Effect});
}

}  // namespace board
