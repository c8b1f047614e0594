/*
 * Runs locks that cover a group of tiles and open together once one of them, the jar, has
 * collected enough cubes. Loading works out the jar and the group's shape. In play,
 * OnDestroyEntity sends matching cubes to the jar, Validate counts those that have landed, and the
 * last one starts DestroySameGroup. The editor part changes group, count and picture offset, and
 * keeps the count on a single lock.
 */
#include "game/board/pieces/collectors/custom_collect_color_lock.h"

#include "board/entities/editor_wheel.h"
#include "board/model/controller/play_tile_extension.h"
#include "board/model/controller/then.h"
#include "game/board/pieces/glintberry.h"
#include "game/board/setup/custom_play_game_controller.h"

#include <algorithm>
#include <vector>

namespace game {

using namespace board;

CustomCollectColorLock::CustomCollectColorLock(ColorIndex color)
    : EntityKind(EntityIndex::COLLECT_COLOR_LOCK, 0) {
    parameter->color = color;
    parameter->width = parameter->height = 1;
    Answer(Rule::CanMove, false);
    Answer({Rule::PreventMove, Rule::PreventMatch, Rule::PreventSplashHit, Rule::PreventShuffle,
            Rule::PreventSpread, Rule::ReactsToDestruction},
           true);
}

// Accepts a null tile, so callers can pass a neighbour beyond the edge unchecked. Membership goes
// by group number alone; colour is not compared.
CustomCollectColorLock* CustomCollectColorLock::MemberOn(const Tile* tile) const {
    auto* const lock = tile ? tile->GetEntity<CustomCollectColorLock>() : nullptr;
    return lock && lock->Group() == Group() ? lock : nullptr;
}

// -- loading

void CustomCollectColorLock::OnCreateAfterLoad(GameController& controller, Tile& tile) {
    // Fixed at loading and still true when the count has reached 0, so later checks must look at
    // the durability as well.
    onJam = Durability() >= 1;
    isTop = !MemberOn(tile.Up());
    CheckScrollCount(tile);
    CheckSize(controller, tile);
}

void CustomCollectColorLock::CheckScrollCount(const Tile& tile) {
    scrollCount = 0;
    // Counts an unbroken run: the first tile below without a member ends it.
    for (const Tile* below = tile.Down(); MemberOn(below); below = below->Down())
        ++scrollCount;
}

void CustomCollectColorLock::CheckSize(const GameController& controller, const Tile& tile) {
    Coordinate least{tile.X(), tile.Y()};
    Coordinate greatest = least;
    for (const Tile* other : controller.Tiles()) {
        if (!other->HasEntity(Index()) || !MemberOn(other)) continue;
        least = {std::min(least.Column, other->X()), std::min(least.Row, other->Y())};
        greatest = {std::max(greatest.Column, other->X()), std::max(greatest.Row, other->Y())};
    }
    SetField(&Record::width, greatest.Column - least.Column + 1);
    SetField(&Record::height, greatest.Row - least.Row + 1);
    // The sum of both corners is twice the middle, which avoids fractions. With columns 2 to 5 and
    // this lock in column 3, the width is 4 and the offset 2 + 5 - 6 = 1, half a tile to the
    // right.
    middleOffset = least + greatest - Coordinate{2 * tile.X(), 2 * tile.Y()};
}

// -- collecting

bool CustomCollectColorLock::OnDestroyEntity(PlayGameController& controller, Tile& parentTile,
                                             Tile& destroyedEntityTile, Entity& destroyedEntity) {
    // HasRoom stops overbooking: a jar of durability 3 with 3 cubes in flight takes no more. The
    // search for the lowest group walks the board, so it comes last. A group keeps its turn until
    // its durability is 0, so while its last cubes are in the air the next group collects nothing
    // either.
    if (onJam && IsCubeOf(Color(), destroyedEntity) && flights.HasRoom(*this) &&
        GetMinGroup(controller) == Group()) {
        controller.Start(flights.Fly(controller, *this, parentTile, destroyedEntityTile, destroyedEntity,
                                     TileLock::Kind::Full));
    }
    return false;
}

void CustomCollectColorLock::Validate(Tile& tile, PlayGameController& controller) {
    // The destruction starts once: at durability 0 the jar has no room, so no further cube can
    // land and bring it here again.
    if (flights.DecreaseDurability(controller, *this, tile)) controller.Start(DestroySameGroup(controller));
}

engine::Task<> CustomCollectColorLock::DestroySameGroup(PlayGameController& controller) const {
    {
        const InputLock inputLock(controller);
        std::vector<TileLock> locks;
        TaskGroup destructions;
        for (Tile* tile : controller.PlayingTiles()) {
            Entity* const member = MemberOn(tile);
            if (!member) continue;
            // Each member's tile stays locked until all the destructions have ended, not just its
            // own.
            locks.emplace_back(*tile);
            destructions.Add(PlayTileExtension::DestroyEntityWithAbilityAsync(*tile, controller, member,
                                                                              HitType::ABILITY));
        }
        // This lock is itself among those destroyed, so nothing after the wait may use its
        // members.
        co_await destructions.End();
    }
    // Outside the block, so that the input lock and the tile locks are released before the check
    // runs.
    Glintberry::CheckColorConnected(controller);
}

// -- the editor

std::string CustomCollectColorLock::GetTooltipComment() const {
    return "- J + Wheel : Edit Group\n- K + Wheel : Edit Durability\n"
           "- U + Wheel : Bomb Position X\n- I + Wheel : Bomb Position Y";
}

void CustomCollectColorLock::Apply(GameController& controller, Tile* tile) {
    const auto* const old = tile ? tile->GetEntity<CustomCollectColorLock>() : nullptr;
    Entity::Apply(controller, tile);
    if (!old) return;
    auto& placed = *tile->GetEntity<CustomCollectColorLock>();
    placed.SetGroup(old->Group());
    controller.OnChangeEntity(*tile, placed);
}

bool CustomCollectColorLock::OnWheelScrollCombination(GameController& controller, Tile& tile,
                                                      int scrollAmount, int keyCode) {
    if (keyCode == 'j') {
        SetGroup(AddScroll(Group(), scrollAmount, 0));
    } else if (keyCode == 'k') {
        SetTargetDurability(controller, scrollAmount);
    } else if (keyCode == 'u' || keyCode == 'i') {
        // Both keys share one path through a pointer to the chosen field; the offset is in half
        // tiles, from -1 to 1.
        int Record::*const offset = keyCode == 'u' ? &Record::x : &Record::y;
        SetField(offset, AddScroll(Field(offset), scrollAmount, -1, 1));
    } else {
        // Leaves early, so that an unhandled key sends no change notice.
        return false;
    }
    controller.OnChangeEntity(tile, *this);
    return true;
}

// A group has one jar: the first turn of the wheel on another of its locks brings the count there.
void CustomCollectColorLock::SetTargetDurability(GameController& controller, int scrollAmount) {
    const auto jarTile = std::ranges::find_if(controller.Tiles(), [this](const Tile* tile) {
        return MemberOn(tile) && MemberOn(tile)->Durability() >= 1;
    });
    // Scrolls in place when this lock holds the count or the group has none yet.
    if (Durability() != 0 || jarTile == controller.Tiles().end())
        return SetDurability(AddScroll(Durability(), scrollAmount, 0, MaxDurability));
    CustomCollectColorLock& jar = *MemberOn(*jarTile);
    // The scroll amount is not used on this turn: with 20 on the old jar, this lock gets 20 and
    // the old one 0, and the next turn by 1 makes it 21. The caller announces the change of this
    // lock, so only the old jar is announced here.
    SetDurability(jar.Durability());
    jar.SetDurability(0);
    controller.OnChangeEntity(**jarTile, jar);
}

}  // namespace game
