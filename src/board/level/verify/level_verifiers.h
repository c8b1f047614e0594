#pragma once

#include "board/level/verify/level_verify.h"

// The checks that a game can choose from. Their messages are for the level designers.

namespace board {

class GameController;
class Mission;
class Tile;

// A boss stands alone.
class BossPieceOverlapVerify final : public ILevelVerify {
public:
    LevelVerifyResult CheckLevel(const GameController& controller) const override;
};

// The locks open one after the other.
class CollectColorLockVerify final : public ILevelVerify {
public:
    LevelVerifyResult CheckLevel(const GameController& controller) const override;
};

// A creator stands alone.
class CreatorVerify final : public ILevelVerify {
public:
    LevelVerifyResult CheckLevel(const GameController& controller) const override;
};

// The board and its creators can supply what the missions ask to destroy.
class DestroyEntityMissionVerify : public ILevelVerify {
public:
    LevelVerifyResult CheckLevel(const GameController& controller) const final;

protected:
    virtual void VerifyMission(LevelVerifyResult& result, const GameController& controller,
                               const Mission& mission) const;
};

class DurableCoverVerify : public ILevelVerify {
public:
    LevelVerifyResult CheckLevel(const GameController& controller) const final;

protected:
    virtual bool CanDurableCoverExistOn(const Tile& tile) const;
};

class FillEntityMissionVerify final : public ILevelVerify {
public:
    LevelVerifyResult CheckLevel(const GameController& controller) const override;
};

// The board can take the hits that the missions ask for.
class HitEntityMissionVerify : public ILevelVerify {
public:
    LevelVerifyResult CheckLevel(const GameController& controller) const final;

protected:
    virtual void VerifyMission(LevelVerifyResult& result, const GameController& controller,
                               const Mission& mission) const;
};

// Only creators and walls stand on holes.
class InvisibleTileVerify final : public ILevelVerify {
public:
    LevelVerifyResult CheckLevel(const GameController& controller) const override;
};

class MysteryPieceVerify final : public ILevelVerify {
public:
    LevelVerifyResult CheckLevel(const GameController& controller) const override;
};

// Every path has a beginning and an end. A closed ring needs neither.
class PathEntityVerify final : public ILevelVerify {
public:
    LevelVerifyResult CheckLevel(const GameController& controller) const override;
};

class PermanentPieceSpreaderVerify final : public ILevelVerify {
public:
    LevelVerifyResult CheckLevel(const GameController& controller) const override;
};

// Portals come in pairs, and nothing falls through them for ever.
class PortalVerify final : public ILevelVerify {
public:
    LevelVerifyResult CheckLevel(const GameController& controller) const override;
};

class PuzzleVerify final : public ILevelVerify {
public:
    LevelVerifyResult CheckLevel(const GameController& controller) const override;
};

// Each star takes more than the one before.
class ScoreVerify final : public ILevelVerify {
public:
    LevelVerifyResult CheckLevel(const GameController& controller) const override;
};

class ShadePlacementVerify final : public ILevelVerify {
public:
    LevelVerifyResult CheckLevel(const GameController& controller) const override;
};

// No time bomb outlasts the level.
class TimeBombCountVerify final : public ILevelVerify {
public:
    LevelVerifyResult CheckLevel(const GameController& controller) const override;
};

class TimeBombPieceCreationVerify final : public ILevelVerify {
public:
    LevelVerifyResult CheckLevel(const GameController& controller) const override;
};

}  // namespace board
