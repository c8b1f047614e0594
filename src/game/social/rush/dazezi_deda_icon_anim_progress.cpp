/*
 * Keeps in the preferences the rank last stored for the home icon and whether its animation is
 * done.
 */
#include "game/social/rush/dazezi_deda_icon_anim_progress.h"

#include "game/board/storage/prefs_helper.h"
#include "game/social/rush/vantrell_rush_helper.h"

namespace game {

int DazeziDedaIconAnimProgress::CachedRankOnIcon() const {
    return PrefsHelper::GetInt(CachedRankKey);
}

void DazeziDedaIconAnimProgress::SetCachedRankOnIcon(int rank) {
    PrefsHelper::SetInt(CachedRankKey, rank);
}

void DazeziDedaIconAnimProgress::UpdateCachedRank() {
    // Without data for the player the stored rank stays as it was.
    if (const vantrell::SharedMyData myData = VantrellRushHelper::GetMyData())
        SetCachedRankOnIcon(myData->rank);
}

bool DazeziDedaIconAnimProgress::IsAlreadyAnimIcon() const {
    return PrefsHelper::GetBool(IsAlreadyAnimIconKey);
}

void DazeziDedaIconAnimProgress::ReserveAnimIcon(bool isReserve) {
    // Stored inverted: ReserveAnimIcon(true) writes false, so IsAlreadyAnimIcon answers false and
    // the animation is still due.
    PrefsHelper::SetBool(IsAlreadyAnimIconKey, !isReserve);
}

void DazeziDedaIconAnimProgress::UpdateIconProgress() {
    UpdateCachedRank();
    ReserveAnimIcon(false);
}

}  // namespace game
