/*
 * Passes the contents of switch panel tiles round a ring after a move. Activate looks for panels
 * with order 1, FindRing collects the tiles of that panel's group in order and rejects a group
 * that cannot turn, and SwitchTiles carries everything one place on. The board changes at once;
 * Activate waits only for the reports of the moves.
 */
#include "board/entities/panels/switch_panel.h"

#include "board/entities/editor_wheel.h"
#include "board/entities/paths/tile_exchange.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/then.h"

#include <algorithm>

namespace board {
namespace {

int SwitchOrderOn(const Tile* tile) {
    return tile->GetEntity<SwitchPanel>()->Order();
}

}  // namespace

SwitchPanel::SwitchPanel(int group) : EntityKind(EntityIndex::SWITCH_PANEL, Layer::PANEL) {
    SetGroup(group);
    SetOrder(1);
    Answer({Rule::CanMove, Rule::CanMoveOnConveyor, Rule::PreventSendSplashHit}, false);
    Answer(Rule::PreventSpread, true);
}

bool SwitchPanel::OnWheelScrollCombination(GameController& controller, Tile& tile, int scrollAmount,
                                           int keyCode) {
    if (keyCode != 's') return false;
    SetOrder(AddScroll(Order(), scrollAmount, 1));
    controller.OnChangeEntity(tile, *this);
    return true;
}

bool CheckSwitchStep::IsValidForStep(const Tile& tile) const {
    const Entity* const panel = tile.GetEntity(Layer::PANEL);
    return panel && panel->As<SwitchPanel>();
}

engine::Task<StepResult> CheckSwitchStep::Activate(PlayGameController& controller, bool timePaused) {
    if (timePaused) co_return StepResult::FINISHED;
    const std::vector<Tile*> switchTiles = ValidTiles(controller.PlayingTiles());
    TaskGroup reports;
    for (Tile* start : switchTiles) {
        // The ring is a temporary that SwitchTiles sees through a span. This holds because
        // SwitchTiles is a plain function that has finished with the ring when it returns; a
        // coroutine could outlive it.
        if (SwitchOrderOn(start) == 1) reports.Add(SwitchTiles(controller, FindRing(*start, switchTiles)));
    }
    co_await reports.End();
    co_return StepResult::FINISHED;
}

std::vector<Tile*> CheckSwitchStep::FindRing(Tile& start, std::span<Tile* const> switchTiles) {
    std::vector<Tile*> group;
    std::ranges::copy_if(switchTiles, std::back_inserter(group), [&](const Tile* tile) {
        return tile->GetEntity<SwitchPanel>()->Group() == start.GetEntity<SwitchPanel>()->Group();
    });
    // The whole group is tested, so even a panel behind a gap can stop it.
    if (!std::ranges::all_of(group, &Tile::CanMove)) return {};
    std::vector<Tile*> ring{&start};
    // Orders 1, 2 and 4 give a ring of two, as the search ends at the missing 3.
    for (int order = 2;; ++order) {
        const auto next = std::ranges::find(group, order, SwitchOrderOn);
        if (next == group.end()) break;
        ring.push_back(*next);
    }
    if (ring.size() < 2 || !TileExchange::CanRotate(ring, Rule::CanMove)) return {};
    return ring;
}

engine::Task<> CheckSwitchStep::SwitchTiles(PlayGameController& controller, std::span<Tile* const> ring) {
    if (ring.empty()) return {};
    TaskGroup reports;
    EntityArray carried = ring.front()->DetachCanMoveEntities();
    // With tiles A, B and C, A is emptied first, its contents push out those of B, those go to C,
    // and the modulo brings C's back to the empty A.
    for (size_t place = 0; place < ring.size(); ++place) {
        Tile& next = *ring[(place + 1) % ring.size()];
        const EntityArray displaced = controller.MoveEntities(next, carried);
        reports.Add(controller.OnMoveEntitiesAsync(*ring[place], next, carried));
        carried = displaced;
    }
    return reports.End();
}

}  // namespace board
