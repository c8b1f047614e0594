/*
 * Holds a whole game setup in public members and answers the IGameInitializer queries from them.
 * Getters hand out references to these members or call the stored makers, so a change to a member
 * shows in the next query. The arena owns what AddTemplate and the setup methods make in it, and
 * the containers hold plain pointers. Some of those pointers and makers refer to the game object
 * itself, so it must stay at one address once it is built.
 */
#pragma once

#include "board/level/model/entity_score_manager.h"
#include "board/level/model/missions.h"
#include "board/level/model/normal_piece_global_setting.h"
#include "board/level/model/score_variable_manager.h"
#include "board/model/controller/creator_color_strategy.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/rules/interaction_strategy.h"
#include "board/model/rules/random_color_calculator.h"
#include "board/model/rules/same_match.h"
#include "board/model/rules/shuffle.h"

#include <functional>
#include <memory>
#include <vector>

namespace board {

// The smallest game that plays: plain cubes, groups of two or more, refill from above. Tools and tests change
// the members that they are about before they load a board.
class PlainGame : public IGameInitializer {
public:
    explicit PlainGame(int colorCount = 5);

    // The game owns it.
    template <typename T, typename... Arguments>
    T* AddTemplate(Arguments&&... arguments) {
        // The template reports the index under which it is filed, so a second one with the same
        // index replaces the first in the table. The first stays in the arena, so pointers to it
        // in other lists still hold. FrameworkGame uses this to put a new DefaultCreator in place
        // of the one from the plain game's constructor.
        T* const made = arena.Make<T>(std::forward<Arguments>(arguments)...);
        templates[made->Index()] = made;
        return made;
    }

    // All missions but the one for a score, and the settings that every level has.
    void AddMissionsAndSettings();

    // Declared first and so destroyed last, since members go in reverse order. Pointers into it
    // stay good until the containers below are gone.
    Arena arena;
    std::unordered_map<EntityIndex, Entity*> templates;
    std::map<MissionIndex, Mission*> missionTemplates;
    std::vector<GlobalSetting*> settings;
    std::vector<CreatorDetail> creatorEntities;
    std::vector<CreatorDetail> spreaderEntities;
    std::vector<CreatorDetail> specialPieceEntities;
    std::vector<CreatorDetail> bossAttackEntities;
    std::vector<Named<Entity>> mysteryEntities;
    std::vector<ILevelVerify*> verifiers;
    std::vector<MatchCondition*> matchConditions;
    std::vector<MergeCondition*> mergeConditions;
    EntityScoreManager scores;
    ScoreVariableManager scoreVariables;
    // Must be set when CreateStates runs, since calling an empty std::function throws. Unlike the
    // colour and fly-away makers, this one and makeSteps are called without a test.
    std::function<std::vector<std::unique_ptr<GameState>>()> makeStates;
    std::function<std::vector<std::unique_ptr<AfterMatchStep>>()> makeSteps;
    std::function<std::unique_ptr<ICreatorColorStrategy>(PlayGameController&)> makeColorStrategy;
    std::function<std::shared_ptr<IFlyAwayPieceAttackStrategy>()> makeFlyAwayStrategy;
    // Null means that the game has no rule of its own, and the shuffle then takes the basic one.
    const IShuffleRule* shuffleRule = nullptr;
    const IRainbowConvertStrategy* rainbowConvertStrategy = nullptr;
    bool suppressMultiHit = true;
    int showComboCount = 4;

    const std::unordered_map<EntityIndex, Entity*>& EntityTemplates() const override { return templates; }
    const std::map<MissionIndex, Mission*>& MissionTemplates() const override { return missionTemplates; }
    const std::vector<GlobalSetting*>& GlobalSettings() const override { return settings; }
    const EntityScoreManager& EntityScores() const override { return scores; }
    Tile* CreateTile(GameController& controller, int x, int y) const override;
    Tile* CreateTile(GameController& controller, const Tile& tile) const override;
    int MissionCount() const override { return 4; }
    const std::vector<std::string>& ColorNames() const override { return colorNames; }
    int ScoreCount() const override { return 3; }
    board::GameType GameType() const override { return GameType::SameMatch; }
    std::vector<std::unique_ptr<GameState>> CreateStates() const override { return makeStates(); }
    const IInteractionStrategy& InteractionStrategy() const override { return interactionStrategy; }
    const std::vector<MatchCondition*>& MatchConditions() const override { return matchConditions; }
    const std::vector<MergeCondition*>& MergeConditions() const override { return mergeConditions; }
    const IRandomColorCalculator& RandomColorCalculator() const override { return randomColorCalculator; }
    std::unique_ptr<ICreatorColorStrategy> CreateCreatorColorStrategy(
        PlayGameController& controller) const override {
        // An empty maker gives null, so a caller must be ready for a game without a colour
        // strategy.
        return makeColorStrategy ? makeColorStrategy(controller) : nullptr;
    }
    const IShuffleRule* ShuffleRule() const override { return shuffleRule; }
    std::shared_ptr<IFlyAwayPieceAttackStrategy> CreateFlyAwayPieceAttackStrategy() const override {
        // The plain game's constructor sets no maker, so the result there is null. FrameworkGame
        // sets one.
        return makeFlyAwayStrategy ? makeFlyAwayStrategy() : nullptr;
    }
    const IRainbowConvertStrategy* RainbowConvertStrategy() const override { return rainbowConvertStrategy; }
    std::vector<const INarrownessCalculationStrategy*> NarrownessCalculationStrategies() const override {
        return {};
    }
    bool SuppressMultiHit() const override { return suppressMultiHit; }
    bool EnableEmptySwap() const override { return false; }
    bool EnableMergeWithSwap() const override { return false; }
    int FlyCount() const override { return 1; }
    int ShowComboCount() const override { return showComboCount; }
    const std::vector<CreatorDetail>& CreatorEntities() const override { return creatorEntities; }
    const std::vector<CreatorDetail>& SpreaderEntities() const override { return spreaderEntities; }
    const std::vector<CreatorDetail>& SpecialPieceEntities() const override { return specialPieceEntities; }
    const std::vector<CreatorDetail>& BossAttackEntities() const override { return bossAttackEntities; }
    const std::vector<Named<Entity>>& MysteryEntities() const override { return mysteryEntities; }
    float TileWidth() const override { return 76; }
    float TileHeight() const override { return 80; }
    int MinimumViewMatchEventCount() const override { return 4; }
    // The return type is a reference, so the empty list has to be a member; a local one would be
    // gone on return.
    const std::vector<Named<Mission>>& Missions() const override { return noMissions; }
    const std::vector<Entity*>& ForPlacementEntities() const override { return noPlacements; }
    int FirstSelectedEntityForPlacement() const override { return 0; }
    const std::vector<ILevelVerify*>& Verifiers() const override { return verifiers; }

private:
    // The constructor sets its size and nothing here changes it afterwards, so the colour count is
    // fixed for the life of the game.
    std::vector<std::string> colorNames;
    AdjacentMergeInteractionStrategy interactionStrategy;
    SameMatchRandomColorCalculator randomColorCalculator;
    // Its address is in matchConditions, so the list of a copied game would still point at the
    // condition of the first one.
    SameMatchCondition sameMatch{true};
    std::vector<Named<Mission>> noMissions;
    std::vector<Entity*> noPlacements;
};

}  // namespace board
