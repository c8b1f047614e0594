/*
 * Gathers what the board needs to run this game: templates, goals, settings, merge and match
 * conditions, level checks and the states of a play. The constructor fills the tables once, and
 * loads scores and creator entities before anything that is built from them. The editor's palette
 * waits until it is first asked for. The Create methods use none of these tables: they make new
 * tiles, states and strategies at each call.
 */
#include "game/board/setup/custom_game_initializer.h"

#include "board/level/model/global_settings.h"
#include "board/level/model/normal_piece_global_setting.h"
#include "board/level/model/spawn_piece_global_setting.h"
#include "board/model/controller/creator_color_strategy.h"
#include "board/model/controller/end_game_states.h"
#include "board/model/controller/game_controller.h"
#include "board/model/rules/same_match.h"
#include "game/board/abilities/custom_dynamic_fly_away_attack_strategy.h"
#include "game/board/abilities/custom_fly_away_abilities.h"
#include "game/board/abilities/custom_hit_all_ability.h"
#include "game/board/abilities/custom_rainbow_convert_abilities.h"
#include "game/board/abilities/custom_remove_abilities.h"
#include "game/board/boosters/booster_steps.h"
#include "game/board/match/custom_match_conditions.h"
#include "game/board/pieces/custom_tile.h"
#include "game/board/pieces/special_pieces.h"
#include "game/board/setup/custom_destroy_entity_mission.h"
#include "game/board/setup/custom_entity_catalogue.h"
#include "game/board/setup/custom_treasure_spawn_global_setting.h"
#include "game/board/states/custom_after_play_game_state.h"
#include "game/board/states/custom_bonus_time_game_state.h"
#include "game/board/states/custom_play_game_state.h"
#include "game/board/states/custom_ready_game_state.h"
#include "game/board/steps/custom_check_grow_step.h"
#include "game/board/steps/custom_check_shuffle_step.h"
#include "game/board/steps/custom_turn_change_steps.h"
#include "game/board/verify/custom_level_verifiers.h"

