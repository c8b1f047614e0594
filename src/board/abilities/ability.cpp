#include "board/abilities/ability.h"

#include "board/model/controller/play_game_controller.h"

#include <typeinfo>

#include <fmt/format.h>

namespace board {

std::string Ability::ToString() const {
    return fmt::format("[Ability: {}, {}]", typeid(*this).name(), fmt::ptr(this));
}

bool Ability::CanFireFrom(const PlayGameController& controller, std::span<Tile* const> targets) {
    return !targets.empty() && controller.IsInsideCurrentCamera(*targets[0]);
}

}  // namespace board
