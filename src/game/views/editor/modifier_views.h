#pragma once

#include "game/views/custom_entity_view.h"

namespace engine {
class SpriteDrawer;
class TextLabel;
}  // namespace engine

// The tools of the editor's palette.
namespace game {

// Shows in the palette what its tool does, and nowhere else.
class ModifierView : public CustomEntityView {
public:
    void Prepare(board::Tile* tile, board::DrawMode mode) override;
    void Describe(engine::Fields& fields) override;

protected:
    // False when there is nothing to show.
    virtual bool DrawTool() = 0;

    engine::SpriteDrawer* background = nullptr;
};

class TileModifierView final : public ModifierView {
public:
    std::string GetDisplayText() const override;
    void Describe(engine::Fields& fields) override;

private:
    bool DrawTool() override;

    engine::TextLabel* nameLabel = nullptr;
};

class DropDirectionModifierView final : public ModifierView {
public:
    std::string GetDisplayText() const override;

private:
    bool DrawTool() override;
};

class ErasePieceModifierView final : public CustomEntityView {
public:
    std::string GetDisplayText() const override { return "Erase Pieces"; }
};

class CommentModifierView final : public CustomEntityView {
public:
    void Prepare(board::Tile* tile, board::DrawMode mode) override;
    void Describe(engine::Fields& fields) override;

private:
    engine::TextLabel* commentText = nullptr;
};

}  // namespace game
