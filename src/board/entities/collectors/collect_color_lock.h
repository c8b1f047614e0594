/*
 * Declares a lock that turns every hit away and wears down by collecting its colour instead. The
 * collector base keeps the count, and the durability interface only passes through to it.
 */
#pragma once

#include "board/entities/collectors/color_collector.h"
#include "board/level/model/entity_parameters.h"

namespace board {

// Shields its tiles from everything until it has collected enough.
class CollectColorLock : public EntityKind<CollectColorLock, ColorCollector<CollectColorLockParameter>>,
                         public IDurability {
public:
    CollectColorLock(int durability, ColorIndex color);

    // The base is named so that the interface and the collector share one number; an unqualified
    // call would come back to this same method without end.
    int Durability() const override { return ColorCollector::Durability(); }
    void SetDurability(int durability) override { ColorCollector::SetDurability(durability); }
    IDurability* AsDurability() override { return this; }

    // Always PREVENT, whatever the hit type or ability, and the durability is not touched.
    HitResult Hit(PlayGameController&, Tile&, HitType, board::Ability*) override {
        return HitResult::PREVENT;
    }

    // The drag places it, over the rectangle that the tiles span.
    void Apply(GameController&, Tile*) override {}
    void DragFinished(GameController& controller, std::span<Tile* const> tiles) override;
    bool OnWheelScrollCombination(GameController& controller, Tile& tile, int scrollAmount,
                                  int keyCode) override;
    std::string GetTooltipComment() const override {
        return "- W + Wheel : Edit Order\n- X + Wheel : Edit Durability";
    }

protected:
    // Reports each collection, so that whatever shows the lock can follow its new count.
    void OnCollected(PlayGameController& controller, Tile& parentTile) override {
        controller.OnChangeEntity(parentTile, *this);
    }
};

}  // namespace board
