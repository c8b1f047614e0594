#pragma once

#include "board/level/model/missions.h"

namespace game {

// Clear so many of a kind.
class CustomDestroyEntityMission final : public board::DestroyEntityMission {
public:
    // SPREAD: of what a spreader throws onto the board.
    enum class Type { NORMAL = 0, SPREAD = 1 };

    explicit CustomDestroyEntityMission(board::Entity* missionEntity = nullptr, Type type = Type::NORMAL)
        : DestroyEntityMission(missionEntity), type(type) {}
    board::Mission* Clone(board::Arena& arena) const override {
        return arena.Make<CustomDestroyEntityMission>(*this);
    }

    // Missions of different types are never the same, whatever they count.
    int CompareTo(const board::Mission* other) const override;
    bool IsSuppressSpawn() const override;

private:
    Type type;
};

}  // namespace game
