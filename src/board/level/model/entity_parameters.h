#pragma once

#include "board/level/model/clonable_parameter.h"
#include "board/model/grid/color_index.h"
#include "board/model/grid/direction.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

// What level files store for the entities, kind by kind: plain data, which the kinds read and change. The
// values of the enumerations are stored too.

namespace board {

class Entity;

enum class LineDirection : int32_t { ALL = -2, RANDOM = -1, HORIZONTAL = 0, VERTICAL = 1, END = 2 };
enum class PathType : int32_t { NONE = -1, BEGIN = 0, MIDDLE = 1, END = 2, SINGLE = 3 };

// -- durability

class AbstractDurabilityParameter : public Parameter {
public:
    // By durability, whatever else the two hold.
    int CompareTo(const Parameter* other) const override {
        const AbstractDurabilityParameter* const durable = other ? other->AsDurability() : nullptr;
        return durable ? durability - durable->durability : -1;
    }
    const AbstractDurabilityParameter* AsDurability() const override { return this; }

    int durability = 0;
};

class DurabilityParameter : public ClonableParameter<DurabilityParameter, AbstractDurabilityParameter> {
public:
    DurabilityParameter() = default;
    explicit DurabilityParameter(int value) { durability = value; }
};

class CountAndDurabilityParameter
    : public ClonableParameter<CountAndDurabilityParameter, AbstractDurabilityParameter> {
public:
    int count = 0;
};

class CoverParameter : public ClonableParameter<CoverParameter, AbstractDurabilityParameter> {
public:
    bool isFixed = false;
};

class DurabilityAndActiveParameter : public ClonableParameter<DurabilityAndActiveParameter> {
public:
    int durability = 0;
    bool isActive = false;
};

class DurabilityAndColorParameter : public ClonableParameter<DurabilityAndColorParameter> {
public:
    int durability = 0;
    ColorIndex color;
};

class DurabilityAndGroupParameter : public ClonableParameter<DurabilityAndGroupParameter> {
public:
    int durability = 0;
    int group = 0;
};

class DurabilityAndMoveParameter : public ClonableParameter<DurabilityAndMoveParameter> {
public:
    int durability = 0;
    int move = 0;
};

// -- colour

class ColorParameter : public ClonableParameter<ColorParameter> {
public:
    ColorParameter() = default;
    explicit ColorParameter(ColorIndex color) : color(color) {}

    ColorIndex color;
};

class TimeBombParameter : public ClonableParameter<TimeBombParameter, ColorParameter> {
public:
    int timeCount = 0;
};

class ColorAndLineDirectionParameter : public ClonableParameter<ColorAndLineDirectionParameter> {
public:
    ColorAndLineDirectionParameter() = default;
    ColorAndLineDirectionParameter(ColorIndex color, LineDirection lineDirection)
        : color(color), lineDirection(lineDirection) {}

    ColorIndex color;
    LineDirection lineDirection = LineDirection::HORIZONTAL;
};

class LineDirectionParameter : public ClonableParameter<LineDirectionParameter> {
public:
    LineDirection lineDirection = LineDirection::HORIZONTAL;
};

// -- paths: where one cell of a path comes in and goes out, and whether the path begins, goes on or ends
// there

class AbstractPathParameter : public Parameter {
public:
    PathType type = PathType::BEGIN;
    Direction input = Direction::DOWN;
    Direction output = Direction::DOWN;
};

class PathParameter : public ClonableParameter<PathParameter, AbstractPathParameter> {};

class ConveyorParameter : public ClonableParameter<ConveyorParameter, AbstractPathParameter> {
public:
    int targetIndex = 0;
};

class RollUpParameter : public ClonableParameter<RollUpParameter, AbstractPathParameter> {
public:
    bool isBegin = false;
};

// -- directions

class DirectionParameter : public ClonableParameter<DirectionParameter> {
public:
    Direction direction = Direction::DOWN;
};

class PortalParameter : public ClonableParameter<PortalParameter, DirectionParameter> {
public:
    int targetIndex = 0;  // pairs an entrance with its exit
};

// -- rectangles of tiles

class RectParameter : public ClonableParameter<RectParameter, AbstractRectParameter> {};

class RectAndActiveParameter : public ClonableParameter<RectAndActiveParameter, AbstractRectParameter> {
public:
    bool isActive = false;
};

class DurabilityAndRectParameter
    : public ClonableParameter<DurabilityAndRectParameter, AbstractRectParameter> {
public:
    std::string ToString() const;

    int durability = 0;
};

class ColorAndRectAndDurabilityParameter
    : public ClonableParameter<ColorAndRectAndDurabilityParameter, DurabilityAndRectParameter> {
public:
    ColorIndex color;
};

class RechargeableDurabilityAndRectParameter
    : public ClonableParameter<RechargeableDurabilityAndRectParameter, AbstractRectParameter> {
public:
    int durability = 0;
    int rechargeCount = 0;
};

class ColorAndRectParameter : public ClonableParameter<ColorAndRectParameter, AbstractRectParameter> {
public:
    ColorIndex color;
};

// The colours that an entity asks for, twice: as one flag for each colour, and as colour numbers. Levels
// store the numbers; the editor sets the flags.
class ColorListAndRectParameter : public ClonableParameter<ColorListAndRectParameter, AbstractRectParameter> {
public:
    void OnSerialize() override { FillColorIndices(); }
    void OnDeserialize() override { FillColorIndices(); }

    std::vector<bool> colors;
    std::optional<std::vector<int>> colorIndices;

private:
    void FillColorIndices();
};

class ColorListAndRectAndDurabilityParameter
    : public ClonableParameter<ColorListAndRectAndDurabilityParameter, ColorListAndRectParameter> {
public:
    int durability = 0;
};

class CollectColorLockParameter : public ClonableParameter<CollectColorLockParameter, AbstractRectParameter> {
public:
    ColorIndex color;
    int durability = 0;
    int order = 0;  // unique among the locks of a level
};

class DirectionClearParameter : public ClonableParameter<DirectionClearParameter, AbstractRectParameter> {
public:
    int durability = 0;
    ColorIndex color;
    Direction direction = Direction::DOWN;
    int order = 0;
};

class BossParameter : public ClonableParameter<BossParameter, AbstractRectParameter> {
public:
    ColorIndex color;
    int durability = 0;
    Direction direction = Direction::DOWN;
};

// -- groups and orders

class GroupParameter : public ClonableParameter<GroupParameter> {
public:
    int group = 0;
};

class OrderParameter : public ClonableParameter<OrderParameter> {
public:
    int order = 0;
};

class GroupAndOrderParameter : public ClonableParameter<GroupAndOrderParameter> {
public:
    int group = 0;
    int order = 0;
};

class PhaseAndHpAndAttackParameter : public ClonableParameter<PhaseAndHpAndAttackParameter> {
public:
    int phase = 0;
    std::optional<std::string> hp;
    std::optional<std::string> attack;
};

// -- templates of other entities, which belong to the board or its initializer and are shared by copies

class EntityParameter : public ClonableParameter<EntityParameter> {
public:
    const Entity* entity = nullptr;
};

class EntityListParameter : public ClonableParameter<EntityListParameter> {
public:
    std::vector<const Entity*> entities;
};

// An entity that something may turn into, with its weight among the others.
struct MysteryProbability {
    const Entity* entity = nullptr;
    int probability = 0;
};

class MysteryParameter : public ClonableParameter<MysteryParameter> {
public:
    std::vector<MysteryProbability> generatableEntities;
};

}  // namespace board
