/*
 * Models a jump between tiles as two separate entities, which are paired by an equal target index
 * and hold no pointer to each other. Portal keeps index and direction in an optional parameter
 * record and takes the wheel edits. The kinds for pieces and for reverse gravity differ in their
 * layer and their keys. Entrances do the matching, through CheckTarget.
 */
#pragma once

#include "board/level/model/entity_parameters.h"
#include "board/model/grid/entity_kind.h"
#include "board/model/grid/entity_with_parameter.h"

namespace board {

class Portal : public EntityWithParameter<PortalParameter>, public IPortal {
public:
    // Both are NONE without a parameter record.
    virtual board::Direction Direction() const {
        return parameter ? parameter->direction : board::Direction::NONE;
    }
    int TargetIndex() const override {
        // The lowest int rather than 0, so that a portal without a record doesn't pair with one of
        // index 0. Two portals without a record do match each other.
        return parameter ? parameter->targetIndex : std::numeric_limits<int>::min();
    }
    virtual void SetTargetIndex(int targetIndex) { Record().targetIndex = targetIndex; }
    IPortal* AsPortal() override { return this; }

    bool OnWheelScrollCombination(GameController& controller, Tile& tile, int scrollAmount,
                                  int keyCode) override;
    std::string GetTooltipComment() const override {
        return "- P + Wheel : Edit Index\n- Q + Wheel : Edit Direction";
    }

protected:
    // Direction and Layer are written with board:: because methods of the same names hide the
    // enums inside the class.
    Portal(EntityIndex index, board::Layer layer, board::Direction direction, int targetIndex);

    // Takes wheel steps and reports the change, whereas the public overload takes the finished
    // index and just stores it.
    void SetTargetIndex(GameController& controller, Tile& tile, int scrollAmount);
    void SetDirection(GameController& controller, Tile& tile, int scrollAmount);

private:
    // Lets the setters work on a portal without a record by making one. The getters leave it
    // missing and give their fallback values.
    PortalParameter& Record() { return parameter ? *parameter : parameter.emplace(); }
};

// What falls out of its tile goes on at the exit with the same target index.
class EntrancePortal : public EntityKind<EntrancePortal, Portal> {
public:
    EntrancePortal(board::Direction direction, int targetIndex)
        : EntityKind(EntityIndex::ENTRANCE_PORTAL, Layer::PORTAL, direction, targetIndex) {
        SetTraits(Trait::EntrancePortal);
    }

    // Compares the indexes alone: an entrance with 3 fits whatever portal has 3, even another
    // entrance, so the caller has to pass exits.
    bool CheckTarget(const IPortal& exit) const { return TargetIndex() == exit.TargetIndex(); }
};

class ExitPortal : public EntityKind<ExitPortal, Portal> {
public:
    ExitPortal(board::Direction direction, int targetIndex)
        : EntityKind(EntityIndex::EXIT_PORTAL, Layer::PORTAL, direction, targetIndex) {
        SetTraits(Trait::ExitPortal);
    }
};

// Carries no pieces: reverse gravity that has reached an entrance goes on at its exit.
class ReverseGravityPortal : public Portal {
public:
    bool OnWheelScrollCombination(GameController& controller, Tile& tile, int scrollAmount,
                                  int keyCode) override;

protected:
    ReverseGravityPortal(EntityIndex index, board::Direction direction, int targetIndex)
        : Portal(index, Layer::REVERSE_GRAVITY_PORTAL, direction, targetIndex) {}
};

// Sets no EntrancePortal trait, unlike the entrance for pieces, and lies on the layer
// REVERSE_GRAVITY_PORTAL instead of PORTAL.
class ReverseGravityEntrancePortal : public EntityKind<ReverseGravityEntrancePortal, ReverseGravityPortal> {
public:
    ReverseGravityEntrancePortal(board::Direction direction, int targetIndex)
        : EntityKind(EntityIndex::REVERSE_GRAVITY_ENTRANCE_PORTAL, direction, targetIndex) {}

    bool CheckTarget(const IPortal& exit) const { return TargetIndex() == exit.TargetIndex(); }
};

class ReverseGravityExitPortal : public EntityKind<ReverseGravityExitPortal, ReverseGravityPortal> {
public:
    ReverseGravityExitPortal(board::Direction direction, int targetIndex)
        : EntityKind(EntityIndex::REVERSE_GRAVITY_EXIT_PORTAL, direction, targetIndex) {}
};

}  // namespace board
