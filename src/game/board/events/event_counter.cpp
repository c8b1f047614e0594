/*
 * Gives treats to cubes up to the share that the event asks for, and reports creations,
 * destructions and merges to the events. HandOutTreats stores the share that CanCreateVuzezAriro
 * later compares with the board. The Count methods let the event decide whether something counts,
 * and then Collect adds one and tells the view.
 */
#include "game/board/events/event_counter.h"

#include "board/model/controller/play_game_controller.h"
#include "board/model/rules/merge_condition.h"
#include "game/board/pieces/custom_normal_piece.h"

#include <algorithm>

namespace game {

using namespace board;

static std::vector<CustomNormalPiece*> CubesInPlay(PlayGameController& controller) {
    std::vector<CustomNormalPiece*> cubes;
    for (const Tile* tile : controller.PlayingTiles()) {
        if (auto* const cube = tile->GetEntity<CustomNormalPiece>()) cubes.push_back(cube);
    }
    return cubes;
}

void EventCounter::HandOutTreats(int levelNumber) {
    // Not earlier: the cubes that are loaded first would get them all.
    vuzezAriroValue = events.vuzezAriro ? events.vuzezAriro->GetValue(levelNumber) : 0;
    if (!CanCreateVuzezAriro()) return;
    std::vector<CustomNormalPiece*> cubes = CubesInPlay(controller);
    Shuffle(cubes, controller.Random());
    // The question is put again for each cube, since every treat given raises the share. With 10
    // cubes, none carrying yet, and a share of 0.25, cubes are given treats at 0, 0.1 and 0.2, so
    // three carry one and the rest are set to false.
    for (CustomNormalPiece* cube : cubes)
        cube->SetIsVuzezAriro(CanCreateVuzezAriro());
}

bool EventCounter::CanCreateVuzezAriro() const {
    // HandOutTreats stores 0 when there is no event, so the test for zero must come before the
    // pointer is used.
    if (vuzezAriroValue == 0 || !events.vuzezAriro->CanCollect()) return false;
    const std::vector<CustomNormalPiece*> cubes = CubesInPlay(controller);
    const auto treats = std::ranges::count_if(cubes, &CustomNormalPiece::IsVuzezAriro);
    // An empty board gives false before the division by its size.
    return !cubes.empty() && static_cast<float>(treats) / static_cast<float>(cubes.size()) < vuzezAriroValue;
}

void EventCounter::CountCreated(Tile& tile, const Entity& entity) {
    if (!events.zazoviZarer) return;
    // Boosters that were brought along, and those of bonus time, are not of the player's making.
    const GameStateIndex state = controller.GetCurrentStateIndex();
    if (state == GameStateIndex::AFTER_PLAY || state == GameStateIndex::BONUS) return;
    if (events.zazoviZarer->CanUpdateCreateCount(entity))
        Collect(*events.zazoviZarer, &IEventEffects::CreateZazoviZarerEffect, tile);
}

void EventCounter::CountDestroyed(Tile& tile, const Entity& entity) {
    // The two events are asked independently, so one entity can count for both.
    if (events.zazoviZarer && events.zazoviZarer->CanUpdateDestroyCount(entity))
        Collect(*events.zazoviZarer, &IEventEffects::CreateZazoviZarerEffect, tile);
    if (events.vuzezAriro && events.vuzezAriro->CanUpdateDestroyCount(entity))
        Collect(*events.vuzezAriro, &IEventEffects::CreateVuzezAriroEffect, tile);
}

void EventCounter::CountMerge(const MergeCondition& merge) {
    // A merge counts once, however many tiles it has, and its effect is shown at the first of
    // them.
    if (events.zazoviZarer && events.zazoviZarer->CanUpdateMergeCount(merge))
        Collect(*events.zazoviZarer, &IEventEffects::CreateZazoviZarerEffect, *merge.MergeTiles().front());
}

void EventCounter::Collect(ICollectEvent& event, Effect effect, Tile& tile) {
    // Progress is counted first and does not depend on there being a subscriber.
    event.UpdateTempProgress(1);
    for (IEventEffects& subscriber : controller.SubjectManager().GetSubject<IEventEffects>())
        (subscriber.*effect)(tile);
}

}  // namespace game
