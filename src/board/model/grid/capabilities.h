#pragma once

#include "board/model/grid/color_index.h"
#include "board/model/grid/direction.h"

// What some entities can do beyond the hooks that all have. A kind that has a capability derives from its
// interface, names the trait in its constructor and answers the matching accessor of Entity; everyone else
// asks entity.As<IColor>(), which gives none for the others.

namespace board {

class Entity;
class GameController;
class PlayGameController;
class Tile;
enum class PathType : int32_t;

class IColor {
public:
    static IColor* From(Entity& entity);
    virtual ColorIndex Color() const = 0;
    virtual void SetColor(ColorIndex color) = 0;

protected:
    ~IColor() = default;
};

// A rectangle of tiles; its origin is the lower left one.
class IRect {
public:
    static IRect* From(Entity& entity);
    virtual int X() const = 0;
    virtual void SetX(int x) = 0;
    virtual int Y() const = 0;
    virtual void SetY(int y) = 0;
    virtual int Width() const = 0;
    virtual void SetWidth(int width) = 0;
    virtual int Height() const = 0;
    virtual void SetHeight(int height) = 0;

protected:
    ~IRect() = default;
};

class IGroup {
public:
    static IGroup* From(Entity& entity);
    virtual int Group() const = 0;

protected:
    ~IGroup() = default;
};

class IDurability {
public:
    static IDurability* From(Entity& entity);
    virtual int Durability() const = 0;
    virtual void SetDurability(int durability) = 0;

protected:
    ~IDurability() = default;
};

// One tile of a chain of neighbours: a road, a roll-up, a belt.
class IPath {
public:
    static IPath* From(Entity& entity);
    virtual PathType Type() const = 0;
    virtual void SetType(PathType type) = 0;
    // Towards the tile before it, and towards the one after it. At the ends they point away from the path.
    virtual Direction Input() const = 0;
    virtual void SetInput(Direction input) = 0;
    virtual Direction Output() const = 0;
    virtual void SetOutput(Direction output) = 0;

protected:
    ~IPath() = default;
};

class IConveyor : public IPath {
public:
    static IConveyor* From(Entity& entity);
    // Links the end of one belt to the begin of another; 0 for no link.
    virtual int TargetIndex() const = 0;
    // The editor's wheel.
    virtual void SetTargetIndex(GameController& controller, Tile& tile, int scrollAmount) = 0;
    virtual void RotateConveyorDirection(GameController& controller, Tile& tile, int scrollAmount) = 0;

protected:
    ~IConveyor() = default;
};

// Joins distant tiles: what enters an entrance portal comes out of the exit portals with the same target.
class IPortal {
public:
    static IPortal* From(Entity& entity);
    virtual int TargetIndex() const = 0;

protected:
    ~IPortal() = default;
};

// Explodes when its countdown reaches 0.
class ITimeBomb {
public:
    static ITimeBomb* From(Entity& entity);
    virtual int TimeCount() const = 0;
    virtual void SetTimeCount(int count) = 0;

protected:
    ~ITimeBomb() = default;
};

// Takes no hits in some turns.
class ITurnInvincible {
public:
    static ITurnInvincible* From(Entity& entity);
    virtual bool IsInvincible() const = 0;

protected:
    ~ITurnInvincible() = default;
};

// One tile of a strip that is rolled up from its end.
class IRollUp {
public:
    static IRollUp* From(Entity& entity);
    // In tiles; -1 when the strip breaks off.
    virtual int DistanceFromEnd(const PlayGameController& controller, const Tile& tile) const = 0;

protected:
    ~IRollUp() = default;
};

// Throws pieces onto the board whenever its durability is used up, and starts anew.
class IPermanentSpreader {
public:
    static IPermanentSpreader* From(Entity& entity);
    // The level still needs what it throws.
    virtual bool IsActive(const PlayGameController& controller) const = 0;
    virtual int DurabilityMax() const = 0;

protected:
    ~IPermanentSpreader() = default;
};

// Changes by itself between two turns.
class IChangeEveryTurnEntity {
public:
    static IChangeEveryTurnEntity* From(Entity& entity);
    // True when it has to be drawn again.
    virtual bool OnChangeTurn(PlayGameController& controller) = 0;

protected:
    ~IChangeEveryTurnEntity() = default;
};

// Looks at its tile once in every frame of play.
class IValidateEntity {
public:
    static IValidateEntity* From(Entity& entity);
    virtual void Validate(Tile& tile, PlayGameController& controller) = 0;

protected:
    ~IValidateEntity() = default;
};

}  // namespace board
