/*
 * Lays copies of one kind of entity on the tiles around a breaking blocker. Run calls Lay between
 * two frame waits; Lay drops the tiles that CanAffectTile refuses, then clones, prepares and
 * places one entity on each of the rest. Subclasses decide through HasRoom what may already stand
 * there, and pass their hit ability on through Prepare. Tiles are looked up on the controller only
 * when laying starts.
 */
#include "game/board/abilities/blockers/laying_abilities.h"

#include "board/model/controller/play_game_controller.h"
#include "engine/core/tasks/waits.h"
#include "game/board/pieces/collectors/custom_collect_color_lock.h"
#include "game/board/pieces/glintberry.h"
#include "game/board/pieces/locks/custom_normal_shade.h"
#include "game/board/pieces/locks/locks.h"

#include <algorithm>
#include <vector>

namespace game {

using namespace board;

namespace {

// A piece keeps gelato off unless it can be destroyed. Other entities up to the panel layer do so
// too, except puzzles and normal shades. Above the panel only a colour-collecting lock on a jam
// counts, which is why other locks can be replaced.
bool KeepsGelatoOff(const Entity* entity) {
    if (entity->Layer() == Layer::PIECE) return !entity->Answers(Rule::CanDestroy);
    if (entity->Layer() <= Layer::PANEL)
        return entity->Layer() != Layer::PUZZLE && entity->Index() != EntityIndex::NORMAL_SHADE;
    // Without its jar a jam would never open.
    const auto* const jam = entity->As<CustomCollectColorLock>();
    return jam && jam->OnJam();
}

}  // namespace

LayingAbility::LayingAbility(EntityIndex kind, const Tile& startTile, std::span<Tile* const> affectedTiles)
    : kind(kind), startTileIndex(startTile.Index()), affectedTiles(affectedTiles) {}

engine::Task<> LayingAbility::Run(PlayGameController& controller, std::span<Tile* const>) {
    if (affectedTiles.IsEmpty()) co_return;
    // Without a view both waits fall away and the laying follows directly.
    if (controller.View()) co_await engine::NextFrame(controller.CancellationToken());
    Lay(controller);
    if (controller.View()) co_await engine::NextFrame(controller.CancellationToken());
}

bool LayingAbility::CanAffectTile(const PlayGameController& controller, const Tile& tile) const {
    return tile.Visible() && controller.IsInsideCurrentCamera(tile) && HasRoom(tile);
}

void LayingAbility::Lay(PlayGameController& controller) const {
    std::vector<Tile*> tiles = affectedTiles.On(controller);
    // The tiles were chosen at construction and the board may have changed since, so they are
    // judged again here. If none is left, the loop places nothing.
    std::erase_if(tiles, [&](const Tile* tile) { return !CanAffectTile(controller, *tile); });
    // The pattern never goes onto a tile: it is the source of the clones and what the view is
    // given to show.
    Entity& pattern = *controller.CreateEntity(kind);
    for (Tile* tile : tiles) {
        Entity& entity = *pattern.Clone(controller.Arena());
        entity.OnCreateInGame(controller);
        // This comes before SetEntity, so that the entity already knows which ability to ignore
        // when it reaches the tile.
        Prepare(controller, entity);
        tile->SetEntity(entity);
    }
    // The picture is started and not awaited. Its callback is empty because the entities already
    // stand on their tiles.
    if (IPlayGameView* const view = controller.View())
        controller.Start(
            view->OnSpreadPiece(*controller.GetTile(startTileIndex), tiles, pattern, [](Tile&) {}));
}

Ability* CustomAddShadeAbility::Clone(Arena& arena) const {
    auto* const copy = arena.Make<CustomAddShadeAbility>(*this);
    // The pointer belongs to the blast that the original was made for, so a clone starts without
    // one.
    copy->hitAbility = nullptr;
    return copy;
}

void CustomAddShadeAbility::Prepare(PlayGameController&, Entity& shade) const {
    if (auto* const bubble = shade.As<CustomNormalShade>()) bubble->SetHitAbility(hitAbility);
}

bool CustomAddShadeAbility::HasRoom(const Tile& tile) const {
    // First, whichever came to the tile first: a cake or a kettle has no say in what lies under it or over
    // it.
    const auto isInTheWay = [](const Entity* entity) {
        return entity->Layer() != Layer::PIECE && entity->Layer() <= Layer::LOCK;
    };
    // This looks at all entities before the loop below, because that loop can return at the first
    // one with a rectangle.
    if (Glintberry::CheckEntity(tile) || std::ranges::any_of(tile.Entities(), isInTheWay)) return false;
    for (const Entity* entity : tile.Entities()) {
        if (!entity->Answers(Rule::CanDestroy) || entity->GetParameterType() == typeid(ZeroParameter))
            return false;
        // The size decides at once, without a look at the entities after it: 1 by 1 gives 1 and
        // leaves room, 2 by 2 gives 4 and does not.
        if (const IRect* const rect = entity->As<IRect>()) return rect->Width() * rect->Height() == 1;
        if (entity->Has(Trait::Path) || entity->Has(Trait::Group)) return false;
    }
    return true;
}

Ability* CustomSpreadPassableBlockerLockAbility::Clone(Arena& arena) const {
    auto* const copy = arena.Make<CustomSpreadPassableBlockerLockAbility>(*this);
    copy->hitAbility = nullptr;
    return copy;
}

bool CustomSpreadPassableBlockerLockAbility::HasRoom(const Tile& tile) const {
    // An empty tile has nothing to object, so it has room.
    return std::ranges::none_of(tile.Entities(), KeepsGelatoOff);
}

void CustomSpreadPassableBlockerLockAbility::Prepare(PlayGameController& controller, Entity& lock) const {
    lock.As<CustomPassableBlockerLock>()->SetHitAbility(hitAbility);
    PassableLock::UpdateSprite(controller, lock.Index());
}

}  // namespace game
