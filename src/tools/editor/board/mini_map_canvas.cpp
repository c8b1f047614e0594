/*
 * Draws the board as a grid of flat squares and fits a frame over the part in sight.
 * SetMiniMapArea boils each tile down to a colour and keeps just the colours and the column count,
 * so Draw needs no board and shows the state of the latest call. Both take their geometry from
 * MapArea, which keeps frame and squares aligned.
 */
#include "tools/editor/board/mini_map_canvas.h"

#include "board/model/controller/game_controller.h"
#include "engine/graphics/painter.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene_object.h"

namespace tools {
namespace {

using engine::Color;
using engine::Rect;
using engine::Vec2;

Color SpotOf(const board::Tile& tile) {
    constexpr Color creator{0.55f, 0.75f, 0.95f}, hole{0.3f, 0.2f, 0.24f}, cube{1, 0.9f, 0.75f},
        other{0.9f, 0.42f, 0.3f};
    if (!tile.Visible()) return tile.HasCreator() ? creator : hole;
    // A lone normal piece makes a cube; a visible tile that is empty, or holds anything more, gets
    // the `other` colour.
    return tile.Entities().size() == 1 && tile.HasEntity(board::EntityIndex::NORMAL_PIECE) ? cube : other;
}

}  // namespace

void MiniMapCanvas::SetMiniMapArea(const board::GameController& shown, const Rect& inSight) {
    columns = shown.Width();
    spots.clear();
    for (const board::Tile* tile : shown.Tiles())
        spots.push_back(SpotOf(*tile));
    const Rect map = MapArea();
    miniMapArea->SetSize(map.Size() * inSight.Size());
    miniMapArea->Object().SetLocalPosition(map.At(inSight.Centre()));
}

Rect MiniMapCanvas::MapArea() const {
    // Rows follow from the spots: 90 spots in 9 columns make 10. At least one, as the height is a
    // divisor below.
    const Vec2 tiles{static_cast<float>(columns),
                     static_cast<float>(std::max(static_cast<int>(spots.size()) / columns, 1))};
    const Vec2 room = Bounds().Size() * 0.92f;
    // The smaller ratio keeps the spots square: 9 by 10 tiles in a room of 180 by 300 get min(20,
    // 30) = 20 each.
    return Rect::Around(Bounds().Centre(), tiles * std::min(room.x / tiles.x, room.y / tiles.y));
}

void MiniMapCanvas::Draw(engine::Painter& painter) {
    painter.FillRect(Bounds(), Tint());
    const Rect map = MapArea();
    const float side = map.width / static_cast<float>(columns);
    for (int index = 0; const Color& spot : spots) {
        const auto [row, column] = std::div(index++, columns);
        // Chequered: lines between the spots would be thinner than a pixel, and only some would show.
        const Color shade = (row + column) % 2 == 0 ? engine::white : Color{0.92f, 0.9f, 0.88f};
        const Vec2 corner{map.x + static_cast<float>(column) * side, map.y + static_cast<float>(row) * side};
        painter.FillRect({corner.x, corner.y, side, side}, spot * shade);
    }
}

Rect MiniMapCanvas::Bounds() const {
    return Object().Rect()->Area();
}

void MiniMapCanvas::Describe(engine::Fields& fields) {
    Drawable::Describe(fields);
    fields.Add("miniMapArea", miniMapArea);
}

}  // namespace tools
