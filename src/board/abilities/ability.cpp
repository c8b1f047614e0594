#include "board/abilities/ability.h"

#include <typeinfo>

#include <fmt/format.h>

namespace board {

std::string Ability::ToString() const {
    return fmt::format("[Ability: {}, {}]", typeid(*this).name(), fmt::ptr(this));
}

}  // namespace board
