#pragma once

#include "board/level/verify/level_verifiers.h"

// The checks of a level that this game adds to the framework's, or words otherwise.
namespace game {

// Warns of whatever shares a tile with a creator.
class CustomCreatorVerify final : public board::ILevelVerify {
public:
    board::LevelVerifyResult CheckLevel(const board::GameController& controller) const override;
};

// Warns of whatever stands on a hole, but for creators and walls.
class CustomInvisibleTileVerify final : public board::ILevelVerify {
public:
    board::LevelVerifyResult CheckLevel(const board::GameController& controller) const override;
};

// Trusts a dispenser to supply what it throws.
class CustomDestroyEntityMissionVerify final : public board::DestroyEntityMissionVerify {
protected:
    void VerifyMission(board::LevelVerifyResult& result, const board::GameController& controller,
                       const board::Mission& mission) const override;
};

// Every strip has a beginning and an end of its own. A ring has neither, and could never be rolled up. There
// are pictures for straight ones only.
class CustomRollUpVerify final : public board::ILevelVerify {
public:
    board::LevelVerifyResult CheckLevel(const board::GameController& controller) const override;
};

}  // namespace game
