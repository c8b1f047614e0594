#pragma once

#include "board/model/grid/entity_kind.h"

namespace board {

// A tool in the editor's palette: it changes the tile that it is applied to, and never stands on the board.
class BaseModifier : public Entity {
public:
    void SetParameter(const Parameter*) override {}
    using Entity::GetParameter;
    Parameter* GetParameter() override { return nullptr; }
    const std::type_info& GetParameterType() const override { return typeid(void); }

protected:
    explicit BaseModifier(EntityIndex index) : Entity(index) {}

    static void PlaceRandomCube(GameController& controller, Tile& tile);
};

// Fills an empty cell of the palette.
class BlankModifier : public EntityKind<BlankModifier, BaseModifier> {
public:
    BlankModifier() : EntityKind(EntityIndex::BLANK_MODIFIER) {}

    void Apply(GameController&, Tile*) override {}
};

// A caption in the palette.
class CommentModifier : public EntityKind<CommentModifier, BaseModifier> {
public:
    explicit CommentModifier(std::string comment)
        : EntityKind(EntityIndex::NONE), comment(std::move(comment)) {}

    const std::string& Comment() const { return comment; }
    // A level with one on a tile could not be saved.
    void Apply(GameController&, Tile*) override {}

private:
    std::string comment;
};

// Lets pieces fall one more way. A tile's last direction is never taken away.
class DropDirectionModifier : public EntityKind<DropDirectionModifier, BaseModifier> {
public:
    explicit DropDirectionModifier(Direction dropDirection)
        : EntityKind(EntityIndex::DROP_DIRECTION_MODIFIER), dropDirection(dropDirection) {}

    Direction DropDirection() const { return dropDirection; }
    void Apply(GameController& controller, Tile* tile) override;
    void UndoApply(GameController& controller, Tile* tile) override;

private:
    Direction dropDirection;
};

class ErasePieceModifier : public EntityKind<ErasePieceModifier, BaseModifier> {
public:
    ErasePieceModifier() : EntityKind(EntityIndex::ERASE_PIECE_MODIFIER) {}

    void Apply(GameController& controller, Tile* tile) override;
    void UndoApply(GameController& controller, Tile* tile) override;
};

// Makes a hole of a tile, or a tile of a hole.
class TileModifier : public EntityKind<TileModifier, BaseModifier> {
public:
    struct Status {
        bool visible = true;
        bool canPassPiece = true;
    };

    explicit TileModifier(Status status) : EntityKind(EntityIndex::TILE_MODIFIER), status(status) {}

    bool Visible() const { return status.visible; }
    bool CanPassPiece() const { return status.canPassPiece; }
    void Apply(GameController& controller, Tile* tile) override;
    void UndoApply(GameController& controller, Tile* tile) override;

private:
    void ChangeStatus(GameController& controller, Tile& tile, Status newStatus) const;

    Status status;
};

}  // namespace board
