/*
 * Chooses the part of a large level that is shown. The controller holds the current area; when its
 * missions are done, the first step passes to the next area in the setting's order, then shows it.
 * In a chase area the window is written into the area's own x and y, while initialX and initialY
 * keep the full bounds it may slide in. The second step uses the same test for a finished area to
 * hit blocking entities while that area is still current.
 */
#include "board/entities/camera/camera_move_step.h"

#include "board/level/model/global_settings.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/play_tile_extension.h"
#include "engine/core/frame_loop.h"

#include <algorithm>
#include <stdexcept>

#include <fmt/format.h>

namespace board {
namespace {

std::span<CameraDetailParameter> CameraAreas(const PlayGameController& controller) {
    auto* const setting = controller.GetGlobalSetting<CameraGlobalSetting>(GlobalSettingIndex::CAMERA);
    // A level without the setting gives an empty span, so callers test only for emptiness.
    return setting ? setting->Details() : std::span<CameraDetailParameter>();
}

bool IsAreaDone(const PlayGameController& controller, const CameraDetailParameter& area) {
    // An area with no missions, or only null ones, counts as done at once.
    return std::ranges::none_of(area.missions, [&](const Mission* mission) {
        return mission && mission->GetRemainCount(controller) >= 1;
    });
}

bool HasMissionEntity(const CameraDetailParameter& area, const Tile& tile) {
    return std::ranges::any_of(area.missions, [&](const Mission* mission) {
        return mission && std::ranges::any_of(tile.Entities(), [&](const Entity* entity) {
                   return mission->IsValid(&tile, *entity);
               });
    });
}

// The columns and the rows between which the area's mission entities stand in that part of the board. Without
// any, each `min` is the part's last one and each `max` its first.
BoardArea FindMissionEntities(const GameController& controller, const CameraDetailParameter& area,
                              const BoardArea& searched) {
    // Starting inside out lets the first tile found replace all four limits. If none is found, the
    // limits stay reversed, and SlideWindow then pushes the window to the far end of its search.
    BoardArea found{searched.maxX, searched.minX, searched.maxY, searched.minY};
    for (const Tile* tile : controller.Tiles()) {
        if (!searched.IsInside(*tile) || !HasMissionEntity(area, *tile)) continue;
        found = {std::min(found.minX, tile->X()), std::max(found.maxX, tile->X()),
                 std::min(found.minY, tile->Y()), std::max(found.maxY, tile->Y())};
    }
    return found;
}

// A window of that size from `first` on, pushed into the bounds. Where it cannot fit, the upper one holds.
MinMax BoundWindow(int first, int size, MinMax bounds) {
    // A window of 9 from 14 in bounds 0 to 19 is pushed back to 11 to 19. In bounds 0 to 5 it
    // cannot fit and becomes -3 to 5.
    const int min = std::min(std::max(first, bounds.min), bounds.max - size + 1);
    return {min, min + size - 1};
}

void SlideWindow(const GameController& controller, CameraDetailParameter& area) {
    constexpr int height = CameraMoveStep::BOARD_HEIGHT;
    constexpr int width = CameraMoveStep::BOARD_WIDTH;
    const auto rows = [&] {
        // Searches the full height of the area, but only the columns now in the window. The
        // sideways search below does the reverse.
        return FindMissionEntities(controller, area,
                                   {area.x.min, area.x.max, area.initialY.min, area.initialY.max});
    };
    const auto columns = [&] {
        return FindMissionEntities(controller, area,
                                   {area.initialX.min, area.initialX.max, area.y.min, area.y.max});
    };
    switch (area.searchDirection) {
        case SearchDirection::DOWN_TO_TOP:
            // Keeps `offset` rows in view below the lowest mission entity: with row 6 and offset 2
            // the window is 4 to 12, if the bounds allow it.
            area.y = BoundWindow(rows().minY - area.offset, height, area.initialY);
            return;
        case SearchDirection::TOP_TO_DOWN:
            // Here the highest row counts, with the offset above it. Row 15 and offset 2 put the
            // top at 17, so the window starts at 15 + 2 - 9 + 1 = 9.
            area.y = BoundWindow(rows().maxY + area.offset - height + 1, height, area.initialY);
            return;
        case SearchDirection::LEFT_TO_RIGHT:
            area.x = BoundWindow(columns().minX - area.offset, width, area.initialX);
            return;
        case SearchDirection::RIGHT_TO_LEFT:
            area.x = BoundWindow(columns().maxX + area.offset - width + 1, width, area.initialX);
            return;
    }
    // A value without a case above ends here instead of quietly leaving the window where it was.
    throw std::logic_error(
        fmt::format("No camera searches in direction {}", static_cast<int>(area.searchDirection)));
}

}  // namespace

bool CameraMoveStep::IsValidForStep(const PlayGameController& controller) const {
    return !CameraAreas(controller).empty();
}

engine::Task<StepResult> CameraMoveStep::Activate(PlayGameController& controller, bool) {
    const std::span<CameraDetailParameter> options = CameraAreas(controller);
    if (options.empty() || controller.IsMissionCompleted() || controller.AllowedMove() <= 0)
        co_return StepResult::FINISHED;
    // Kept before the mission check, which may change the current area; the comparison below needs
    // it to tell a fresh arrival from a stay.
    const CameraDetailParameter* const previous = controller.CurrentCameraDetailParameter();
    CheckCameraMission(controller, options);
    const CameraDetailParameter* const area = controller.CurrentCameraDetailParameter();
    if (!area) co_return StepResult::FINISHED;

    // Taken before the move, because sliding writes to the area itself.
    const BoardArea window = area->CreateBoardArea();
    co_await MoveToNextCamera(controller);
    // A chase area whose window has nowhere to slide must be come to all the same.
    if (area != previous && area->cameraType == CameraType::CHASE_MISSION &&
        area->CreateBoardArea() == window) {
        co_await controller.OnChangeCamera(window, true);
    }
    co_return StepResult::FINISHED;
}

void CameraMoveStep::CheckCameraMission(PlayGameController& controller,
                                        std::span<CameraDetailParameter> options) {
    const CameraDetailParameter* const current = controller.CurrentCameraDetailParameter();
    if (current && !IsAreaDone(controller, *current)) return;
    // Moves on by one area at most per activation, even if the next one is done already. With no
    // current area yet, this picks the first.
    if (CameraDetailParameter* const next = FindNextCamera(controller, options))
        controller.ChangeCamera(next);
}

CameraDetailParameter* CameraMoveStep::FindNextCamera(PlayGameController& controller,
                                                      std::span<CameraDetailParameter> options) {
    CameraDetailParameter* const current = controller.CurrentCameraDetailParameter();
    if (!current) return options.empty() ? nullptr : &options.front();
    for (size_t place = 1; place < options.size(); ++place) {
        // Areas are matched by address, so the current pointer must point into this same span. The
        // last area, or one not found here, falls through and is returned itself.
        if (&options[place - 1] == current) return &options[place];
    }
    return current;
}

engine::Task<> CameraMoveStep::MoveToNextCamera(PlayGameController& controller) {
    const CameraDetailParameter* const area = controller.CurrentCameraDetailParameter();
    if (!area) return {};
    if (area->cameraType == CameraType::CHASE_MISSION) return MoveChaseMissionCamera(controller);
    // An area that is not a chase is sent on every activation, whether or not it changed.
    return controller.OnChangeCamera(area->CreateBoardArea(), true);
}

engine::Task<> CameraMoveStep::MoveChaseMissionCamera(PlayGameController& controller) {
    CameraDetailParameter& area = *controller.CurrentCameraDetailParameter();
    const BoardArea before = area.CreateBoardArea();
    SlideWindow(controller, area);
    // A window that did not move sends no camera change. Activate makes up for that when the area
    // has only just been entered.
    if (area.CreateBoardArea() == before) return {};
    return controller.OnChangeCamera(area.CreateBoardArea(), true);
}

Direction CameraMoveStep::GetMoveDirection(const CameraDetailParameter& current,
                                           const CameraDetailParameter& next) {
    if (next.initialX.min != current.initialX.min)
        return next.initialX.min > current.initialX.min ? Direction::RIGHT : Direction::LEFT;
    // A larger y lies further up. Both tests use the areas' full bounds, not where a chase window
    // has slid to.
    if (next.initialY.min != current.initialY.min)
        return next.initialY.min > current.initialY.min ? Direction::UP : Direction::DOWN;
    return Direction::NONE;
}

engine::Task<StepResult> DestroyPreventEntityBeforeCameraMoveStep::Activate(PlayGameController& controller,
                                                                            bool) {
    if (CheckMission(controller)) {
        co_await DestroyDurabilityEntities(controller);
    }
    co_return StepResult::FINISHED;
}

bool DestroyPreventEntityBeforeCameraMoveStep::CheckMission(const PlayGameController& controller) {
    const std::span<CameraDetailParameter> options = CameraAreas(controller);
    const CameraDetailParameter* const current = controller.CurrentCameraDetailParameter();
    // The last area is excluded because the camera has nowhere to go from it.
    return current && !options.empty() && current != &options.back() && IsAreaDone(controller, *current);
}

engine::Task<> DestroyPreventEntityBeforeCameraMoveStep::DestroyDurabilityEntities(
    PlayGameController& controller) const {
    for (Tile* tile : controller.Tiles()) {
        if (!controller.IsInsideCurrentCamera(*tile) || !tile->HasPreventMatchOrMoveEntity()) continue;
        PlayTileExtension::HitInfinite(*tile, controller, HitType::INFINITE, nullptr, false);
        // The wait follows every tile that is hit, the last one included: a delay of 0.1 and five
        // such tiles add half a second. Without a delay all are hit in one go.
        if (delay > 0) {
            co_await engine::Delay(delay, controller.CancellationToken());
        }
    }
}

}  // namespace board
