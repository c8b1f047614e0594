#pragma once

#include "board/view/play_game_view.h"
#include "engine/motion/tween.h"
#include "game/ui/widgets/effect_handler.h"

#include <map>
#include <string_view>

namespace game {

class FlyAwayAnimator;

// The part of the game's play view that shows what special pieces do: how they merge, fire and fly. What an
// ability hits, it hits when the effect that is shown here reaches the tile.
class EffectGameView : public board::PlayGameView {
public:
    // -- from the board
    engine::Task<> OnMerge(std::span<board::Tile* const> origins, board::Tile& dest,
                           board::MergeCondition& mergeCondition) override;
    engine::Task<> OnPrepareAbility(board::Ability& ability, std::span<board::Tile* const> targetTiles,
                                    std::span<board::Tile* const> affectedTiles,
                                    board::TileCallback onTileComplete) override;
    // Ends when the fly-away has landed.
    engine::Task<> OnDynamicFlyAway(board::FlyAwayAttackData& flight, int order) override;
    void OnDynamicFlyAwayChangeTarget(board::FlyAwayAttackData& flight) override;
    // Ends when all that was thrown has landed.
    engine::Task<> OnSpreadPiece(board::Tile& start, std::span<board::Tile* const> end,
                                 board::Entity& createdEntity, board::TileCallback onTileComplete) override;

    // Special pieces slide together, or burn as one before they fire.
    bool IsMergeAnimating() const { return runningMerges > 0; }

    // -- for effects
    // Over the middle of the tile, turned by degrees. It may outlive whoever makes it, but not the level.
    // None when there is no such effect.
    EffectHandler* CreateEffect(const std::string& effectName, const board::Tile& tile, float angle = 0);
    using PlayGameView::CreateFlyingView;
    using PlayGameView::Start;
    // Of an explosion that is to be felt.
    virtual void ShakeBoard() {}
    // The character beside the board watches. Without one nothing happens.
    virtual void ShowMainCharacterAnimation(std::string_view /*state*/) {}
    // The page's bottom bar comes above the light of a double rainbow, or goes back.
    virtual void SetBottomUILayer(bool /*useRainbow*/) {}

private:
    engine::Task<> ShowMerge(std::vector<board::Tile*> origins, board::Tile& dest,
                             const board::MergeCondition& mergeCondition);
    engine::Tween MergeEntities(std::span<board::Tile* const> origins, const board::Tile& dest);
    engine::Task<> ShowSpinMergeAnimation(board::Tile& dest, const board::MergeCondition& mergeCondition);
    engine::Task<> ShowBombBombMergeAnimation(board::Tile& dest);
    board::EntityView* GetPieceView(const board::Tile& tile) const;

    std::map<const board::FlyAwayAttackData*, FlyAwayAnimator*> flyAwayAnimators;  // in the air
    int runningMerges = 0;
};

}  // namespace game
