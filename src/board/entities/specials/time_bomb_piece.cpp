/*
 * Sets the turns on a time bomb: the constructor's count holds until OnCreateInGame replaces it
 * with the one from the level's setting, or the wheel changes it while T is the key.
 */
#include "board/entities/specials/time_bomb_piece.h"

#include "board/entities/editor_wheel.h"
#include "board/level/model/global_settings.h"
#include "board/model/controller/play_game_controller.h"

namespace board {

TimeBombPiece::TimeBombPiece(ColorIndex color, int timeCount)
    : EntityKind(EntityIndex::TIME_BOMB_PIECE, color) {
    parameter->timeCount = timeCount;
}

void TimeBombPiece::OnCreateInGame(PlayGameController& controller) {
    EntityKind::OnCreateInGame(controller);
    const auto* const setting =
        controller.GetGlobalSetting<TimeBombGlobalSetting>(GlobalSettingIndex::TIME_BOMB);
    // Without the setting the count stays as it was.
    if (setting) SetTimeCount(setting->CreationTimeCount());
}

bool TimeBombPiece::OnWheelScrollCombination(GameController& controller, Tile& tile, int scrollAmount,
                                             int keyCode) {
    // Any other key leaves the bomb untouched, and false tells the caller so.
    if (keyCode != 't') return false;
    SetTimeCount(AddScroll(TimeCount(), scrollAmount, 0));
    controller.OnChangeEntity(tile, *this);
    return true;
}

}  // namespace board
