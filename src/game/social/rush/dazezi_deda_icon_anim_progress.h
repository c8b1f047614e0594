#pragma once

#include "game/meta/home/icons/collect_anim_strategy.h"

namespace game {

// An event whose icon keeps the rank that it last showed until the climb has been shown.
class ICollectRankForIconAnim : public ICollectForIconAnim {
public:
    // 0 for none.
    virtual int CachedRankOnIcon() const = 0;
    virtual void UpdateCachedRank() = 0;
    virtual void ReserveAnimIcon(bool isReserve) = 0;
    virtual bool IsAlreadyAnimIcon() const = 0;
};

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
