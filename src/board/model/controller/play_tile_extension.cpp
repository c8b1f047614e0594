/*
 * Carries out hits on tiles, from the first blow to the removal of what broke. A validator chooses
 * which entities of the tile are hit and how often and collects the results; these are then
 * reported, and entities marked as destroyed fire their ability, leave the tile and are announced
 * by the controller. A direct hit can also splash the adjacent tiles, whose results join the same
 * path, but a splash does not splash further. Hits take effect at once, while reports and removals
 * are chained behind the view's tasks. The match state of an entity links these steps: HIT, then
 * READY again, or USE_ABILITY and DESTROYED.
 */
#include "board/model/controller/play_tile_extension.h"

#include "board/abilities/match_ability.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/then.h"
#include "board/model/rules/editor_logger.h"

#include <fmt/format.h>

namespace board {

std::string HitResult::ToString() const {
    const auto text = [](bool value) { return value ? "True" : "False"; };
    return fmt::format("Changed {} | Destroyed {} | PreventHit {}", text(Changed), text(Destroyed),
                       text(PreventHit));
}

// Hits what stands in the tile once, in sorted order, until something stops the hit. If the second
// of three entities prevents it, the results hold the first two, the third stays untouched and
// traverseAllEntities is false, which CanCreateSpread takes into account.
void DefaultHitValidator::Validate(Tile& tile, PlayGameController& controller, HitType hitType,
                                   Ability* hitAbility) {
    hitResults.clear();
    traverseAllEntities = true;
    // A sorted copy is walked because a hit may change the tile. Entities that an earlier hit has
    // taken away are still in the copy and are skipped by the test below.
    const EntityArray standing = tile.Entities().Sorted();
    for (Entity* entity : standing) {
        if (!tile.HasEntity(*entity)) continue;
        const HitResult result = PlayTileExtension::HitEntity(tile, controller, *entity, hitType, hitAbility);
        hitResults.push_back({result, entity});
        if (result.PreventHit) {
            traverseAllEntities = false;
            return;
        }
    }
}

// Repeats the hit until the entity breaks or a hit changes nothing. Every hit is recorded: an
// entity that breaks at the third leaves three results, of which the last says Destroyed. The
// caller must have cleared the results.
void IHitValidator::HitUntilBroken(Tile& tile, PlayGameController& controller, Entity& entity,
                                   HitType hitType, Ability* hitAbility) {
    // No kind takes more hits; one that never breaks must not hang the game.
    constexpr int mostHits = 1000;
    // The others only count their hits, and would count this one a thousand times.
    const bool wearsOut =
        entity.Answers(Rule::CanDestroy) && (entity.Has(Trait::Durability) || entity.Has(Trait::RollUp));
    for (int hits = 0; hits < (wearsOut ? mostHits : 1); ++hits) {
        const HitResult result = PlayTileExtension::HitEntity(tile, controller, entity, hitType, hitAbility);
        hitResults.push_back({result, &entity});
        if (!result.Changed || result.Destroyed) return;
        // HitEntity has left the state at HIT; it is put back so that the next round meets the
        // entity as if it had not been hit yet.
        entity.SetMatchState(MatchState::READY);
    }
}

// PreventHit does not stop this one: whatever can be destroyed is hit until broken, also beneath
// an entity that shields the others.
void InfiniteHitValidator::Validate(Tile& tile, PlayGameController& controller, HitType hitType,
                                    Ability* hitAbility) {
    hitResults.clear();
    const EntityArray standing = tile.Entities().Sorted();
    for (Entity* entity : standing) {
        if (tile.HasEntity(*entity) && entity->Answers(Rule::CanDestroy))
            HitUntilBroken(tile, controller, *entity, hitType, hitAbility);
    }
}

// Breaks the layers in sorted order down to and including the piece. What is sorted after the
// piece is left alone.
void DestroyPieceHitValidator::Validate(Tile& tile, PlayGameController& controller, HitType hitType,
                                        Ability* hitAbility) {
    hitResults.clear();
    const EntityArray standing = tile.Entities().Sorted();
    for (Entity* entity : standing) {
        if (tile.HasEntity(*entity)) HitUntilBroken(tile, controller, *entity, hitType, hitAbility);
        // The layer is tested even if the piece has meanwhile left the tile, so that the walk ends
        // here in that case too.
        if (entity->Layer() == Layer::PIECE) return;
    }
}

namespace PlayTileExtension {

// The validator may live on the stack although the task outlasts this call: its results are read
// before the call returns, and the chained steps hold copies of them.
engine::Task<> HitAsync(Tile& tile, PlayGameController& controller, HitType hitType, Ability* hitAbility,
                        bool hasSpread) {
    DefaultHitValidator validator;
    return HitAsyncWithValidator(tile, controller, hitType, hitAbility, hasSpread, validator);
}

engine::Task<> HitAsyncWithValidator(Tile& tile, PlayGameController& controller, HitType hitType,
                                     Ability* hitAbility, bool hasSpread, IHitValidator& validator) {
    // A refused hit leaves the validator untouched, so one that is used again still holds the
    // results of its previous hit.
    if (!tile.CanHit(hitAbility, hitType)) return {};
    // Both answers are taken before the hit, because Validate may change the entities they depend
    // on.
    const bool canSendSplashHit = tile.CanSendSplashHit();
    const bool preventSpread = tile.PreventSpread();
    validator.Validate(tile, controller, hitType, hitAbility);
    if (tile.CanCreateSpread(hasSpread, validator.TraverseAllEntities(), preventSpread))
        CreateSpread(tile, controller);
    // The splash goes out before SendHitEntities begins the removals. A piece that is about to be
    // destroyed can therefore still be handed to the neighbours, unless the hit itself took it off
    // the tile.
    if (hitType != HitType::NONE && canSendSplashHit) {
        SendSplashHit(tile, controller, hitType, tile.Piece(), hitAbility);
    }
    // Meanwhile nothing drops into the tile or out of it.
    return LockWhile(tile, TileLock::Kind::Drop, SendHitEntities(tile, controller, validator, hitType));
}

// Does not wait: the controller runs the task. Hits on the entities have been made when this
// returns, while reports may still be running.
void Hit(Tile& tile, PlayGameController& controller, HitType hitType, Ability* hitAbility, bool hasSpread) {
    controller.Start(HitAsync(tile, controller, hitType, hitAbility, hasSpread));
}

void HitWithValidator(Tile& tile, PlayGameController& controller, HitType hitType, Ability* hitAbility,
                      bool hasSpread, IHitValidator& validator) {
    controller.Start(HitAsyncWithValidator(tile, controller, hitType, hitAbility, hasSpread, validator));
}

void HitInfinite(Tile& tile, PlayGameController& controller, HitType hitType, Ability* hitAbility,
                 bool hasSpread) {
    InfiniteHitValidator validator;
    HitWithValidator(tile, controller, hitType, hitAbility, hasSpread, validator);
}

// The one place where a direct hit meets an entity. A hit that changes nothing has no
// after-effects: no resistance, no notice, no new match state. Subscribers are called before the
// state is set to HIT.
HitResult HitEntity(Tile& tile, PlayGameController& controller, Entity& entity, HitType hitType,
                    Ability* hitAbility) {
    const HitResult result = entity.Hit(controller, tile, hitType, hitAbility);
    if (result.Changed) {
        if (controller.Initializer().SuppressMultiHit()) tile.AddResistanceFromAbility(hitAbility);
        controller.OnHit(tile, entity, hitType, hitAbility);
        entity.SetMatchState(MatchState::HIT);
    }
    return result;
}

// One report goes out per changed result, not per entity, so an entity that took three hits is
// scored and shown three times. The reports run side by side, and the returned task covers them
// all.
engine::Task<> SendHitEntities(Tile& tile, PlayGameController& controller, const IHitValidator& validator,
                               HitType hitType) {
    TaskGroup reports;
    for (const IHitValidator::Hit& hit : validator.HitResults()) {
        if (hit.result.Changed)
            reports.Add(SendHitEntity(tile, controller, hit.result, *hit.entity, hitType));
    }
    return reports.End();
}

// Score and missions are served at once, and the rest follows when the view has shown the hit.
// Tile, controller and entity are held by reference and must outlive the task; the result is
// copied.
engine::Task<> SendHitEntity(Tile& tile, PlayGameController& controller, HitResult result, Entity& entity,
                             HitType hitType) {
    controller.SendHitEntity(tile, entity, hitType);
    return Then(controller.OnHitEntity(tile, entity, hitType),
                [&tile, &controller, &entity, result, hitType] {
                    // Of several results for one entity, the one marked Destroyed leads to its
                    // destruction. The others would set it back to READY, which must not happen to
                    // an entity that is already gone, as it would then look alive and could be
                    // reported again.
                    if (result.Destroyed)
                        return DestroyEntityWithAbilityAsync(tile, controller, &entity, hitType);
                    // Meanwhile its group may have taken it along.
                    if (entity.MatchState() != MatchState::DESTROYED) entity.SetMatchState(MatchState::READY);
                    return engine::Task<>();
                });
}

// Nothing happens if the controller supplies no entity. The spread is in the tile at once; the
// view's task runs on its own and nobody here waits for it.
void CreateSpread(Tile& tile, PlayGameController& controller) {
    Entity* const spread = controller.CreateEntity(EntityIndex::SPREAD);
    if (!spread) return;
    tile.SetEntity(*spread);
    if (IPlayGameView* const view = controller.View()) {
        controller.Start(view->OnMakeEntity(tile, *spread, MakeEntityReason::SPREAD));
    }
}

// Each neighbour gets a task of its own, so the hit on the calling tile does not wait for the
// splashes to be shown.
void SendSplashHit(Tile& tile, PlayGameController& controller, HitType hitType, Entity* hitEntity,
                   Ability* hitAbility) {
    for (Tile* neighbour : tile.AdjacentTiles()) {
        controller.Start(SplashHitAsync(*neighbour, controller, tile, hitType, hitEntity, hitAbility));
    }
}

// Tells whether a splash may reach the tile at all. As SplashHitAsync locks the tile fully while
// it reports, a further splash in that time is turned away here.
bool CanSplashHit(const PlayGameController& controller, const Tile& tile) {
    return !tile.IsLocked() && tile.Visible() && !tile.Entities().Any(Rule::PreventSplashHit) &&
           controller.IsInsideCurrentCamera(tile);
}

engine::Task<> SplashHitAsync(Tile& tile, PlayGameController& controller, Tile& caller, HitType hitType,
                              Entity* hitEntity, Ability* hitAbility) {
    if (!CanSplashHit(controller, tile) || !tile.CanHit(hitAbility, hitType)) return {};
    TaskGroup reports;
    // The match keeps a record only for tiles with a rectangle, since something that covers
    // several tiles can be reached by one match from several sides. If two matched tiles touch two
    // tiles of the same box, the first splash that changes it is recorded and the second ends at
    // the box, sparing also what is sorted after it.
    MatchAbility* const match = hitAbility && tile.HasRect() ? hitAbility->AsMatch() : nullptr;
    const EntityArray standing = tile.Entities().Sorted();
    for (Entity* entity : standing) {
        if (!tile.HasEntity(*entity)) continue;
        // The splashes of a match arrive together, while the first is still being shown. They count as one
        // also for a view that shows nothing.
        if (match && match->HasSplashed(*entity)) break;
        const HitResult result = entity->SplashHit(controller, caller, hitType, hitEntity, tile, hitAbility);
        // As with a direct hit, only a change has consequences, but here the state is HIT before
        // the subscribers are called.
        if (result.Changed) {
            if (match) match->AddSplashed(*entity);
            entity->SetMatchState(MatchState::HIT);
            if (controller.Initializer().SuppressMultiHit()) tile.AddResistanceFromAbility(hitAbility);
            controller.OnSplashHit(tile, caller, hitType, hitEntity, *entity, hitAbility);
            reports.Add(SendHitEntity(tile, controller, result, *entity, hitType));
        }
        if (result.PreventHit) break;
    }
    return LockWhile(tile, TileLock::Kind::Full, reports.End());
}

// Destroys in a fixed order: the entity is warned, its ability fires, and after that it leaves the
// tile and is reported. The ability thus still finds it in place. Null, or an entity that cannot
// be destroyed, gives an empty task.
engine::Task<> DestroyEntityWithAbilityAsync(Tile& tile, PlayGameController& controller, Entity* entity,
                                             HitType hitType, Ignored ignored) {
    if (!entity || !entity->Answers(Rule::CanDestroy)) return {};
    entity->OnBeforeDestroy(controller);

    // Stays empty without a usable ability, and the removal is then chained to the empty task in
    // the same way.
    engine::Task<> fired;
    Ability* const ability = entity->Ability();
    if (ability && ability->CanUseAbility(controller, tile.AsSpan())) {
        entity->SetMatchState(MatchState::USE_ABILITY);
        fired = ability->Run(controller, tile.AsSpan());
    }
    return Then(std::move(fired), [&tile, &controller, entity, hitType, ignored]() -> engine::Task<> {
        // Whether the entity was still there is asked after the ability has run, since that may
        // have changed the tile. If it was gone, whoever removed it is responsible for the report,
        // and none is sent from here.
        if (!tile.RemoveEntity(entity)) {
            // It destroyed itself when it fired, or, a mystery piece, has put something else in its place.
            if (entity->MatchState() != MatchState::DESTROYED &&
                entity->Index() != EntityIndex::MYSTERY_PIECE) {
                EditorLogger::LogWarning(
                    fmt::format("Cannot Remove Entity: {}, {}", tile.ToString(), entity->ToString()));
            }
            return {};
        }
        // Guards against a second report: an entity already marked has left this tile now, but its
        // score and missions were dealt with when it was marked.
        if (entity->MatchState() == MatchState::DESTROYED) return {};
        entity->SetMatchState(MatchState::DESTROYED);
        return controller.SendDestroyEntity(tile, *entity, ignored, hitType);
    });
}

void DestroyEntityWithAbility(Tile& tile, PlayGameController& controller, Entity* entity, HitType hitType) {
    controller.Start(DestroyEntityWithAbilityAsync(tile, controller, entity, hitType));
}

// The entity now on that layer, possibly none, is read before SetEntity replaces it, because the
// view needs both to show the change.
engine::Task<> Convert(Tile& tile, PlayGameController& controller, Entity& entity, bool ignoreMission) {
    Entity* const previousEntity = tile.GetEntity(entity.Layer());
    tile.SetEntity(entity, ignoreMission ? Ignored(Ignore::Mission) : Ignored());
    return controller.OnConvert(tile, entity, previousEntity);
}

// Moves the entity of one layer from target to tile, so target is the source here, and the view
// gets it as the start. An empty layer makes this a no-op.
void ChangeEntity(Tile& tile, PlayGameController& controller, Tile& target, Layer layer) {
    Entity* const entity = target.GetEntity(layer);
    if (!entity) return;
    target.RemoveEntity(layer);
    tile.AddOrUpdateEntity(*entity);
    controller.OnChangeEntity(target, tile, *entity);
}

// The trait is tested first to spare most tiles the copy. The copy is needed because a validator
// may add or remove entities while the loop runs.
void ValidateEntities(Tile& tile, PlayGameController& controller) {
    if (!tile.Entities().Has(Trait::Validator)) return;
    const EntityArray standing = tile.Entities();
    for (Entity* entity : standing) {
        if (IValidateEntity* const validator = entity->As<IValidateEntity>())
            validator->Validate(tile, controller);
    }
}

void OnBeforeDestroy(Tile& tile, PlayGameController& controller) {
    const EntityArray standing = tile.Entities();
    for (Entity* entity : standing)
        entity->OnBeforeDestroy(controller);
}

// NONE stands for three cases alike: no tile, no piece, or a piece without colour.
ColorIndex GetColor(const Tile* tile) {
    Entity* const piece = tile ? tile->Piece() : nullptr;
    const IColor* const colored = piece ? piece->As<IColor>() : nullptr;
    return colored ? colored->Color() : ColorIndex::NONE;
}

// Collects what will move to the other tile. An entity may offer itself, something newly made
// under the spawn rule, or null to stay, so the result need not be a part of what stands in the
// tile. The copy keeps the loop steady if answering changes the tile.
EntityArray GetOrCreateCanMoveEntities(Tile& tile, PlayGameController& controller, Tile& dropToTile,
                                       Spawn spawn) {
    EntityArray moving;
    const EntityArray standing = tile.Entities();
    for (Entity* entity : standing) {
        if (Entity* const mover = entity->GetOrCreateCanMoveEntity(controller, tile, dropToTile, spawn)) {
            moving.Add(mover);
        }
    }
    return moving;
}

}  // namespace PlayTileExtension

}  // namespace board
