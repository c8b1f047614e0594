/*
 * Draws two pieces that spread. The chocolate picks a neighbour to flow from when it is made, and
 * keeps a picture of what it covers beneath it until the flow is over. The other piece shows one
 * child object for each stage and shrinks away when its durability runs out.
 */
#include "game/views/blockers/growing_views.h"

#include "board/view/view_factory.h"
#include "engine/core/frame_loop.h"
#include "engine/motion/animator.h"
#include "engine/scene/fields.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/extensions/choices.h"
#include "game/board/pieces/blockers/simple_blockers.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"

namespace game {

using namespace engine;

// -- chocolate

void CustomGrowPieceView::Init() {
    animator->Play("idle");
}

// Takes null, so the neighbours can be passed in unchecked. Chocolate under a lock doesn't count
// as a source.
bool CustomGrowPieceView::CanCreateGrowPiece(const board::Tile* tile) {
    return tile && !tile->HasLock() && tile->HasEntity(board::EntityIndex::GROW_PIECE);
}

Task<> CustomGrowPieceView::OnMakeEntity(board::Tile& tile, board::Entity&, board::MakeEntityReason) {
    std::vector<board::Tile*> sources;
    for (board::Tile* neighbour : tile.AdjacentTiles()) {
        if (CanCreateGrowPiece(neighbour)) sources.push_back(neighbour);
    }
    // Not by the board's random numbers: a play without a screen must stay the same play.
    const auto* const source = foundation::PickRandom(sources);
    // The pick is null when the list is empty. The chocolate then appears without a flow, and no
    // covered piece is shown.
    if (!source) {
        foundation::Debugger::Warning("No chocolate lies beside the one that grew on " + tile.ToString());
        co_return;
    }
    using enum board::Direction;
    // Asked of the source about this tile; asked the other way round, the flow would run
    // backwards.
    const board::Direction way = (*source)->GetDirection(tile);
    animator->Play(way == UP ? "up" : way == DOWN ? "down" : way == LEFT ? "left" : "right");
    SFXSoundIntervalHelper::Play("chocolate_create");
    // Needs its name although nothing reads it: it lives in the coroutine until the wait is over,
    // where an unnamed result would be destroyed at the end of this line.
    const board::ViewHolder overgrown = ShowOvergrown();
    co_await Delay(0.5);
}

// The rules have taken it away already, but there must be no gap in the board meanwhile.
board::ViewHolder CustomGrowPieceView::ShowOvergrown() const {
    const auto* const chocolate = Entity().As<CustomGrowPiece>();
    // An empty holder stands for a piece of another kind or for chocolate that grew over nothing.
    if (!chocolate || !chocolate->Overgrown()) return board::ViewHolder(nullptr);
    board::EntityView& view =
        board::ViewFactory::CreateEntityView(nullptr, *chocolate->Overgrown(), board::DrawMode::GAME);
    // Placed beside this view, not inside it, since sibling order below decides which of the two
    // lies underneath.
    view.Object().SetParent(*Object().Parent());
    // Beneath this view, and the first to go with the tile.
    view.Object().SetSiblingIndex(0);
    return board::ViewHolder(&view);
}

void CustomGrowPieceView::Break(board::PlayGameView& playView) {
    PlayHitSound("chocolate_break");
    CreateEffect(playView, "CrashGrowPiece");
}

void CustomGrowPieceView::Describe(Fields& fields) {
    BlockerView::Describe(fields);
    fields.Add("animator", animator);
}

// -- two stages

void CustomPropagatePieceView::Redraw(int stage) {
    // All are hidden first, so at most one picture shows. A stage without a child of that name
    // leaves the piece invisible.
    HideAllChildren();
    if (SceneObject* const picture = Object().Find(std::to_string(stage))) picture->SetActive(true);
}

void CustomPropagatePieceView::HideAllChildren() {
    for (SceneObject* child : Object().Children())
        child->SetActive(false);
}

void CustomPropagatePieceView::OnUpdate(board::Tile*, board::Entity&, board::Layer) {
    Redraw(Stage(stages));
}

Task<> CustomPropagatePieceView::OnHit(board::PlayGameView&, board::Tile&, board::Entity&,
                                       board::HitType hitType) {
    SetLastHitType(hitType);
    // Without this check a piece that has no durability could be taken for one that has used it
    // up, and shrink at its first hit.
    if (!Entity().As<board::IDurability>()) return {};
    // The shrinking is handed back as the task of the hit, so whoever awaits the hit awaits it
    // too.
    if (Durability() < 1) return Shrink();
    Redraw(Stage(stages));
    return {};
}

}  // namespace game
