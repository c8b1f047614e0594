#pragma once

#include "board/abilities/fly_away/fly_away_attack_data.h"
#include "board/abilities/fly_away/smart_fly_away_attack_strategy.h"

namespace board {

class DynamicFlyAwayAbility;

// Gives the fly-aways of one turn different targets: the ranking is kept, and each search goes on where the
// last one stopped.
class DynamicFlyAwayAttackStrategy : public SmartFlyAwayPieceAttackStrategy {
public:
    DynamicFlyAwayAttackStrategy* AsDynamic() override { return this; }

    std::vector<FlyAwayTarget> GetDynamicFlyAwayData(PlayGameController& controller, int searchCount,
                                                     std::span<Tile* const> ignoreTiles,
                                                     DynamicFlyAwayAbility& ability);
    // The board has changed: the next search ranks it anew.
    void ResetCachedData() { cachedTargets.clear(); }

protected:
    // Where the landing hits several tiles, all of them count.
    void CustomCalculatePriority(std::span<TilePriority> tilePriorities, PlayGameController& controller,
                                 Ability& ability) const override;
    bool CanFlyAway(const Tile& tile) const override;
    // Hitting the entity on that tile serves the mission.
    virtual bool IsValidTarget(const PlayGameController& controller, const Mission& mission,
                               const Tile& targetTile, const Entity& targetEntity) const;
    // After the first entity of the tile that serves a mission, or else to the tile.
    virtual FlyAwayTarget CreateAttackData(const PlayGameController& controller, Tile& tile) const;
    // What a tile adds to those from which a landing reaches it.
    virtual int GetAdditionalScore(const TilePriority& tilePriority) const;
    virtual std::vector<Tile*> GetAdditionalHitTiles(PlayGameController& controller, Tile& hitTile,
                                                     Ability& landAbility) const;
    // When the ranking has run out: chance picks among the tiles that pass this.
    virtual bool CanFlyAwayNotStrictly(const Tile& tile) const;

private:
    FlyAwayTarget TakeCachedTarget(const PlayGameController& controller);
    void AddFlyAwayDataIfNeeded(PlayGameController& controller, std::vector<FlyAwayTarget>& targets,
                                int needCount) const;

    std::vector<Tile*> cachedTargets;  // the best one last
};

}  // namespace board
