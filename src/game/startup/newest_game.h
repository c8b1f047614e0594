#pragma once

#include "engine/core/date_time.h"
#include "engine/core/tasks/task.h"

namespace game {

// The player's newest game may lie on another phone, and be on its way here: in a round of the sync
// (InitLoginHelper), or found already. What he does before it has come counts as played on, and he would have
// to choose between the two.
//
// So between two levels his taps wait for it, and no feature has to see to that. In a level he plays on.
class NewestGame {
public:
    static void HoldTaps();

    // He is to be asked, or gets the other one. Where this phone's is to stay, there is nothing to wait for.
    static bool IsFound();
    // What the game does by itself waits until it may not. An outage doesn't hold that back.
    static bool MayCome();
    // What the home's flow gives would count as played on too. So it waits as a tap does, and longer for the
    // first round, or for a question that has waited for the player. A round that takes longer has the screen
    // built anew, should it bring other data.
    static engine::Task<> AwaitBeforeHomeFlow();
    // The same for what is given without a tap after that: he may have left in the middle of it, and got it
    // on the other phone. Throws TaskCancelled where it belongs to another game than this one, or he has been
    // asked. What is still due then comes again at home, so mark nothing as given before.
    static engine::Task<> AwaitBeforeGift();
    // What it gives now needn't wait for the same once more.
    static void OnHomeHasWaited();
    // A tap waits a few seconds, and on a silent line only once. What needs a server anyway waits here for
    // longer. False: what he has tapped belonged to another game than this one, or he has been asked. He
    // knows it.
    static engine::Task<bool> AwaitBeforeGoods();
    // A tap of his waits, or such a deed, or he is being led home for it.
    static bool IsAwaited();
    // What is open closes, and nothing may open.
    static bool IsLeadingHome();
    // He has waited for what he has chosen, and was told that it takes longer.
    static void LetPlayOn();
    // The player is back from elsewhere.
    static void OnReturn(engine::TimeSpan absence);
};

}  // namespace game
