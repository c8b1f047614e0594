/*
 * Draws the waffles: plain, with coloured jam, and in a pot. The first two stack one sprite for
 * each layer and show as many as are left; the jam only adds names for sprites and effects to the
 * plain view. The pot has a single sprite, chosen by durability and colour. In all of them OnHit
 * plays the loss of an upper layer and Break that of the last.
 */
#include "game/views/blockers/waffle_views.h"

#include "engine/motion/animator.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/fields.h"

#include <algorithm>

#include <fmt/format.h>

namespace game {

using namespace engine;

namespace {

// Waffles come in great numbers.
constexpr float waffleVolume = 0.5f;

}  // namespace

// -- plain

void FixedBlockerPieceView::Init() {
    // The number of sprites sets the number of layers, for the goal picture too.
    const int stage = FirstStage(Layers());
    ShowFirst(sprites, stage);
    ShowFirst(goalSprites, stage);
    animator->Play("idle");
}

Task<> FixedBlockerPieceView::OnHit(board::PlayGameView& playView, board::Tile&, board::Entity&,
                                    board::HitType hitType) {
    if (!Survives(hitType)) return {};
    PlayHitSound("waffle2", waffleVolume);
    // The layer just lost, counted from the bottom. With three sprites and two hits left it is 3,
    // for "Crash_Hotcake03"; with five left it is capped at 3. Break ends the count with 01.
    const int lost = std::min(Durability() + 1, Layers());
    CreateEffect(playView, fmt::format("Crash_Hotcake{:02}{}", lost, EffectSuffix()));
    animator->Play("hit");
    Redraw();
    return {};
}

void FixedBlockerPieceView::Break(board::PlayGameView& playView) {
    PlayHitSound("waffle1", waffleVolume);
    CreateEffect(playView, "Crash_Hotcake01" + EffectSuffix());
}

void FixedBlockerPieceView::Describe(Fields& fields) {
    BlockerView::Describe(fields);
    fields.Add("sprites", sprites).Add("goalSprites", goalSprites).Add("animator", animator);
}

// -- coloured

void CustomFixedColorBlockerPieceView::Init() {
    // Sets names, which EffectSuffix dereferences, so it must run before any hit or break.
    InitColor();
    FixedBlockerPieceView::Init();
}

void CustomFixedColorBlockerPieceView::InitColor() {
    // Keeps the address of the entry, not a copy. OnUpdate compares it with the entry for no
    // colour to see whether a colour is still to come.
    names = &NamesOf(Entity().GetColor());
    // Layers are numbered from 1 at the bottom, so the order of the sprites decides which picture
    // each one gets.
    for (int layer = 1; SceneObject * object : sprites)
        object->Get<SpriteDrawer>()->SetSprite(fmt::format("blocker_waffle{}_{}", layer++, names->letter));
    // A negative colour value means no particular colour: the bottom sprite then gets a neutral
    // picture, in place of the one set just above.
    if (Entity().GetColor().Value() < 0) sprites.front()->Get<SpriteDrawer>()->SetSprite("blocker_waffle_m");
}

void CustomFixedColorBlockerPieceView::OnUpdate(board::Tile*, board::Entity&, board::Layer) {
    if (IsInMission()) return;
    // A colour that the level left open is drawn after the view was made.
    if (names == &NamesOf(board::ColorIndex::NONE)) InitColor();
    Redraw();
}

std::string CustomFixedColorBlockerPieceView::EffectSuffix() const {
    return fmt::format("_{}", names->capital);
}

// -- in a pot

void CustomMixedColorBlockerPieceView::Init() {
    Redraw();
}

void CustomMixedColorBlockerPieceView::OnUpdate(board::Tile*, board::Entity&, board::Layer) {
    Redraw();
}

void CustomMixedColorBlockerPieceView::Redraw() {
    const char letter = NamesOf(Entity().GetColor()).letter;
    // The colour goes when exactly one hit is left; with two, three or more the picture is the
    // same.
    sprite->SetSprite(Durability() == 1 ? "blocker_waffle2" : fmt::format("blocker_waffle1_{}", letter));
}

Task<> CustomMixedColorBlockerPieceView::OnHit(board::PlayGameView& playView, board::Tile&, board::Entity&,
                                               board::HitType hitType) {
    SetLastHitType(hitType);
    // The type of the last hit is still recorded above, but its sound and effect are left to
    // Break.
    if (Durability() < 1) return {};
    PlayHitSound("waffle2", waffleVolume);
    // However many coloured layers it has, they look alike and break alike.
    CreateEffect(playView, fmt::format("Crash_Hotcake02_{}", NamesOf(Entity().GetColor()).word));
    Redraw();
    return {};
}

void CustomMixedColorBlockerPieceView::Break(board::PlayGameView& playView) {
    PlayHitSound("waffle1", waffleVolume);
    // The pot's effects are named by the colour's word, while its sprites use the letter.
    CreateEffect(playView, fmt::format("Crash_Hotcake01_{}", NamesOf(Entity().GetColor()).word));
}

void CustomMixedColorBlockerPieceView::Describe(Fields& fields) {
    BlockerView::Describe(fields);
    fields.Add("sprite", sprite);
}

}  // namespace game
