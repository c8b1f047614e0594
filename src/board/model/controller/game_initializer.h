#pragma once

#include "board/model/controller/creator_detail.h"
#include "board/model/grid/entity_index.h"
#include "board/model/rules/mission.h"

#include <map>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

namespace board {

class EntityScoreManager;
class GameState;
class GlobalSetting;
class ICreatorColorStrategy;
class IFlyAwayPieceAttackStrategy;
class IInteractionStrategy;
class ILevelVerify;
class INarrownessCalculationStrategy;
class IRainbowConvertStrategy;
class IRandomColorCalculator;
class IShuffleRule;
class MatchCondition;
class PlayGameController;
class MergeCondition;

enum class GameType { Match3 = 0, SameMatch = 1, LinkedMatch = 2 };

// A template with the name under which the editor offers it.
template <typename T>
struct Named {
    std::string name;
    T* value = nullptr;
};

// How a game configures the board: which kinds exist, which rules hold, which states a play has.
//
// One initializer serves any number of controllers, so nothing that it hands out may change during a play.
// What a play changes (states with their steps, colour strategies) it makes anew for each controller.
// Templates belong to it and are copied into the boards.
class IGameInitializer {
public:
    virtual ~IGameInitializer() = default;

    // -- the board
    virtual const std::unordered_map<EntityIndex, Entity*>& EntityTemplates() const = 0;
    virtual const std::map<MissionIndex, Mission*>& MissionTemplates() const = 0;
    virtual const std::vector<GlobalSetting*>& GlobalSettings() const = 0;
    virtual const EntityScoreManager& EntityScores() const = 0;
    // The game's tile, made in the controller's arena; the second form copies one of another board.
    virtual Tile* CreateTile(GameController& controller, int x, int y) const = 0;
    virtual Tile* CreateTile(GameController& controller, const Tile& tile) const = 0;
    // A level's missions are cut or padded to this number.
    virtual int MissionCount() const = 0;
    // The count of names is the number of colours.
    virtual const std::vector<std::string>& ColorNames() const = 0;
    virtual int ScoreCount() const = 0;
    virtual board::GameType GameType() const = 0;

    // -- the turn
    // Made for one controller.
    virtual std::vector<std::unique_ptr<GameState>> CreateStates() const = 0;
    virtual const IInteractionStrategy& InteractionStrategy() const = 0;
    virtual const std::vector<MatchCondition*>& MatchConditions() const = 0;
    virtual const std::vector<MergeCondition*>& MergeConditions() const = 0;
    virtual const IRandomColorCalculator& RandomColorCalculator() const = 0;
    // Made for one controller; none for the framework's own.
    virtual std::unique_ptr<ICreatorColorStrategy> CreateCreatorColorStrategy(
        PlayGameController& controller) const = 0;
    // None for the basic rule.
    virtual const IShuffleRule* ShuffleRule() const = 0;
    // Made for one controller, which keeps it (PlayGameController::FlyAwayPieceAttackStrategy).
    virtual std::shared_ptr<IFlyAwayPieceAttackStrategy> CreateFlyAwayPieceAttackStrategy() const = 0;
    virtual const IRainbowConvertStrategy* RainbowConvertStrategy() const = 0;
    virtual std::vector<const INarrownessCalculationStrategy*> NarrownessCalculationStrategies() const = 0;
    // A tile whose entity an ability changed resists further hits of the same ability.
    virtual bool SuppressMultiHit() const = 0;
    virtual bool EnableEmptySwap() const = 0;
    virtual bool EnableMergeWithSwap() const = 0;
    virtual int FlyCount() const = 0;
    // A combo from this count on is shown before the next turn.
    virtual int ShowComboCount() const = 0;

    // -- what is made during a play
    virtual const std::vector<CreatorDetail>& CreatorEntities() const = 0;
    virtual const std::vector<CreatorDetail>& SpreaderEntities() const = 0;
    virtual const std::vector<CreatorDetail>& SpecialPieceEntities() const = 0;
    virtual const std::vector<CreatorDetail>& BossAttackEntities() const = 0;
    virtual const std::vector<Named<Entity>>& MysteryEntities() const = 0;

    // -- view and editor
    virtual float TileWidth() const = 0;
    virtual float TileHeight() const = 0;
    // A match of at least this many tiles is announced to the view's listeners.
    virtual int MinimumViewMatchEventCount() const = 0;
    virtual const std::vector<Named<Mission>>& Missions() const = 0;
    virtual const std::vector<Entity*>& ForPlacementEntities() const = 0;
    virtual int FirstSelectedEntityForPlacement() const = 0;
    virtual const std::vector<ILevelVerify*>& Verifiers() const = 0;
};

}  // namespace board
