/*
 * Draws pieces that merge with neighbours of their group into one outline, in two kinds that
 * differ in sprites and in how durability shows. Prepare sets the group number, the durability
 * look and the outline; OnUpdate repeats the first two and leaves the outline as it was. The
 * outline comes from Joints, by quadrants for the gum and as a grid of nine cells for the tray.
 * Hits and breaks go through ShowHit and ShowBreak.
 */
#include "game/views/joined/group_piece_views.h"

#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "game/board/pieces/blockers/group_blockers.h"
#include "game/views/glintberry.h"
#include "game/views/joined/joints.h"
#include "resources/sound/qj_sound_helper.h"

#include <fmt/format.h>

namespace game {

using namespace engine;

// -- what they share

void GroupPieceView::Prepare(board::Tile* tile, board::DrawMode) {
    SetGroup();
    // In a mission the piece keeps the sprites it came with; only the group number is handled.
    if (IsInMission()) return;
    SetDurability(Durability());
    // An icon has no tile, and so the shape of a lone piece.
    SetSprite(tile);
}

void GroupPieceView::OnUpdate(board::Tile* tile, board::Entity& entity, board::Layer visibleMaxLayer) {
    CustomEntityView::OnUpdate(tile, entity, visibleMaxLayer);
    SetDurability(Durability());
    SetGroup();
}

void GroupPieceView::SetGroup() {
    ShowEditorNumber(*textGroup, Entity().AsGroup()->Group());
}

void GroupPieceView::ShowHit(board::PlayGameView& playView, board::HitType hitType, std::string_view clipName,
                             const std::string& effectName) {
    SetLastHitType(hitType);
    resources::QJSoundHelper::PlayOnce(clipName, Glintberry::GetSoundVolume(hitType));
    CreateEffectAt(playView, effectName, Object());
    SetDurability(Durability());
}

void GroupPieceView::Describe(Fields& fields) {
    CustomEntityView::Describe(fields);
    fields.Add("spriteMains", spriteMains).Add("spriteInners", spriteInners).Add("textGroup", textGroup);
}

// -- gum

void CustomGroupBlockerPieceView::SetDurability(int durability) {
    constexpr int untouched = 5;
    // It bursts with the bubble that it had.
    if (durability == 0 && Entity().MatchState() != board::MatchState::READY) return;
    // At 5 the bubble is hidden. From 4 down it shows, with a sprite numbered by the durability,
    // so 3 gives bubblegum_03.
    sprite->Object().SetActive(durability < untouched);
    if (durability < untouched)
        sprite->SetSprite(
            fmt::format("bubblegum_{:02}", NearestDrawn("durability", durability, 0, untouched)));
}

void CustomGroupBlockerPieceView::SetSprite(const board::Tile* tile) {
    const Joints joints = Joints::OfGroup(tile, static_cast<const CustomGroupBlockerPiece&>(Entity()));
    // Walks sprites and quadrants in step, so spriteMains must hold at least four in the order of
    // quadrants; at() throws on a shorter list.
    for (size_t i = 0; const Quadrant& quadrant : quadrants) {
        // With UP and LEFT joined, the top left quadrant is bubblegum_inner_flat_top_left if
        // UP_LEFT is joined too, and bubblegum_inner_top_left if a notch is left there.
        const bool isFlat = joints.Part(quadrant) == "inner" && !joints.HasNotch(quadrant);
        spriteMains.at(i++)->SetSprite(fmt::format("bubblegum_{}{}_{}", joints.PartWithTurn(quadrant),
                                                   isFlat ? "_flat" : "", quadrant.name));
    }
    SetExtras(joints);
    // Indices 1 and 2 are the two lower quadrants, the ones with an inner sprite here.
    spriteInners.at(0)->SetActive(joints.HasNotch(quadrants[1]));
    spriteInners.at(1)->SetActive(joints.HasNotch(quadrants[2]));
}

void CustomGroupBlockerPieceView::SetExtras(const Joints& joints) {
    for (size_t i = 0; const Quadrant& quadrant : {quadrants.front(), quadrants.back()}) {
        SpriteDrawer& extra = *spriteExtras.at(i++);
        // The extras belong to the upper rim, so a joined tile above hides them.
        extra.Object().SetActive(!joints.Has(board::Direction::UP));
        // The rim runs straight on into a side neighbour that has nothing joined above it.
        // Otherwise the number tells the case: for the left extra, 02 with UP_LEFT joined, and 01
        // with neither it nor LEFT.
        if (joints.Has(quadrant.horizontal) && !joints.Has(quadrant.diagonal)) {
            extra.SetSprite("bubblegum_extra_top_center");
        } else {
            extra.SetSprite(fmt::format("bubblegum_extra_{}_{:02}", quadrant.name,
                                        joints.Has(quadrant.diagonal) ? 2 : 1));
        }
    }
}

Task<> CustomGroupBlockerPieceView::OnHit(board::PlayGameView& playView, board::Tile&, board::Entity&,
                                          board::HitType hitType) {
    // At 0 no hit is shown; the break is shown by OnDestroyEntity.
    if (Durability() != 0) ShowHit(playView, hitType, "bubblegum_match", "CrashGroupBlocker01");
    return {};
}

Task<> CustomGroupBlockerPieceView::OnDestroyEntity(board::PlayGameView& playView, board::Ignored ignored) {
    return ShowBreak(playView, ignored, "bubblegum_break", "CrashGroupBlocker02");
}

void CustomGroupBlockerPieceView::Describe(Fields& fields) {
    GroupPieceView::Describe(fields);
    fields.Add("sprite", sprite).Add("spriteExtras", spriteExtras);
}

// -- madeleine

// By the rims that run through a cell of the tray, such as "top" and "left"; empty for none.
static std::string TrayCellName(std::string_view end, std::string_view side) {
    if (end.empty()) return side.empty() ? "flat" : fmt::format("vertical_{}", side);
    return side.empty() ? fmt::format("horizontal_{}", end) : fmt::format("corner_{}_{}", end, side);
}

void CustomTurnOnPieceView::SetDurability(int durability) {
    goSprite->SetActive(durability >= 1);
}

void CustomTurnOnPieceView::SetSprite(const board::Tile* tile) {
    using enum board::Direction;
    const Joints joints = Joints::OfGroup(tile, static_cast<const CustomTurnOnPiece&>(Entity()));
    // A side that is joined has no rim, and gives an empty name.
    const auto rim = [&joints](board::Direction side, const char* name) {
        return joints.Has(side) ? "" : name;
    };
    size_t next = 0;
    // Rows go from top to bottom and cells from left to right, so spriteMains needs nine in that
    // order. With only RIGHT joined, the top row is corner_top_left, horizontal_top,
    // horizontal_top, and the middle one vertical_left, flat, flat.
    for (const char* end : {rim(UP, "top"), "", rim(DOWN, "bottom")}) {
        for (const char* side : {rim(LEFT, "left"), "", rim(RIGHT, "right")}) {
            SpriteDrawer& cell = *spriteMains.at(next++);
            const std::string name = TrayCellName(end, side);
            cell.SetSprite(name);
            const Vec3 place = cell.Object().LocalPosition();
            // Only the depth changes: corners lie at 0 and the rest at 5, set together with the
            // name because that depends on the neighbours.
            cell.Object().SetLocalPosition({place.x, place.y, name.starts_with("corner") ? 0.f : 5.f});
        }
    }
    for (size_t i = 0; const Quadrant& quadrant : quadrants)
        spriteInners.at(i++)->SetActive(joints.HasNotch(quadrant));
}

Task<> CustomTurnOnPieceView::OnHit(board::PlayGameView& playView, board::Tile&, board::Entity&,
                                    board::HitType hitType) {
    ShowHit(playView, hitType, "madeleine_match", "CrashGroupCollect");
    return {};
}

Task<> CustomTurnOnPieceView::OnDestroyEntity(board::PlayGameView& playView, board::Ignored ignored) {
    return ShowBreak(playView, ignored, "madeleine_break", "CrashGroupCollectBox");
}

void CustomTurnOnPieceView::Describe(Fields& fields) {
    GroupPieceView::Describe(fields);
    fields.Add("goSprite", goSprite);
}

}  // namespace game
