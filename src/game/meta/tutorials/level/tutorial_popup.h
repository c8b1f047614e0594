#pragma once

#include "engine/core/listeners.h"
#include "engine/core/tasks/cancellation.h"
#include "game/meta/tutorials/level/tutorial.h"
#include "game/play/play_page_event.h"
#include "game/ui/developer_action.h"
#include "game/ui/widgets/scene/on_object_click_handler.h"
#include "ui/popup/base_popup_handler.h"

#include <utility>

namespace game {

class CustomPlayGameView;
class TutorialMasks;
class TutorialPointer;
class TutorialTextBox;

struct TutorialPopupParameter {
    int levelIndex = 0;  // counts from 0
    Tutorial::Type type = Tutorial::Type::PLAY;
    engine::Handle<CustomPlayGameView> gameView;
};

// Leads through the steps of a level's tutorial, over the running board. Played to its end, skipped, or ended
// by the level's own end, a tutorial counts as cleared; one whose play is left or given up comes again.
class TutorialPopup final : public ui::BasePopupHandler,
                            public IOnObjectClickListener,
                            public IPlayPageEvent,
                            public IDeveloperActions {
public:
    static constexpr const char* Name = "TutorialPopup";
    // For the key word of a text.
    static constexpr const char* TEXT_COLOR_HIGHLIGHT = "#f65700";

    TutorialPopup() : BasePopupHandler(Name) {}

    // Such a popup is on the screen.
    static bool IsProcessingTutorial();
    // The step lets taps through to its cells.
    static bool CanPlay();
    static void SetCanPlay(bool canPlay);
    static bool IsWaitingPlayerInput();
    // With the cells that it lights on this board. None before the first step and after the last.
    static const TutorialInfo* GetCurrentTutorialInfo();

    // In a game of swaps, only the two tiles that the hand shows may change places.
    static bool IsWaitingPlayerSwap();
    static bool CanSwapTile(const board::Tile& a, const board::Tile& b);

    // A READY tutorial gives one of each start booster.
    static void TryAddReadyBooster();
    // Three of it, for a player who has none.
    static void GiveFreeBooster(const BoosterMaskInfo& mask);

    void ShowNextTutorial();
    void OnClickSkip();

    void OnClickObject() override;
    void OnUseBooster(board::Tile& tile, const board::Ability&) override;
    std::vector<DeveloperAction> DeveloperActions() override;

    void OnWillEnter(const ui::AnyValue& param) override;
    void OnDidEnter(const ui::AnyValue& param) override;
    void OnWillLeave() override;
    void OnEscape() override;
    // Its curtain is a button of its own.
    void OnClickCurtain() override {}

    void WhenEnabled() override;
    void WhenDisabled() override;
    void EachFrame() override;
    void Describe(engine::Fields& fields) override;

private:
    static std::pair<TutorialCell, TutorialCell> GetCurrentSwapCoord();
    static bool IsTutorialOrderSwap(const board::Tile& a, const board::Tile& b);
    static bool CanClickContinue(const TutorialInfo* step);

    bool AutoSetSortingOrder() const override { return false; }

    engine::Task<> StartTutorial();
    void ShowNextTutorialInfo();
    void UpdateTutorialInfos(TutorialInfo& step);
    void ReportCellsOffBoard(const TutorialInfo& step) const;
    // Goes on to the next step by itself.
    engine::Task<> CoWaitForPlayerInput(TutorialTrigger trigger);
    engine::Task<> CoWaitForBoardReady();

    void OnOneTileInput();
    void OnTwoTileInput(const board::Tile& a, const board::Tile& b);

    void HideStep();
    void QuitTutorial();
    // Without marking it cleared.
    void CutOff();
    engine::Task<> CloseAfter(engine::Task<> fading);

    TutorialTextBox* textBox = nullptr;
    TutorialMasks* masks = nullptr;
    TutorialPointer* pointer = nullptr;

    TutorialPopupParameter tutoParam;
    engine::CancellationToken playToken;
    engine::RoutineId waitPlayerInputRoutine = 0;
    bool isClosing = false;
    engine::Subscription oneTileInput, twoTileInput;
};

}  // namespace game
