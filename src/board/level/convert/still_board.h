#pragma once

#include "board/model/controller/game_controller.h"

namespace board {

// A level as its file has it, for tools that read, check and write levels: nothing moves, and what is left to
// chance stays open.
class StillBoard final : public GameController {
public:
    explicit StillBoard(std::shared_ptr<const IGameInitializer> initializer)
        : GameController(std::move(initializer)) {}

    IGameView* GameView() const override { return nullptr; }
    void SendCreateEntity(Tile&, Entity&, bool /*isLoading*/, bool /*ignoreMission*/) override {}
    engine::Task<> SendDestroyEntity(Tile&, Entity& entity, Ignored, HitType) override {
        RemoveFromAllTiles(entity);
        return {};
    }
    void OnChangeEntity(Tile&, Entity&) override {}
    void OnAddEntity(Tile&, Tile&, Entity&) override {}
    void OnUpdateTile(Tile&) override {}

protected:
    void OnLoadStarted() override {}
    void OnLoadCompleted() override {}
    void OnCreateTile(Tile&) override {}
    void OnCreateMission(Mission&) override {}
};

}  // namespace board