namespace game {

using namespace board;

CustomGameInitializer::CustomGameInitializer() {
    entityScores.Load();
    // Has to be loaded before AddGlobalSettings, which passes it to the score setting.
    scoreVariables.Load();
    // Comes before the templates and the settings, which are both built from this list. The
    // palette uses it later too.
    creatorEntities = CustomEntityCatalogue::CreatorEntities(arena);
    // One template is kept for each index. If two entities had the same index, the later one would
    // replace the earlier without a word.
    for (Entity* entity : CustomEntityCatalogue::EntityTemplates(arena, creatorEntities))
        entityTemplates[entity->Index()] = entity;
    missions = CustomEntityCatalogue::Missions(arena);
    AddGlobalSettings();
    AddMergeConditions();
    // The destroy mission starts with no entity and the type NORMAL. Being the custom class, it
    // brings this game's CompareTo and IsSuppressSpawn with it.
    missionTemplates = {
        {MissionIndex::DESTROY_ENTITY, arena.Make<CustomDestroyEntityMission>()},
        {MissionIndex::ELIMINATE_ENTITY, arena.Make<EliminateEntityMission>()},
        {MissionIndex::HIT_ENTITY, arena.Make<HitEntityMission>()},
        {MissionIndex::FILL_ENTITY, arena.Make<FillEntityMission>()},
        {MissionIndex::ELIMINATE_DURABILITY_ENTITY, arena.Make<EliminateDurabilityEntityMission>()},
        {MissionIndex::MERGE_SPECIAL_PIECE, arena.Make<MergeSpecialPieceMission>()},
    };
    verifiers = {arena.Make<CustomCreatorVerify>(),          arena.Make<CustomDestroyEntityMissionVerify>(),
                 arena.Make<CustomRollUpVerify>(),           arena.Make<FillEntityMissionVerify>(),
                 arena.Make<HitEntityMissionVerify>(),       arena.Make<CustomInvisibleTileVerify>(),
                 arena.Make<PermanentPieceSpreaderVerify>(), arena.Make<ScoreVerify>()};
    matchConditions = {arena.Make<CustomSameMatchCondition>(true),
                       arena.Make<CustomNoColorMatchCondition>(20)};
}

const std::vector<Entity*>& CustomGameInitializer::ForPlacementEntities() const {
    // Built at the first call and kept, so later calls return the same entities. It has an arena
    // of its own, apart from the one that holds the templates. An empty list means not yet built.
    if (forPlacementEntities.empty())
        forPlacementEntities = CustomEntityCatalogue::Palette(paletteArena, creatorEntities);
    return forPlacementEntities;
}

// The order is score, difficulty, one setting for each creator entity, normal pieces, cascading.
// With 16 creator entities that makes 2 + 16 + 2 = 20 settings.
void CustomGameInitializer::AddGlobalSettings() {
    globalSettings.push_back(arena.Make<ScoreGlobalSetting>(ScoreCount(), scoreVariables));
    globalSettings.push_back(arena.Make<DifficultyGlobalSetting>());
    for (const CreatorDetail& detail : creatorEntities) {
        // Treasure gets a setting class of its own; all other entities share the common one. The
        // index decides, so a further treasure entry in the list would be handled without a change
        // here.
        const bool isTreasure = detail.entity->Index() == EntityIndex::TREASURE_PIECE;
        globalSettings.push_back(isTreasure ? arena.Make<CustomTreasureSpawnGlobalSetting>(detail.entity)
                                            : arena.Make<SpawnPieceGlobalSetting>(detail.entity));
    }
    // Takes its size from the colour names, so the names have to be complete by now.
    globalSettings.push_back(arena.Make<NormalPieceGlobalSetting>(colorNames.size()));
    globalSettings.push_back(arena.Make<CascadingGlobalSetting>());
}

// From the weakest merge to the strongest: the strongest pair of a cluster wins.
void CustomGameInitializer::AddMergeConditions() {
    using enum EntityIndex;
    // Names for the removePiece flag, so that the table below can be read without counting true
    // and false.
    enum Pieces { Stay, Go };
    // The priority is the number of conditions added so far: from an empty list the first pair
    // gets 0 and the last of the ten gets 9. Moving a line below therefore changes which merge
    // wins, and a new pair belongs at the place of its strength.
    const auto add = [&](EntityIndex first, EntityIndex second, Ability* ability, Pieces pieces) {
        mergeConditions.push_back(
            arena.Make<MergeCondition>(MergeRule{.entityIndex1 = first,
                                                 .entityIndex2 = second,
                                                 .mergeAbility = ability,
                                                 .removePiece = pieces == Go,
                                                 .hintPriority = static_cast<int>(mergeConditions.size())}));
    };
    add(FLY_AWAY_PIECE, FLY_AWAY_PIECE, arena.Make<CustomDynamicFlyAwayByMergeAbility>(3), Stay);
    add(FLY_AWAY_PIECE, LINE_PIECE, arena.Make<CustomDynamicFlyAwayWithEntityAbility>(), Stay);
    add(FLY_AWAY_PIECE, BOMB_PIECE, arena.Make<CustomDynamicFlyAwayWithEntityAbility>(), Stay);
    add(LINE_PIECE, LINE_PIECE,
        arena.Make<CustomRemoveCrossAbility>(true, RemoveCrossWithSpreadAbility::DISPLAY_COMBINATION), Go);
    add(LINE_PIECE, BOMB_PIECE, arena.Make<CustomRemoveWideCrossAbility>(), Go);
    add(BOMB_PIECE, BOMB_PIECE, arena.Make<CustomRemoveSquareBombAbility>(4), Go);
    // The rainbow pairs stand after all others, so a rainbow beside a bomb (8) outranks two bombs
    // (5). Two rainbows come last, with 9.
    add(RAINBOW_PIECE, FLY_AWAY_PIECE, arena.Make<CustomRainbowFlyAwayAbility>(), Stay);
    add(RAINBOW_PIECE, LINE_PIECE, arena.Make<CustomRainbowLineAbility>(), Stay);
    add(RAINBOW_PIECE, BOMB_PIECE, arena.Make<CustomRainbowBombAbility>(), Stay);
    add(RAINBOW_PIECE, RAINBOW_PIECE,
        arena.Make<CustomHitAllAbility>(CustomHitAllAbility::Type::RAINBOW_DOUBLE), Go);
}

// Made in the controller's arena, not in this object's, so the tile shares the life of that
// controller's other things.
Tile* CustomGameInitializer::CreateTile(GameController& controller, int x, int y) const {
    return controller.Arena().Make<CustomTile>(controller, x, y);
}

// Makes a tile for the given controller after the model of another, again in that controller's
// arena.
Tile* CustomGameInitializer::CreateTile(GameController& controller, const Tile& tile) const {
    return controller.Arena().Make<CustomTile>(controller, tile);
}

// Every call makes new states with new steps, so two plays share none of them.
std::vector<std::unique_ptr<GameState>> CustomGameInitializer::CreateStates() const {
    using Steps = std::vector<std::unique_ptr<AfterMatchStep>>;
    // These steps go to the play state, and those of afterPlay to the state that follows it in the
    // list.
    Steps play;
    play.push_back(std::make_unique<CustomCheckGrowStep>());
    play.push_back(std::make_unique<CustomCheckRegenerateStep>());
    play.push_back(std::make_unique<CustomCheckInvincibleChangeStep>());
    Steps afterPlay;
    // Stands both first and last, as two separate objects, with the shuffle, booster and picnic
    // basket steps between them. Keep the last one at the end when adding a step.
    afterPlay.push_back(std::make_unique<CheckColorConnectedStep>());
    afterPlay.push_back(std::make_unique<CustomCheckShuffleStep>());
    afterPlay.push_back(std::make_unique<CustomCheckBoosterStep>());
    afterPlay.push_back(std::make_unique<CustomCheckPicnicBasketStep>());
    afterPlay.push_back(std::make_unique<CheckColorConnectedStep>());

    std::vector<std::unique_ptr<GameState>> states;
    states.push_back(std::make_unique<CustomReadyGameState>());
    // Moving hands the steps over to the state, so the list has to be complete before this line.
    // The same goes for afterPlay below.
    states.push_back(std::make_unique<CustomPlayGameState>(std::move(play)));
    states.push_back(std::make_unique<CustomAfterPlayGameState>(std::move(afterPlay)));
    states.push_back(std::make_unique<FailGameState>());
    states.push_back(std::make_unique<SuccessGameState>());
    states.push_back(std::make_unique<CustomBonusTimeGameState>());
    return states;
}

std::unique_ptr<ICreatorColorStrategy> CustomGameInitializer::CreateCreatorColorStrategy(
    PlayGameController&) const {
    // The controller is not needed: the strategy is made the same way for every play, and the
    // caller owns it.
    return std::make_unique<SimpleCreatorColorStrategy>();
}

std::shared_ptr<IFlyAwayPieceAttackStrategy> CustomGameInitializer::CreateFlyAwayPieceAttackStrategy() const {
    return std::make_shared<CustomDynamicFlyAwayAttackStrategy>();
}

}  // namespace game
