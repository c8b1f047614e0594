/*
 * Runs the verifiers that the game's initializer supplies and merges their messages into one
 * result. It also answers two questions that the verifiers ask in turn: whether an entity is on
 * the board, and whether more of it can appear during play. The second is settled by trying the
 * possible sources one after another, from fixed ones through spreader, panel and boss to the
 * creators. The answer is only yes or no and says nothing of how many will come. The level itself
 * is only read.
 */
#include "board/level/verify/level_verify.h"

#include "board/level/model/global_settings.h"
#include "board/level/model/spawn_piece_global_setting.h"
#include "board/model/controller/creator.h"
#include "board/model/controller/game_controller.h"
#include "foundation/diagnostics/debugger.h"

#include <algorithm>
#include <optional>

#include <fmt/format.h>

namespace board::LevelVerifyUtility {

namespace {

// Settings may leave their entity empty, so null counts as unequal rather than being an error.
bool IsEqual(const Entity* one, const Entity& other) {
    return one && one->CompareTo(&other) == 0;
}

// Kinds that only one thing on the board makes.
std::optional<bool> HasFixedSource(const GameController& controller, const Entity& entity) {
    // A value returned from here is final, even when it is false: without the changer on the
    // board, IsSpawnable says no and tries no other source. nullopt means that the kind has no
    // fixed source and the search goes on.
    if (entity.Index() == EntityIndex::CLIMBER_PIECE)
        return HasEntity(controller, EntityIndex::CLIMBER_CHANGER);
    if (entity.Index() == EntityIndex::DURABLE_COVER) {
        return HasEntity(controller, EntityIndex::MAKE_DURABLE_COVER_PANEL);
    }
    return std::nullopt;
}

// The setting names what is spread, but nothing spreads it unless a spreader stands on the board,
// so both are needed.
bool IsSpread(const GameController& controller, const Entity& entity) {
    if (!HasEntity(controller, EntityIndex::PERMANENT_PIECE_SPREADER)) return false;
    const auto* const setting =
        controller.GetGlobalSetting<SpreaderGlobalSetting>(GlobalSettingIndex::PIECE_SPREADER);
    return setting && IsEqual(setting->SpreadEntity(), entity);
}

bool IsMadeByPanel(const GameController& controller, const Entity& entity) {
    for (const Tile* tile : controller.Tiles()) {
        const Entity* const panel = tile->GetEntity(EntityIndex::CREATE_SPECIAL_PIECE_PANEL);
        // The exact type is checked before the static_cast below, which would otherwise read some
        // other parameter as a MysteryParameter.
        if (!panel || !panel->GetParameter() || panel->GetParameterType() != typeid(MysteryParameter))
            continue;
        for (const auto& [made, probability] :
             static_cast<const MysteryParameter*>(panel->GetParameter())->generatableEntities) {
            if (probability > 0 && IsEqual(made, entity)) return true;
        }
    }
    return false;
}

// Bosses come onto the board by their spawn setting and throw what the boss setting says.
bool IsMadeByBoss(const GameController& controller, const Entity& entity) {
    const IGameInitializer& game = controller.Initializer();
    const auto isBoss = [](const Entity* candidate) {
        return candidate && candidate->Index() == EntityIndex::BOSS_PIECE;
    };
    // Without any attack entities the answer is no, even when the entity asked about is the boss.
    if (game.BossAttackEntities().empty()) return false;
    // isBoss rejects null entities, so the detail found here has an entity that may be
    // dereferenced for the spawn setting.
    const auto boss = std::ranges::find_if(game.CreatorEntities(), isBoss, &CreatorDetail::entity);
    const auto* const spawn =
        boss == game.CreatorEntities().end() ? nullptr : controller.GetSpawnPieceGlobalSetting(*boss->entity);
    const bool isBossSpawned = spawn && spawn->IsValidSpawnSetting();
    if (isBoss(&entity) && isBossSpawned) return true;

    const auto* const setting = controller.GetGlobalSetting<BossGlobalSetting>(GlobalSettingIndex::BOSS);
    if (!setting) return false;
    // A boss that is not yet on the board can attack only if it may spawn and is also wanted,
    // either by a mission or because the setting brings it in regardless.
    const bool isBossWanted = setting->Boss().spawnEvenIfNotInMission ||
                              std::ranges::any_of(controller.Missions(), [&](const Mission* mission) {
                                  return mission && isBoss(mission->MissionEntity());
                              });
    if (!HasEntity(controller, EntityIndex::BOSS_PIECE) && !(isBossSpawned && isBossWanted)) return false;
    // The cast turns a negative index into a very large number, so the single comparison with the
    // size below rejects -1 as well as an index past the end. It must come before the element is
    // read.
    const auto attack = static_cast<size_t>(setting->Boss().attackEntityIndex);
    return setting->Boss().abilityTargetTileCount > 0 && attack < game.BossAttackEntities().size() &&
           IsEqual(game.BossAttackEntities()[attack].entity, entity);
}

bool IsMadeByCreator(const GameController& controller, const Entity& creator, const Entity& entity) {
    // The cast is unchecked, so the caller has to pass an entity whose parameter is a
    // CreatorParameter or null. IsSpawnable obtains it through GetEntity<Creator>.
    const auto* const parameter = static_cast<const CreatorParameter*>(creator.GetParameter());
    if (!parameter || !parameter->creatorSelections) return false;
    const auto selection =
        std::ranges::find_if(*parameter->creatorSelections, [&](const CreatorSelectionParameter& candidate) {
            // Treasures of all kinds go for one another.
            return entity.Index() == EntityIndex::TREASURE_PIECE
                       ? candidate.createdEntity && candidate.createdEntity->Index() == entity.Index()
                       : IsEqual(candidate.createdEntity, entity);
        });
    // Both forms of the search reject a null createdEntity, so once this test is passed it can be
    // dereferenced.
    if (selection == parameter->creatorSelections->end() || !selection->selected) return false;
    const auto* const setting = controller.GetSpawnPieceGlobalSetting(*selection->createdEntity);
    // A selected entity without a spawn setting is logged for diagnosis and counts as not
    // spawnable. The message does not enter the verify result.
    if (!setting) {
        foundation::Debugger::Error(
            fmt::format("Target spawn setting is null: {}", selection->createdEntity->ToString()));
        return false;
    }
    return setting->IsValidSpawnSetting();
}

}  // namespace

// Messages keep the order in which the verifiers are listed, with warnings and errors in separate
// lists. A verifier that finds errors does not stop those after it.
LevelVerifyResult CheckLevel(const GameController& controller) {
    LevelVerifyResult all;
    for (const ILevelVerify* verifier : controller.Initializer().Verifiers()) {
        const LevelVerifyResult result = verifier->CheckLevel(controller);
        std::ranges::copy(result.warningMessages, std::back_inserter(all.warningMessages));
        std::ranges::copy(result.errorMessages, std::back_inserter(all.errorMessages));
    }
    return all;
}

bool HasEntity(const GameController& controller, EntityIndex index) {
    return controller.GetEntityCount(index) > 0;
}

// The fixed sources have to come first because their answer overrides the rest. Among the others
// one success is enough, and the creators are searched only when spreader, panel and boss have all
// failed.
bool IsSpawnable(const GameController& controller, const Entity& entity) {
    if (const std::optional<bool> hasSource = HasFixedSource(controller, entity)) return *hasSource;
    if (IsSpread(controller, entity) || IsMadeByPanel(controller, entity) ||
        IsMadeByBoss(controller, entity)) {
        return true;
    }
    return std::ranges::any_of(controller.Tiles(), [&](const Tile* tile) {
        const Creator* const creator = tile->GetEntity<Creator>();
        return creator && IsMadeByCreator(controller, *creator, entity);
    });
}

}  // namespace board::LevelVerifyUtility
