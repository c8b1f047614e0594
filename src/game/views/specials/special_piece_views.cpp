/*
 * Draws the special pieces: line, bomb, rainbow and fly-away. Their base handles the merge
 * sticker, which Prepare hides and AfterGameUpdate then sets in each frame from the state of the
 * piece and its tile. The derived classes call the base's Prepare first and then choose their own
 * pictures from the entity. Line and rainbow choose again in OnUpdate, while the fly-away piece
 * takes its picture in Prepare alone and is afterwards driven through SetDepartureAnimation and
 * HideSprite.
 */
#include "game/views/specials/special_piece_views.h"

#include "board/abilities/fly_away/dynamic_fly_away_abilities.h"
#include "board/view/tile_view.h"
#include "engine/core/frame_loop.h"
#include "engine/motion/animator.h"
#include "engine/motion/particle_effect.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/fields.h"
#include "game/board/abilities/custom_remove_abilities.h"
#include "game/board/pieces/special_pieces.h"
#include "game/views/cubes/custom_normal_piece_view.h"

#include <fmt/format.h>

namespace game {

using namespace engine;

// -- what they share

void SpecialPieceView::Prepare(board::Tile*, board::DrawMode) {
    specialBlockSticker->SetActive(false);
}

// In each frame: what lies beside it comes and goes without a word to it.
void SpecialPieceView::AfterGameUpdate(board::PlayGameView& playView, board::TileView& tileView) {
    CustomEntityView::AfterGameUpdate(playView, tileView);
    // A piece counts as resting both before a move and just after one, so the sticker is hidden
    // only while it is under way.
    const bool moves =
        MovingState() != board::MovingState::READY && MovingState() != board::MovingState::FINISHED;
    specialBlockSticker->SetActive(!moves && !tileView.Tile().IsLocked() && tileView.Tile().CanMerge());
}

void SpecialPieceView::InitCombine() {
    // This lasts only until the next AfterGameUpdate, which decides about the sticker afresh.
    specialBlockSticker->SetActive(false);
}

void SpecialPieceView::Describe(Fields& fields) {
    CustomEntityView::Describe(fields);
    fields.Add("specialBlockSticker", specialBlockSticker);
}

// -- line and bomb

void CustomLinePieceView::Prepare(board::Tile* tile, board::DrawMode mode) {
    SpecialPieceView::Prepare(tile, mode);
    Redraw();
}

void CustomLinePieceView::OnUpdate(board::Tile*, board::Entity&, board::Layer) {
    Redraw();
}

void CustomLinePieceView::Redraw() {
    // The cast is unchecked: this view must only be given a CustomLinePiece.
    const auto& piece = static_cast<const CustomLinePiece&>(Entity());
    spriteLine->SetSprite(piece.LineDirection() == board::LineDirection::HORIZONTAL
                              ? "booster_rocket"
                              : "booster_rocket_vertical");
}

void CustomLinePieceView::Describe(Fields& fields) {
    SpecialPieceView::Describe(fields);
    fields.Add("spriteLine", spriteLine);
}

Task<> CustomBombPieceView::OnHit(board::PlayGameView&, board::Tile&, board::Entity&, board::HitType) {
    // Holds up whoever awaits the hit for 0.05 seconds. Unlike other views, it does not record the
    // hit type.
    co_await Delay(0.05);
}

// -- rainbow

void CustomRainbowPieceView::Prepare(board::Tile* tile, board::DrawMode mode) {
    SpecialPieceView::Prepare(tile, mode);
    animator->Play("idle");
    Redraw();
}

void CustomRainbowPieceView::OnUpdate(board::Tile*, board::Entity&, board::Layer) {
    Redraw();
}

void CustomRainbowPieceView::Redraw() {
    const std::optional<char> letter = ColorLetter(Entity().GetColor());
    // A colour without a letter has no pictures, so the view keeps what it showed before. The open
    // colour needs a letter as well to get past this line, though its picture doesn't use it.
    if (!letter) return;
    // One whose colour is still open is a single picture of all colours.
    const bool isOpen = Entity().GetColor() == board::ColorIndex::RANDOM;
    // The first main sprite is left out because it also carries the open picture and stays active.
    // There must be at least one main sprite, here and for front() below.
    for (const auto& parts : {std::span(spriteMains).subspan(1), std::span(spriteLines)}) {
        for (SpriteDrawer* part : parts)
            part->Object().SetActive(!isOpen);
    }
    SpriteDrawer& body = *spriteMains.front();
    // Sets the scale both ways, so that a piece whose colour gets settled returns from 0.38 to
    // full size.
    body.Object().SetLocalScale(isOpen ? 0.38f : 1);
    if (isOpen) return body.SetSprite("block_rainbow");

    // Pictures count from 1 with two digits: for a letter x the sprites at 0 and 1 get rainbow_x01
    // and rainbow_x02. The stripes all share number 04.
    for (size_t i = 0; i < spriteMains.size(); ++i)
        spriteMains[i]->SetSprite(fmt::format("rainbow_{}{:02}", *letter, i + 1));
    for (SpriteDrawer* stripe : spriteLines)
        stripe->SetSprite(fmt::format("rainbow_{}04", *letter));
}

void CustomRainbowPieceView::AnimateAppear() {
    animator->Play("on");
}

void CustomRainbowPieceView::AnimateDisappear() {
    animator->Play("off");
}

void CustomRainbowPieceView::Describe(Fields& fields) {
    SpecialPieceView::Describe(fields);
    fields.Add("spriteMains", spriteMains).Add("spriteLines", spriteLines).Add("animator", animator);
}

// -- fly-away

const char* CustomFlyAwayPieceView::GetSpriteName(const board::Ability* ability) {
    // A null ability fails both casts and gets the plain picture.
    if (dynamic_cast<const CustomRemoveLineWithSpreadAbility*>(ability)) return "booster_flyaway_rocket";
    if (dynamic_cast<const CustomRemoveSquareBombAbility*>(ability)) return "booster_flyaway_bomb";
    return "booster_flyaway";
}

void CustomFlyAwayPieceView::Prepare(board::Tile* tile, board::DrawMode mode) {
    SpecialPieceView::Prepare(tile, mode);
    // One in flight has the ability that sent it out.
    board::Ability* const ability = static_cast<CustomFlyAwayPiece&>(Entity()).LandAbility();
    // The piece's own ability is the flight, and the flight holds what is fired on landing. A
    // piece at rest, or one whose ability is no such flight, passes null and looks plain.
    const board::DynamicFlyAwayAbility* const flight = ability ? ability->AsDynamicFlyAway() : nullptr;
    spriteFlyAway->SetSprite(GetSpriteName(flight ? flight->LandAbility() : nullptr));
    // Undoes HideSprite, and the two lines below undo SetDepartureAnimation, so a view can be
    // prepared again after a flight.
    spriteFlyAway->Object().SetActive(true);
    trail->Stop();
    animator->Play("idle");
}

void CustomFlyAwayPieceView::SetDepartureAnimation() {
    animator->Play("departure");
    trail->Play();
}

void CustomFlyAwayPieceView::HideSprite() {
    // Only the sprite's object is switched off, not the view's own, so that the trail isn't cut
    // off along with it.
    spriteFlyAway->Object().SetActive(false);
    trail->Stop();
}

void CustomFlyAwayPieceView::Describe(Fields& fields) {
    SpecialPieceView::Describe(fields);
    fields.Add("spriteFlyAway", spriteFlyAway).Add("trail", trail).Add("animator", animator);
}

}  // namespace game
