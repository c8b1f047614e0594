#pragma once

#include "board/entities/after_match_step.h"
#include "board/level/model/camera_parameter.h"
#include "board/model/grid/direction.h"

#include <span>

namespace board {

// Takes a level that is larger than the screen from one camera area to the next, as each one's missions are
// done. A static area is shown whole; in a chase area a window follows what its missions still need.
class CameraMoveStep : public AfterMatchStep {
public:
    // Of a chase window.
    static constexpr int BOARD_HEIGHT = 9;
    static constexpr int BOARD_WIDTH = 9;

    engine::Task<StepResult> Activate(PlayGameController& controller, bool timePaused) override;
    using AfterMatchStep::IsValidForStep;
    bool IsValidForStep(const PlayGameController& controller) const override;

    // Sideways before up or down; NONE between areas that begin at the same tile.
    static Direction GetMoveDirection(const CameraDetailParameter& current,
                                      const CameraDetailParameter& next);

protected:
    virtual engine::Task<> MoveChaseMissionCamera(PlayGameController& controller);
    virtual void CheckCameraMission(PlayGameController& controller, std::span<CameraDetailParameter> options);
    // The last area is followed by itself.
    virtual CameraDetailParameter* FindNextCamera(PlayGameController& controller,
                                                  std::span<CameraDetailParameter> options);
    virtual engine::Task<> MoveToNextCamera(PlayGameController& controller);
};

// Before the camera leaves an area, breaks what holds pieces there or keeps them from matching. It stands
// ahead of CameraMoveStep.
class DestroyPreventEntityBeforeCameraMoveStep : public AfterMatchStep {
public:
    // In seconds, after each tile.
    explicit DestroyPreventEntityBeforeCameraMoveStep(double delay) : delay(delay) {}

    engine::Task<StepResult> Activate(PlayGameController& controller, bool timePaused) override;

private:
    static bool CheckMission(const PlayGameController& controller);
    engine::Task<> DestroyDurabilityEntities(PlayGameController& controller) const;

    double delay;
};

}  // namespace board
