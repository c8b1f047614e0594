#pragma once

#include "board/entities/collectors/collector_queue.h"
#include "board/entities/colored.h"
#include "board/entities/editor_wheel.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/play_tile_extension.h"
#include "board/model/grid/entity_kind.h"
#include "board/model/grid/entity_with_rect.h"
#include "board/model/grid/tile_lock.h"

namespace board {

// Counts down by one for each entity of its colour that is destroyed anywhere while it has the turn
// (CollectorQueue). Only those that the level starts with collect. T has a colour, a durability and an order.
//
// It breaks in the first frame of play after its last flight has landed, never within the blast that filled
// it, whatever the view. The board waits for its flights, so that no level is lost while one is on its way.
template <typename T>
class ColorCollector : public Colored<EntityWithRect<T>>, public IValidateEntity {
public:
    // It feeds no other collector.
    ColorIndex GetColor() const override { return ColorIndex::NONE; }
    int Durability() const { return this->Record().durability; }
    void SetDurability(int durability) { this->Record().durability = durability; }
    int Order() const { return this->Record().order; }
    void SetOrder(int order) { this->Record().order = order; }

    void InitializeAfterCreateEntityInGame(PlayGameController& controller, Tile& tile) override {
        // One with nothing to count would hold up the others for good.
        if (this->IsRootTile(tile) && Durability() > 0)
            controller.Registry<CollectorQueue>().Add(*this, Order(), tile);
    }
    bool OnDestroyEntity(PlayGameController& controller, Tile& parentTile, Tile& destroyedEntityTile,
                         Entity& destroyedEntity) override {
        if (destroyedEntity.GetColor() == this->Color() && this->IsRootTile(parentTile) &&
            controller.IsInsideCurrentCamera(parentTile) && IsNextPiece(controller, destroyedEntity)) {
            controller.Start(
                DecreaseDurability(controller, parentTile, destroyedEntityTile, destroyedEntity));
        }
        return false;
    }
    void Validate(Tile& tile, PlayGameController& controller) override {
        if (!isFinished || work.collectingOperationCount > 0 || work.isBreaking || !this->IsRootTile(tile))
            return;
        work.isBreaking = true;
        PlayTileExtension::DestroyEntityWithAbility(tile, controller, this, HitType::ABILITY);
    }
    IValidateEntity* AsValidator() override { return this; }

protected:
    ColorCollector(EntityIndex index, board::Layer layer, int durability, ColorIndex color, int width,
                   int height)
        : Colored<EntityWithRect<T>>(index, layer) {
        this->SetWidth(width);
        this->SetHeight(height);
        this->SetColor(color);
        SetDurability(durability);
        this->Answer(Rule::CanPlacePiece, false);
        this->Answer({Rule::PreventSwap, Rule::PreventMatch, Rule::PreventSpread, Rule::ReactsToDestruction},
                     true);
    }

    // How its tile is held while the last entity flies in.
    virtual TileLock::Kind LastFlightLock() const { return TileLock::Kind::Drop; }
    virtual void OnCollected(PlayGameController&, Tile& /*parentTile*/) {}

    void SetTargetOrder(GameController& controller, Tile& tile, int scrollAmount) {
        SetOrder(AddScroll(Order(), scrollAmount, 0));
        controller.OnChangeEntity(tile, *this);
    }
    void SetTargetDurability(GameController& controller, Tile& tile, int scrollAmount) {
        SetDurability(AddScroll(Durability(), scrollAmount, 1));
        controller.OnChangeEntity(tile, *this);
    }

private:
    // What is under way. A copy has none of it, and breaks without waiting.
    struct Work {
        Work() = default;
        Work(const Work&) {}

        int64_t lastCollectFrame = 0;
        int collectOrder = 0;  // lets the view stagger the flights of one frame
        int collectingOperationCount = 0;
        bool isBreaking = false;
    };
    struct Flight {
        explicit Flight(Work& work) : work(work) { ++work.collectingOperationCount; }
        ~Flight() { --work.collectingOperationCount; }
        Work& work;
    };

    bool IsNextPiece(PlayGameController& controller, const Entity& destroyedEntity) const {
        return Durability() > 0 && controller.Registry<CollectorQueue>().IsNext(*this, destroyedEntity);
    }
    engine::Task<> DecreaseDurability(PlayGameController& controller, Tile& parentTile,
                                      Tile& destroyedEntityTile, Entity& destroyedEntity);

    bool isFinished = false;
    Work work;
};

template <typename T>
engine::Task<> ColorCollector<T>::DecreaseDurability(PlayGameController& controller, Tile& parentTile,
                                                     Tile& destroyedEntityTile, Entity& destroyedEntity) {
    SetDurability(Durability() - 1);
    isFinished = Durability() == 0;
    if (isFinished) controller.Registry<CollectorQueue>().Finish(*this, destroyedEntity);

    // Letting go of the tile has the board look at it, and so brings Validate.
    const TileLock lock(parentTile, isFinished ? LastFlightLock() : TileLock::Kind::Drop);
    const Flight flight(work);
    if (IPlayGameView* const view = controller.View()) {
        if (std::exchange(work.lastCollectFrame, controller.FrameCount()) < controller.FrameCount())
            work.collectOrder = 0;
        co_await view->OnCollectEntity(destroyedEntityTile, destroyedEntity, parentTile, *this, Durability(),
                                       work.collectOrder++);
    }
    OnCollected(controller, parentTile);
}

}  // namespace board
