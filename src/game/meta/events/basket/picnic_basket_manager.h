#pragma once

#include "foundation/diagnostics/singleton.h"
#include "game/board/boosters/booster_index.h"
#include "game/meta/economy/rewards/reward_info.h"

#include <span>
#include <vector>

namespace board {
class GameController;
}

namespace game {

struct GameEndResult;

// The streak of won levels: each win fills one of three steps, any other end empties it, and a level begins
// with the boosters of its step. Until the player was taught the basket it stands still and gives nothing.
class PicnicBasketManager : public foundation::Singleton<PicnicBasketManager> {
public:
    // Counted from 1.
    static constexpr int OpenLevel = 33;
    static constexpr int MaxPicnicBasket = 3;
    static constexpr const char* PicnicBasketTutorialKey = "PICNIC_BASKET_TUTORIAL_KEY";
    static constexpr const char* PicnicBasketCountKey = "PICNIC_BASKET_COUNT_KEY";

    // Once at start-up. It holds the first step for a new player, so that the lesson has something to show.
    void Init();

    bool HasShownPicnicBasketTutorial() const;
    void SetHasShownPicnicBasketTutorial(bool hasShown);
    int PicnicBasketCount() const;
    void SetPicnicBasketCount(int count);

    bool IsOpen() const;
    bool IsTutorial() const { return !HasShownPicnicBasketTutorial(); }
    bool IsShow() const { return IsOpen() && !IsTutorial(); }
    // There is something in it.
    bool IsPicnicBasket() const { return IsShow() && PicnicBasketCount() > 0; }
    // Notes that the player was taught.
    void ShowTutorial();

    void Increase() { ChangeTo(PicnicBasketCount() + 1); }
    void Reset() { ChangeTo(0); }

    // The count before the last change, until an icon has shown that change.
    int PrevCount() const { return prevPicnicBasketCount; }
    bool IsChange() const { return prevPicnicBasketCount != PicnicBasketCount(); }
    void SetPrevCount() { prevPicnicBasketCount = PicnicBasketCount(); }

    // What the next level begins with.
    std::span<const RewardInfo> GetRewards() const;
    std::vector<BoosterIndex> GetRewardIndexList() const;

    void SendLog(const GameEndResult& result, const board::GameController& controller) const;

private:
    void ChangeTo(int count);

    int prevPicnicBasketCount = 0;
};

}  // namespace game
