#pragma once

#include "game/ui/developer_action.h"

namespace game {

class PlayPage;

// What a tester may do to a level. An action that doesn't fit the moment does nothing.
class PlayPageCheats {
public:
    explicit PlayPageCheats(PlayPage& page) : page(page) {}

    std::vector<DeveloperAction> Actions();

private:
    void GoToLevelEditor();
    void ClearGame();
    void ClearAndPlayNextGame();
    void FailGame();
    void ReplayGame();
    void EditMoveCount(int moves);
    void EditMoveCountAs1() { EditMoveCount(1); }
    void EditMoveCountAs5() { EditMoveCount(5); }
    void SetBeforeClearFailCountAs5();
    static void UpdateTimeScaleDown();
    static void UpdateTimeScaleUp();

    PlayPage& page;
    int cheatClearStarCount = 3;
};

}  // namespace game
