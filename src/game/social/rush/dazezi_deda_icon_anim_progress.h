#pragma once

#include "game/meta/home/icons/collect_anim_strategy.h"

namespace game {

// All its state is in the preferences.
class DazeziDedaIconAnimProgress final : public ICollectRankForIconAnim {
public:
    static constexpr const char* CachedRankKey = "DazeziDedaCachedRankKey";
    // So it is named on the devices, though it holds the opposite.
    static constexpr const char* IsAlreadyAnimIconKey = "NeedToAnimDazeziDedaIcon";

    int CachedRankOnIcon() const override;
    void SetCachedRankOnIcon(int rank);
    // Only for a player who has joined.
    void UpdateCachedRank() override;

    bool IsAlreadyAnimIcon() const override;
    void ReserveAnimIcon(bool isReserve) override;
    void UpdateIconProgress() override;
};

}  // namespace game
