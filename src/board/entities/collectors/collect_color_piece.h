#pragma once

#include "board/level/model/entity_parameters.h"
#include "board/model/grid/entity_kind.h"
#include "board/model/grid/entity_with_rect.h"

#include <memory>

namespace board {

// Holds some colours. A match beside it strikes its own colour off, and it breaks with the last.
class BaseCollectColorPiece : public EntityWithRect<ColorListAndRectParameter>, public IDurability {
public:
    const std::vector<std::string>& ColorNames() const { return *colorNames; }
    // Those still to be collected.
    std::vector<int> ColorIndices() const;
    // Their number. It follows from the colours, and cannot be set.
    int Durability() const override { return static_cast<int>(ColorIndices().size()); }
    void SetDurability(int) override {}
    IDurability* AsDurability() override { return this; }

    HitResult SplashHit(PlayGameController& controller, Tile& caller, HitType hitType, Entity* hitEntity,
                        Tile& parentTile, board::Ability* hitAbility) override;
    bool CanSplashHitByHitType(HitType hitType) const override {
        return hitType == HitType::MATCH || hitType == HitType::RAINBOW;
    }

protected:
    // With each of the named colours.
    BaseCollectColorPiece(EntityIndex index, const std::vector<std::string>& colorNames, int width,
                          int height);

    virtual HitResult RemoveColor(PlayGameController& controller, board::Ability* hitAbility, int color);

private:
    std::shared_ptr<const std::vector<std::string>> colorNames;
};

// Hits the whole board when it breaks.
class CollectColorPiece : public EntityKind<CollectColorPiece, BaseCollectColorPiece> {
public:
    CollectColorPiece(const std::vector<std::string>& colorNames, int width, int height)
        : EntityKind(EntityIndex::COLLECT_COLOR_PIECE, colorNames, width, height) {}

    void OnBeforeDestroy(PlayGameController& controller) override;
};

}  // namespace board
