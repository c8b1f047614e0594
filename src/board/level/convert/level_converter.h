#pragma once

#include "board/level/convert/content_converter.h"

namespace board {

// Builds a board from a level and a level from a board, in whichever form the file is. The controller's
// InitializeBeforeLoad comes before a load, its InitializeAfterLoad after it.
class LevelConverter {
public:
    LevelConverter(GameController& controller, const ISerializer& serializer)
        : controller(controller), content(controller, serializer) {}

    // Throws LevelFormatError for a level without a board, and in a play also when none of its goals can be
    // read; the controller is then half filled and of no use. A level that names no goal loads, and is won at
    // once.
    void LoadLevel(const LevelData& level);
    // A line for each item that a load has left out.
    std::string LeftOut() const;
    LevelData Save();
    // The tiles alone, of which the controller has none before the load.
    void LoadTiles(const LevelData& level);
    std::vector<std::optional<TileData>> SaveTiles();

private:
    void LoadTile(const TileData& data, Tile& tile);
    void LoadEntity(const EntityData& data, Tile& tile);
    void CheckSize(Entity& entity, const Tile& tile) const;
    void LoadMissions(const LevelData& level);
    void LoadGlobalSettings(const LevelData& level);
    GlobalSetting* GetEqualGlobalSetting(const GlobalSetting* loaded) const;
    TileData SaveTile(const Tile& tile);

    GameController& controller;
    ContentConverter content;
};

}  // namespace board
