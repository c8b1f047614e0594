/*
 * Hands the board framework its rules, numbers and template pieces, mostly through getters that
 * return references or pointers to members, so what a caller receives lasts only as long as this
 * object. The lists of templates, conditions and settings hold raw pointers into an arena that the
 * same object owns. Tiles, states and some strategies come from the Create methods instead.
 * Answers that do not vary, such as the tile size and the counts, are constants written in place.
 */
#pragma once

#include "board/level/model/entity_score_manager.h"
#include "board/level/model/score_variable_manager.h"
#include "board/model/controller/game_initializer.h"
#include "board/model/rules/random_color_calculator.h"
#include "board/model/rules/shuffle.h"
#include "game/board/abilities/custom_rainbow_convert_strategy.h"
#include "game/board/setup/custom_same_match_interaction_strategy.h"

namespace game {

// Makes the board framework play as this game: its kinds of pieces, its matches and merges, its states.
class CustomGameInitializer final : public board::IGameInitializer {
public:
    // Can be read without an initializer at hand; TileWidth and TileHeight return the same two
    // values, so a new size is set here alone.
    static constexpr float tileWidth = 76;
    static constexpr float tileHeight = 80;

    CustomGameInitializer();

    // The map is read-only to callers, but the entities behind its pointers are not const:
    // changing one changes the template for whoever reads it next.
    const std::unordered_map<board::EntityIndex, board::Entity*>& EntityTemplates() const override {
        return entityTemplates;
    }
    const std::map<board::MissionIndex, board::Mission*>& MissionTemplates() const override {
        return missionTemplates;
    }
    const std::vector<board::GlobalSetting*>& GlobalSettings() const override { return globalSettings; }
    const board::EntityScoreManager& EntityScores() const override { return entityScores; }
    board::Tile* CreateTile(board::GameController& controller, int x, int y) const override;
    board::Tile* CreateTile(board::GameController& controller, const board::Tile& tile) const override;
    // The default level fills four mission slots as well, one mission and three nulls, so the two
    // numbers belong together.
    int MissionCount() const override { return 4; }
    const std::vector<std::string>& ColorNames() const override { return colorNames; }
    int ScoreCount() const override { return 3; }
    board::GameType GameType() const override { return board::GameType::SameMatch; }

    std::vector<std::unique_ptr<board::GameState>> CreateStates() const override;
    const board::IInteractionStrategy& InteractionStrategy() const override { return interactionStrategy; }
    const std::vector<board::MatchCondition*>& MatchConditions() const override { return matchConditions; }
    const std::vector<board::MergeCondition*>& MergeConditions() const override { return mergeConditions; }
    const board::IRandomColorCalculator& RandomColorCalculator() const override {
        return randomColorCalculator;
    }
    // Gives ownership away, unlike the getters nearby that return references: the caller holds the
    // strategy and decides when it ends.
    std::unique_ptr<board::ICreatorColorStrategy> CreateCreatorColorStrategy(
        board::PlayGameController& controller) const override;
    const board::IShuffleRule* ShuffleRule() const override { return &shuffleRule; }
    std::shared_ptr<board::IFlyAwayPieceAttackStrategy> CreateFlyAwayPieceAttackStrategy() const override;
    const board::IRainbowConvertStrategy* RainbowConvertStrategy() const override {
        return &rainbowConvertStrategy;
    }
    // Returned by value, so no member has to back the empty list, as one must for the lists
    // returned by reference below.
    std::vector<const board::INarrownessCalculationStrategy*> NarrownessCalculationStrategies()
        const override {
        return {};
    }
    bool SuppressMultiHit() const override { return true; }
    bool EnableEmptySwap() const override { return false; }
    bool EnableMergeWithSwap() const override { return false; }
    int FlyCount() const override { return 1; }
    int ShowComboCount() const override { return 4; }

    const std::vector<board::CreatorDetail>& CreatorEntities() const override { return creatorEntities; }
    const std::vector<board::CreatorDetail>& SpreaderEntities() const override { return noDetails; }
    const std::vector<board::CreatorDetail>& SpecialPieceEntities() const override { return noDetails; }
    const std::vector<board::CreatorDetail>& BossAttackEntities() const override { return noDetails; }
    const std::vector<board::Named<board::Entity>>& MysteryEntities() const override { return noEntities; }

    float TileWidth() const override { return tileWidth; }
    float TileHeight() const override { return tileHeight; }
    int MinimumViewMatchEventCount() const override { return 4; }
    const std::vector<board::Named<board::Mission>>& Missions() const override { return missions; }
    // Made when it is first asked for: only the editor does.
    const std::vector<board::Entity*>& ForPlacementEntities() const override;
    int FirstSelectedEntityForPlacement() const override { return 7; }
    const std::vector<board::ILevelVerify*>& Verifiers() const override { return verifiers; }

private:
    void AddGlobalSettings();
    void AddMergeConditions();

    // Everything below lives in it.
    board::Arena arena;
    // Declared after the arena, and so destroyed before it, for members go in reverse order of
    // declaration. Keep the arena above whatever points into it.
    std::unordered_map<board::EntityIndex, board::Entity*> entityTemplates;
    std::map<board::MissionIndex, board::Mission*> missionTemplates;
    std::vector<board::CreatorDetail> creatorEntities;
    std::vector<board::Named<board::Mission>> missions;
    std::vector<board::GlobalSetting*> globalSettings;
    std::vector<board::MatchCondition*> matchConditions;
    std::vector<board::MergeCondition*> mergeConditions;
    std::vector<board::ILevelVerify*> verifiers;

    // Six names, as many as the default level sets colour priorities for.
    std::vector<std::string> colorNames{"Red", "Yellow", "Green", "Blue", "Purple", "Orange"};
    board::EntityScoreManager entityScores;
    board::ScoreVariableManager scoreVariables;
    // Callers reach these four rule objects only as const, and one initializer may serve several
    // controllers. What changes during a play therefore belongs in the controller and not in them.
    CustomSameMatchInteractionStrategy interactionStrategy;
    board::SameMatchRandomColorCalculator randomColorCalculator;
    board::ShuffleRuleBasic shuffleRule;
    CustomRainbowConvertStrategy rainbowConvertStrategy;

    // Must stay empty: three getters share noDetails, so one element added here would count as a
    // spreader, a special piece and a boss attack at once.
    std::vector<board::CreatorDetail> noDetails;
    std::vector<board::Named<board::Entity>> noEntities;

    // Mutable, so that the const ForPlacementEntities can fill them on its first call. Const does
    // not mean free of writes there.
    mutable board::Arena paletteArena;
    mutable std::vector<board::Entity*> forPlacementEntities;
};

}  // namespace game
