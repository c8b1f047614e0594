/*
 * Holds the start road for the whole process: it begins as StandAlone or Player, by
 * Define::IsStandAlone(), so Direct is reached only through SetStartRoad.
 */
#include "game/startup/start_road.h"

#include "foundation/diagnostics/singleton.h"
#include "game/board/setup/define.h"

namespace game {
namespace {

struct ChosenRoad : foundation::Singleton<ChosenRoad> {
    StartRoad road = Define::IsStandAlone() ? StartRoad::StandAlone : StartRoad::Player;
};

}  // namespace

StartRoad CurrentStartRoad() {
    return ChosenRoad::Instance().road;
}

void SetStartRoad(StartRoad road) {
    ChosenRoad::Instance().road = road;
}

}  // namespace game
