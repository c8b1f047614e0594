/*
 * Holds what missions of different kinds share: the tiles they watch, the look of the panel's
 * entity, the goal count at the start and a sort order. When the level begins, AfterInitialize
 * stores the tiles and derives the shown layers and colour from what stands there;
 * CreateMissionEntity applies them later, so play in between does not change the picture. The
 * derived kinds supply IsValid and GetRemainCount, on which these steps depend.
 */
#include "board/model/rules/mission.h"

#include "board/model/controller/game_controller.h"
#include "engine/core/enum_names.h"

#include <algorithm>
#include <functional>
#include <map>
#include <set>

#include <fmt/format.h>

namespace board {

void Mission::MoveToCopy(std::span<Tile* const> copiedTiles) {
    // The span must be ordered by tile index and cover the board: a watched tile of index 12
    // becomes copiedTiles[12].
    for (Tile*& tile : tiles)
        tile = copiedTiles[static_cast<size_t>(tile->Index())];
}

Entity* Mission::CreateMissionEntity(GameController& controller) const {
    if (!missionEntity) return nullptr;
    Entity* const shown = missionEntity->Clone(controller.Arena());
    IDurability* const layered = shown->As<IDurability>();
    if (layered && shownLayers) layered->SetDurability(*shownLayers);
    IColor* const colored = shown->As<IColor>();
    const bool isOpen =
        colored && (colored->Color() == ColorIndex::NONE || colored->Color() == ColorIndex::RANDOM);
    // A template that names a real colour keeps it; the shared colour fills in just for NONE or
    // RANDOM.
    if (isOpen && shownColor) colored->SetColor(*shownColor);
    return shown;
}

void Mission::SetTiles(std::span<Tile* const> missionTiles) {
    tiles.assign(missionTiles.begin(), missionTiles.end());
    // Descending keys settle ties, since max_element returns the first of equals: two entities
    // with 3 layers and two with 1 give 3.
    std::map<int, int, std::greater<>> counts;
    std::set<ColorIndex> colors;
    for (const Tile* tile : tiles) {
        for (const Entity* entity : tile->Entities()) {
            const auto* const layered = entity->As<IDurability>();
            if (!layered || !IsValid(tile, *entity)) continue;
            ++counts[layered->Durability()];
            colors.insert(entity->GetColor());
        }
    }
    shownLayers.reset();
    shownColor.reset();
    // Without a valid layered entity both values stay unset, and the template is shown as it is.
    if (counts.empty()) return;
    shownLayers = std::ranges::max_element(counts, {}, &std::pair<const int, int>::second)->first;
    if (colors.size() == 1 && colors.begin()->IsRealColor()) shownColor = *colors.begin();
}

int Mission::CompareTo(const Mission* other) const {
    if (!other) return -1;
    if (index != other->index) return static_cast<int>(index) - static_cast<int>(other->index);
    if (!missionEntity) return other->missionEntity ? -1 : 0;
    return missionEntity->CompareTo(other->missionEntity);
}

void Mission::AfterInitialize(GameController& controller, std::span<Tile* const> missionTiles) {
    // The tiles come first because a mission may count its remainder from them.
    SetTiles(missionTiles);
    SetInitialGoalCount(GetRemainCount(controller));
}

int Mission::GetTotalScore() const {
    // Uses the goal from the start of the level, so the total does not shrink as the mission
    // progresses.
    return missionEntity ? missionEntity->GetScore() * initialGoalCount : 0;
}

std::string Mission::ToString() const {
    return fmt::format("(Mission: {}, {})", engine::EnumName(index),
                       missionEntity ? missionEntity->ToString() : "");
}

std::vector<const Entity*> Mission::AchievableEntities() const {
    std::vector<const Entity*> achievable;
    for (const Tile* tile : tiles) {
        for (const Entity* entity : tile->Entities()) {
            if (entity->IsAchievableMission(tile, missionEntity)) achievable.push_back(entity);
        }
    }
    return achievable;
}

}  // namespace board
