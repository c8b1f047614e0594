/*
 * Draws one entity from the weighted list in the level's mystery setting and puts a clone of it on
 * the first target tile. Run fetches the setting and leaves the draw to DrawOutcome, whose null
 * result means that the tile keeps what it has.
 */
#include "board/abilities/placing/mystery_ability.h"

#include "board/level/model/global_settings.h"
#include "board/model/controller/play_game_controller.h"
#include "foundation/diagnostics/debugger.h"

#include <algorithm>
#include <limits>

#include <fmt/format.h>

namespace board {
namespace {

const Entity* DrawOutcome(std::span<const MysteryProbability> outcomes, KestruneRandom& random) {
    std::vector<int64_t> totals;
    int64_t total = 0;
    for (const MysteryProbability& outcome : outcomes)
        totals.push_back(total += outcome.probability);
    // The sum is kept in 64 bits so that one too large for int is noticed here, before the cast
    // below. A negative weight would break the ascending order that upper_bound needs.
    if (total > std::numeric_limits<int>::max() ||
        std::ranges::any_of(outcomes, [](const auto& outcome) { return outcome.probability < 0; })) {
        foundation::Debugger::Error(fmt::format("GetRandomIndex: INVALID VALUE: accumulated: {}, ({})", total,
                                                fmt::join(totals, ",")));
        return nullptr;
    }
    if (total == 0) return nullptr;
    // Picks the first running total above the drawn number. Weights 2, 0, 3 give totals 2, 2, 5: a
    // draw of 1 takes the first entry, a draw of 2 the third, and the entry with weight 0 can't be
    // hit.
    const auto chosen = std::ranges::upper_bound(totals, random.Next(0, static_cast<int>(total)));
    return outcomes[static_cast<size_t>(chosen - totals.begin())].entity;
}

}  // namespace

engine::Task<> MysteryAbility::Run(PlayGameController& controller, std::span<Tile* const> targets) {
    const auto* const setting =
        controller.GetGlobalSetting<MysteryGlobalSetting>(GlobalSettingIndex::MYSTERY);
    if (!setting || targets.empty()) return {};
    SetTileOnActivated(*targets[0]);
    if (const Entity* const outcome = DrawOutcome(setting->GeneratableEntities(), controller.Random())) {
        Entity& entity = *outcome->Clone(controller.Arena());
        entity.OnCreateInGame(controller);
        targets[0]->SetEntity(entity);
    }
    return {};
}

bool MysteryAbility::CanUseAbility(PlayGameController& controller, std::span<Tile* const>) {
    return controller.FindGlobalSetting(GlobalSettingIndex::MYSTERY) != nullptr;
}

}  // namespace board
