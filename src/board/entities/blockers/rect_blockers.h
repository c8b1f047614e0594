#pragma once

#include "board/entities/blockers/rect_blocker.h"
#include "board/entities/colored.h"

namespace board {

// Only direct hits count.
class FixedSpecialRectBlockerPiece
    : public EntityKind<FixedSpecialRectBlockerPiece, EntityWithRectBlockerPiece<>> {
public:
    FixedSpecialRectBlockerPiece(int durability, int durabilityMax, int width, int height);
};

// Lays shade on its tiles and on those around them when it breaks.
class DestroyWithShadeBlockerPiece
    : public EntityKind<DestroyWithShadeBlockerPiece, EntityWithRectBlockerPiece<>> {
public:
    DestroyWithShadeBlockerPiece(int durability, int durabilityMax, int width, int height);

    void OnBeforeDestroy(PlayGameController& controller) override;

protected:
    virtual board::Ability* CreateAbility(PlayGameController& controller) const;
    virtual std::vector<Tile*> GetAffectedTiles(const PlayGameController& controller) const;
};

// Throws treasure when it breaks.
class DestroyWithSpreadTreasurePiece
    : public EntityKind<DestroyWithSpreadTreasurePiece, EntityWithRectBlockerPiece<>> {
public:
    DestroyWithSpreadTreasurePiece(int durability, int durabilityMax, int width, int height);

    virtual int SpreadCount() const { return 3; }
    void OnBeforeDestroy(PlayGameController& controller) override;

protected:
    static constexpr double spreadSeconds = 30;  // how long it waits for room

    // Each gives none in a game without treasure.
    virtual board::Ability* GetSpreadAbility(PlayGameController& controller) const;
    static Entity* CreateTreasure(PlayGameController& controller);
};

// Of the matches beside it only those of its colour count, and that changes with every turn. When it breaks
// it hits all pieces of that colour.
class ChangeColorBlockerPiece
    : public EntityKind<ChangeColorBlockerPiece,
                        Colored<EntityWithRectBlockerPiece<ColorAndRectAndDurabilityParameter>>>,
      public IChangeEveryTurnEntity {
public:
    ChangeColorBlockerPiece(ColorIndex color, int durability, int width, int height);

    // Nothing collects it by its colour.
    ColorIndex GetColor() const override { return ColorIndex::NONE; }
    // A level may give it more than its template has.
    void SetDurability(int durability) override { DurableRectPiece::SetDurability(durability); }

    HitResult SplashHit(PlayGameController& controller, Tile& caller, HitType hitType, Entity* hitEntity,
                        Tile& parentTile, board::Ability* hitAbility) override;
    void OnBeforeDestroy(PlayGameController& controller) override;
    void InitializeAfterCreateEntityInGame(PlayGameController& controller, Tile&) override {
        InitColor(controller);
    }
    void OnCreateInGame(PlayGameController& controller) override;
    bool OnChangeTurn(PlayGameController& controller) override;
    IChangeEveryTurnEntity* AsChangeEveryTurn() override { return this; }

protected:
    virtual void InitColor(PlayGameController& controller);
};

// Hits every tile when it breaks.
class HitAllPiece : public EntityKind<HitAllPiece, DurableRectPiece<>> {
public:
    HitAllPiece(int durability, int maxDurability, int width, int height);

    int MAX_DURABILITY() const { return maxDurability; }
    void OnBeforeDestroy(PlayGameController& controller) override;

private:
    int maxDurability;
};

// Hits twice what lies up to two tiles around it when it breaks.
class SpinHitPiece : public EntityKind<SpinHitPiece, DurableRectPiece<>> {
public:
    SpinHitPiece(int durability, int maxDurability, int width, int height);

    int MAX_DURABILITY() const { return maxDurability; }
    bool PreventMultiHitByAbility(const board::Ability* hitAbility) const override;

protected:
    HitResult CheckHit(const IncomingHit& hit) override;

private:
    int maxDurability;
};

// Never goes. Whenever its durability is used up it recharges, so many times; after that hits pass it by.
class PermanentRechargeableBlockerPiece
    : public EntityKind<PermanentRechargeableBlockerPiece,
                        DurableRectPiece<RechargeableDurabilityAndRectParameter>> {
public:
    PermanentRechargeableBlockerPiece(int width, int height, int durability, int rechargeCount);

    void SetDurability(int durability) override { EntityKind::SetDurability(std::max(durability, 0)); }
    // What a recharge gives: its template's durability.
    int InitialDurability() const { return initialDurability; }
    int RechargeCount() const { return Record().rechargeCount; }
    void SetRechargeCount(int count) { Record().rechargeCount = std::max(count, 0); }
    bool IsExpired() const { return isExpired; }
    // How often its durability ran out, for whoever shows that.
    int DurabilityOverCount() const { return durabilityOverCount; }
    virtual void ResetDurabilityOverCount() { durabilityOverCount = 0; }
    virtual void Recharge();

    // R sets the number of recharges.
    bool OnWheelScrollCombination(GameController& controller, Tile& tile, int scrollAmount,
                                  int keyCode) override;

protected:
    HitResult CheckHit(const IncomingHit& hit) override;

private:
    int initialDurability;
    bool isExpired = false;
    int durabilityOverCount = 0;
};

// Never goes: each hit that it takes counts as one on what a mission of the level asks for.
class CollectMissionPiece : public EntityKind<CollectMissionPiece, RectPiece<RectParameter>> {
public:
    CollectMissionPiece(const board::Mission& missionPattern, int width, int height);

    // The level's that is like the pattern, or none.
    board::Mission* Mission() const { return mission; }
    void SetMission(board::Mission* newMission) { mission = newMission; }
    virtual Tile* GetOriginTile(const GameController& controller) const {
        return controller.GetTile(X(), Y());
    }

    void InitializeAfterCreateEntity(GameController& controller, Tile& tile) override;
    void MoveToCopy(BoardCopy& copy) override;

protected:
    HitResult CheckHit(const IncomingHit& hit) override;

private:
    const board::Mission* missionPattern;  // the initializer's
    board::Mission* mission = nullptr;
};

}  // namespace board
