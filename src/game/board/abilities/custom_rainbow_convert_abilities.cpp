/*
 * Turns the tiles of one colour into special pieces and then sets these off in turn. Run picks the
 * colour and the tiles and shows the effect, whose callback converts each tile as it is reached.
 * Convert places what the subclass's CreateEntity makes and notes it, with a lock, in a list.
 * HitEntitiesAsync works through that list, releasing each lock just before the hit.
 */
#include "game/board/abilities/custom_rainbow_convert_abilities.h"

#include "board/abilities/ability_effect.h"
#include "board/abilities/merged_pieces.h"
#include "board/abilities/rainbow/rainbow_convert_strategy.h"
#include "board/abilities/rainbow/rainbow_rules.h"
#include "board/model/controller/then.h"
#include "board/model/rules/editor_logger.h"
#include "engine/core/frame_loop.h"
#include "game/board/abilities/custom_destroy_piece_hit_validator.h"
#include "game/board/abilities/custom_play_tile_extension.h"
#include "game/board/abilities/custom_remove_abilities.h"
#include "game/board/match/custom_match_conditions.h"
#include "game/board/pieces/special_pieces.h"
#include "game/board/setup/custom_play_game_controller.h"

#include <algorithm>

namespace game {

using namespace board;

namespace {

constexpr double secondsBeforeFirst = 0.2;
constexpr double secondsBetweenLines = 0.3;
constexpr double secondsBetweenFlyAways = 0.06;

}  // namespace

engine::Task<> CustomRainbowConvertAbility::Run(PlayGameController& controller,
                                                std::span<Tile* const> targets) {
    // The player's input stays locked until the last piece has been set off, not just during the
    // conversion.
    const InputLock inputLock(controller);
    Tile& start = *targets[0];
    SetTileOnActivated(start);

    // The second target gives the colour, so at least two are needed. It is read while the merged
    // pieces still stand.
    color = RainbowRules::GetTargetColor(controller, *targets[1]);
    std::optional<std::vector<Tile*>> affected =
        RainbowRules::GetStrategy(controller).GetAffectedTilesForConvert(controller, color);
    // Leaving here, before Destroy, keeps the merged pieces on the board when there is nothing to
    // convert.
    if (!affected) {
        EditorLogger::LogWarning("A rainbow found no colour to convert");
        co_return;
    }
    // The tiles of the merge always get a piece.
    for (Tile* target : targets) {
        // The check keeps a tile from being listed, and so converted, twice.
        if (std::ranges::count(*affected, target) == 0) affected->push_back(target);
    }
    MergedPieces::Destroy(targets);

    // This lock lasts until Run ends, whereas startLock below ends with its block, once the effect
    // has been shown.
    const TileLock flyAwayLock(start, TileLock::Kind::FlyAway);
    std::vector<MadePiece> made;
    std::vector<Tile*> preventedTiles;
    {
        const TileLock startLock(start);
        engine::Task<> shown =
            ShowAbility(controller, *this, targets, *affected, TileLock::Kind::Full, [&](Tile& tile) {
                // A tile that prevents matches is converted only if it belongs to the merge.
                // Without a view it is converted as well, so preventedTiles fills up only when
                // there is a view.
                const bool canConvert = !tile.PreventMatch() || std::ranges::count(targets, &tile) > 0;
                if (canConvert || !controller.View()) {
                    Convert(controller, tile, made);
                } else {
                    preventedTiles.push_back(&tile);
                }
            });
        // The callback refers to local variables of Run, so the effect has to finish before they
        // are used or go out of scope.
        co_await shown;
    }
    // Copies that only try a move out leave the pieces standing.
    if (!controller.View()) co_return;
    // These tiles got no piece, so they take a plain rainbow hit instead.
    for (Tile* tile : preventedTiles)
        PlayTileExtension::Hit(*tile, controller, HitType::RAINBOW, this, false);
    co_await engine::Delay(secondsBeforeFirst, controller.CancellationToken());
    co_await HitEntitiesAsync(controller, std::move(made));
}

void CustomRainbowConvertAbility::Convert(PlayGameController& controller, Tile& tile,
                                          std::vector<MadePiece>& made) {
    Entity* const piece = CreateEntity(controller);
    piece->OnCreateInGame(controller);
    // The lock is shared by the list and the callback below. Whichever comes first, the end of the
    // conversion or the piece's turn to be hit, releases it, so a second Release must do no harm.
    const auto lock = std::make_shared<TileLock>(tile);
    made.push_back({tile.Index(), piece, lock});
    controller.Start(Then(CustomPlayTileExtension::Convert(tile, controller, *piece, Ignore::Effect),
                          [lock] { lock->Release(); }));
}

// The last tile first. One that an earlier blast has set off is gone.
engine::Task<> CustomRainbowConvertAbility::HitEntitiesAsync(PlayGameController& controller,
                                                             std::vector<MadePiece> made) {
    std::ranges::sort(made, std::greater<>(), &MadePiece::tileIndex);
    for (const MadePiece& piece : made) {
        piece.lock->Release();
        // The tile is found through the entity, since the piece may have moved after the
        // conversion. The stored index serves only for the order.
        Tile* const tile = piece.entity->GetTile(controller);
        if (!tile) continue;
        {
            // It may be falling just now.
            const LiftedLocks lifted(*tile);
            CustomDestroyPieceHitValidator validator;
            PlayTileExtension::HitWithValidator(*tile, controller, HitType::RAINBOW_CONVERT, this,
                                                HasSpread(), validator);
        }
        // The same ability makes each hit of this loop, so resistance to it is cleared and not
        // carried over to later hits.
        tile->RemoveResistanceFromAbility(this);
        // Only lines and fly-aways make the next piece wait: three lines take 0.9 s, three
        // fly-aways 0.18 s. Bombs follow each other without a pause.
        if (piece.entity->Index() == EntityIndex::LINE_PIECE) {
            co_await engine::Delay(secondsBetweenLines, controller.CancellationToken());
        } else if (piece.entity->Index() == EntityIndex::FLY_AWAY_PIECE) {
            // Nothing drops into the tile that the fly-away leaves during this short wait.
            const TileLock dropLock(*tile, TileLock::Kind::Drop);
            co_await engine::Delay(secondsBetweenFlyAways, controller.CancellationToken());
        }
    }
}

bool CustomRainbowConvertAbility::CanUseAbility(PlayGameController& controller,
                                                std::span<Tile* const> targets) {
    return RainbowRules::CanConvertAny(controller, targets);
}

Entity* CustomRainbowBombAbility::CreateEntity(PlayGameController& controller) {
    auto* const bomb = controller.CreateEntity<CustomBombPiece>(EntityIndex::BOMB_PIECE);
    // The blast is made with the first bomb and then shared by the later ones of this ability.
    if (!blast)
        blast = controller.Arena().Make<CustomRemoveSquareBombAbility>(CustomBombPiece::explosionRange);
    bomb->SetRainbowAbility(*blast);
    return bomb;
}

Entity* CustomRainbowFlyAwayAbility::CreateEntity(PlayGameController& controller) {
    auto* const flyAway = controller.CreateEntity<CustomFlyAwayPiece>(EntityIndex::FLY_AWAY_PIECE);
    flyAway->SetRainbowAbility(controller.Arena());
    return flyAway;
}

Entity* CustomRainbowLineAbility::CreateEntity(PlayGameController& controller) {
    return CustomSameMatchCondition::MakeLinePiece(controller);
}

}  // namespace game
