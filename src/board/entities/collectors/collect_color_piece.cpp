/*
 * Implements a piece that holds a list of colours and loses one when an entity of that colour
 * splashes it. SplashHit filters the hit, RemoveColor shortens the list, and the piece is
 * destroyed when the list is empty, which sets off a hit on everything.
 */
#include "board/entities/collectors/collect_color_piece.h"

#include "board/abilities/area_hit_abilities.h"
#include "board/model/controller/play_game_controller.h"

#include <algorithm>

namespace board {

BaseCollectColorPiece::BaseCollectColorPiece(EntityIndex index, const std::vector<std::string>& colorNames,
                                             int width, int height)
    : EntityWithRect(index, Layer::PIECE),
      colorNames(std::make_shared<std::vector<std::string>>(colorNames)) {
    SetWidth(width);
    SetHeight(height);
    // One flag for each colour name, all on, so a new piece wants every colour.
    parameter->colors.assign(colorNames.size(), true);
    Answer({Rule::PreventMove, Rule::PreventSpread}, true);
    Answer(Rule::CanPlacePiece, false);
}

std::vector<int> BaseCollectColorPiece::ColorIndices() const {
    if (Record().colorIndices) return *Record().colorIndices;
    // One that never was in a file has only its flags.
    ColorListAndRectParameter loaded = Record();
    // Done on a copy, as this method is const. The list is stored only once RemoveColor writes it
    // back.
    loaded.OnDeserialize();
    return *loaded.colorIndices;
}

HitResult BaseCollectColorPiece::SplashHit(PlayGameController& controller, Tile&, HitType hitType,
                                           Entity* hitEntity, Tile&, board::Ability* hitAbility) {
    const IColor* const colored = hitEntity ? hitEntity->As<IColor>() : nullptr;
    // An entity without a colour can take nothing from the list.
    if (!CanSplashHitByHitType(hitType) || !colored) return HitResult::NONE;
    const int color = colored->Color().Value();
    return std::ranges::count(ColorIndices(), color) > 0 ? RemoveColor(controller, hitAbility, color)
                                                         : HitResult::NONE;
}

HitResult BaseCollectColorPiece::RemoveColor(PlayGameController& controller, board::Ability* hitAbility,
                                             int color) {
    std::vector<int> left = ColorIndices();
    // Erases a single entry, so a colour listed twice needs two hits: 1, 1, 3 hit by 1 leaves 1,
    // 3.
    if (const auto found = std::ranges::find(left, color); found != left.end()) left.erase(found);
    Record().colorIndices = left;
    if (PreventMultiHitByAbility(hitAbility)) AddResistanceFromAbility(controller, hitAbility);
    // Destroyed is reported only with the last colour gone: from 2, 5 a hit by 5 leaves 2, and a
    // later hit by 2 ends it.
    return {.Changed = true, .Destroyed = left.empty(), .PreventHit = true};
}

void CollectColorPiece::OnBeforeDestroy(PlayGameController& controller) {
    SetAbility(controller.Arena().Make<HitAllAbility>());
}

}  // namespace board
