#pragma once

#include "board/model/controller/game_controller.h"
#include "foundation/settings/csv_file_reader.h"

#include <algorithm>

// Each appends to a spreadsheet's row how many entities of a kind a level has.
namespace tools {

inline constexpr int anyDisplayType = -1;

// The first on the tile that is a T, or of a kind derived from T.
template <typename T>
const board::Entity* EntityOfKind(const board::Tile& tile) {
    const auto found = std::ranges::find_if(
        tile.Entities(), [](const board::Entity* entity) { return dynamic_cast<const T*>(entity); });
    return found == tile.Entities().end() ? nullptr : *found;
}

template <typename Condition>
void AppendTileCount(foundation::CsvRow& row, const board::GameController& controller, Condition counts) {
    row.fields.push_back(std::to_string(std::ranges::count_if(controller.Tiles(), counts)));
}

// Of two kinds, the tiles that hold either.
template <typename T, typename Other = void>
struct CustomCountReader {
    static void Read(foundation::CsvRow& row, const board::GameController& controller, int /*displayType*/) {
        AppendTileCount(row, controller, [](const board::Tile* tile) {
            return EntityOfKind<T>(*tile) || EntityOfKind<Other>(*tile);
        });
    }
};

// Of one kind, a large entity counts once.
template <typename T>
struct CustomCountReader<T> {
    static void Read(foundation::CsvRow& row, const board::GameController& controller, int displayType) {
        AppendTileCount(row, controller, [&](const board::Tile* tile) {
            const board::Entity* const entity = EntityOfKind<T>(*tile);
            if (!entity || (displayType != anyDisplayType && entity->DisplayType() != displayType))
                return false;
            const board::IRect* const rect = entity->As<board::IRect>();
            return !rect || tile->IsRootInRect(*rect);
        });
    }
};

// A cell for each durability from 1 up. A display type below 1 stands for any.
template <typename T>
struct CustomDurabilityReader {
    static void Read(foundation::CsvRow& row, const board::GameController& controller, int maxDurability,
                     int displayType) {
        for (int durability = 1; durability <= maxDurability; ++durability) {
            AppendTileCount(row, controller, [&](const board::Tile* tile) {
                const board::Entity* const entity = EntityOfKind<T>(*tile);
                if (!entity || (displayType >= 1 && entity->DisplayType() != displayType)) return false;
                const auto* const durable = entity->As<board::IDurability>();
                return durable && durable->Durability() == durability;
            });
        }
    }
};

}  // namespace tools
