/*
 * Leads the player through a level's tutorial, one step at a time. OnWillEnter copies the tutorial
 * into the shared RunningTutorial, and ShowNextTutorialInfo moves its index on and shows the step
 * with the text box, the pointer and the masks. A step ends by a click or when
 * CoWaitForPlayerInput sees the awaited input. After the last step QuitTutorial records the
 * tutorial as cleared; CutOff closes the popup without recording. The static methods answer from
 * RunningTutorial, so they work without a popup at hand.
 */
#include "game/meta/tutorials/level/tutorial_popup.h"

#include "engine/core/console.h"
#include "engine/core/tasks/waits.h"
#include "engine/scene/fields.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/singleton.h"
#include "game/board/progress/player_info.h"
#include "game/board/setup/define.h"
#include "game/meta/economy/analytics/connection_step_log_helper.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/economy/boosters/booster_handler.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/tutorials/level/tutorial_manager.h"
#include "game/meta/tutorials/level/tutorial_masks.h"
#include "game/meta/tutorials/level/tutorial_pointer.h"
#include "game/meta/tutorials/level/tutorial_text_box.h"
#include "game/play/boosters/ingame_booster_handler.h"
#include "game/play/masks/mask_handler.h"
#include "game/play/play_page.h"
#include "game/views/play/custom_play_game_view.h"
#include "ui/popup/popup_manager.h"

#include <fmt/format.h>

namespace game {

using namespace engine;
using board::GameStateIndex;
using foundation::Debugger;
using ui::PopupManager;

namespace {

// What others ask without having the popup.
struct RunningTutorial : foundation::Singleton<RunningTutorial> {
    bool isProcessingTutorial = false;
    // False from the popup's entry, true in steps with a TileMaskInteractableInfo, and true again
    // once the popup leaves.
    bool canPlay = false;
    // Set by CoWaitForPlayerInput. OnOneTileInput clears it, and that is what lets the routine go
    // on.
    bool isWaitingPlayerInput = false;
    // A copy, for the cells of this board's special pieces are written into its steps.
    std::optional<Tutorial> tutorial;
    int currentTutoInfoIndex = -1;
};

TutorialInfo* CurrentStep() {
    RunningTutorial& running = RunningTutorial::Instance();
    // Before the first step -1 turns into the largest size_t, so the one comparison below rules
    // out both ends of the list.
    const auto index = static_cast<size_t>(running.currentTutoInfoIndex);
    return running.tutorial && index < running.tutorial->tutorialInfos.size()
               ? &running.tutorial->tutorialInfos[index]
               : nullptr;
}

bool CurrentStepEndsBy(TutorialTrigger trigger) {
    return CurrentStep() && CurrentStep()->continueTrigger == trigger;
}

TutorialCell CellOf(const board::Tile& tile) {
    return {tile.X(), tile.Y()};
}

// Without a page or a controller the board counts as at rest, so that waits for it end.
bool IsBoardAtRest() {
    const PlayPage* const page = PlayPage::Instance();
    return !page || !page->Controller() || page->IsWaitingForPlayer();
}

void RefreshButtonOf(BoosterType type) {
    if (BoosterHandler* const button = BoosterData::GetBoosterButton(type)) button->UpdateBooster();
}

}  // namespace

// -- what others ask

bool TutorialPopup::IsProcessingTutorial() {
    return RunningTutorial::Instance().isProcessingTutorial;
}

bool TutorialPopup::CanPlay() {
    return RunningTutorial::Instance().canPlay;
}

void TutorialPopup::SetCanPlay(bool canPlay) {
    RunningTutorial::Instance().canPlay = canPlay;
}

bool TutorialPopup::IsWaitingPlayerInput() {
    return RunningTutorial::Instance().isWaitingPlayerInput;
}

const TutorialInfo* TutorialPopup::GetCurrentTutorialInfo() {
    return CurrentStep();
}

bool TutorialPopup::IsWaitingPlayerSwap() {
    return IsWaitingPlayerInput() && CurrentStepEndsBy(TutorialTrigger::MATCH) &&
           CurrentStep()->AnimationCell();
}

// The first check also makes sure that there is a step with a cell, which GetCurrentSwapCoord
// reads unchecked.
bool TutorialPopup::CanSwapTile(const board::Tile& a, const board::Tile& b) {
    return IsWaitingPlayerSwap() && IsTutorialOrderSwap(a, b);
}

// The cell pointed at and its neighbour in the hand's direction, with y growing upward: HandMoveUp
// at (3, 4) gives (3, 4) and (3, 5).
std::pair<TutorialCell, TutorialCell> TutorialPopup::GetCurrentSwapCoord() {
    const TutorialCell from = *CurrentStep()->AnimationCell();
    switch (CurrentStep()->tutorialAnimInfo->animType) {
        case TutoAnimType::HandMoveUp:
            return {from, {from.x, from.y + 1}};
        case TutoAnimType::HandMoveDown:
            return {from, {from.x, from.y - 1}};
        case TutoAnimType::HandMoveLeft:
            return {from, {from.x - 1, from.y}};
        case TutoAnimType::HandMoveRight:
            return {from, {from.x + 1, from.y}};
        default:
            // No direction, no neighbour: a cell this far off matches no tile of the board, so no
            // swap is accepted.
            return {from, {-1000, -1000}};
    }
}

bool TutorialPopup::IsTutorialOrderSwap(const board::Tile& a, const board::Tile& b) {
    const auto pair = GetCurrentSwapCoord();
    // The player may drag from either of the two tiles.
    return pair == std::pair(CellOf(a), CellOf(b)) || pair == std::pair(CellOf(b), CellOf(a));
}

// -- gifts

void TutorialPopup::TryAddReadyBooster() {
    const std::optional<Tutorial>& tutorial = RunningTutorial::Instance().tutorial;
    Debugger::Assert(tutorial.has_value(), "Error : Tutorial is null");
    // Just the READY tutorial gives these, one of each of the four boosters.
    if (!tutorial || tutorial->type != Tutorial::Type::READY) return;
    using enum BoosterType;
    for (const BoosterType type : {ROCKET, FIRECRACKER, BOMB, RAINBOW}) {
        Wallet::Gain(BoosterData::GetBoosterItemId(type), 1, "tutorial");
        RefreshButtonOf(type);
    }
    MaskHandler::UpdateBoosterOrderInLayerToDefault();
}

void TutorialPopup::GiveFreeBooster(const BoosterMaskInfo& mask) {
    const std::string& id = BoosterData::GetBoosterItemId(mask.boosterType);
    // Only a player who has none gets the three; with one left, nothing is added.
    if (Wallet::GetItemCount(id) != 0) return;
    Wallet::Gain(id, 3, "Tutorial");
    RefreshButtonOf(mask.boosterType);
}

// -- opening

void TutorialPopup::WhenEnabled() {
    if (PlayPage* const page = PlayPage::Instance()) {
        if (TouchHandler* const touches = page->TouchHandler()) {
            // The handlers hold `this`, so WhenDisabled has to cancel them.
            oneTileInput = touches->onOneTileInput.Add([this](board::Tile&) { OnOneTileInput(); });
            twoTileInput =
                touches->onTwoTileInput.Add([this](board::Tile& a, board::Tile& b) { OnTwoTileInput(a, b); });
            // Belongs to the play that is running now. EachFrame learns from it that this play is
            // over, even if the page runs on.
            playToken = page->Controller()->CancellationToken();
        }
        page->Subject().SubscribeSubjectSpecific<IPlayPageEvent>(*this);
    }
    RunningTutorial::Instance().isProcessingTutorial = true;
}

void TutorialPopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    RunningTutorial& running = RunningTutorial::Instance();
    // RunningTutorial outlives the popup, so what the last tutorial left there is cleared first.
    running.canPlay = running.isWaitingPlayerInput = isClosing = false;
    running.currentTutoInfoIndex = -1;
    running.tutorial.reset();
    if (const auto* const given = param.As<TutorialPopupParameter>()) {
        tutoParam = *given;
        if (const Tutorial* const found = TutorialManager::GetTutorial(given->levelIndex, given->type))
            running.tutorial = *found;
    }
    // Before HideStep, which puts the canvas back to the layer and order that Open stores.
    masks->Open(tutoParam.gameView, tutoParam.levelIndex);
    HideStep();
}

void TutorialPopup::OnDidEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnDidEnter(param);
    // No tutorial was found or no fitting parameter given. QuitTutorial would read the tutorial,
    // so it can't be used here.
    if (!RunningTutorial::Instance().tutorial) return CutOff();
    waitPlayerInputRoutine = StartRoutine(StartTutorial());
}

Task<> TutorialPopup::StartTutorial() {
    co_await NextFrame();
    // What is lit must not fall away.
    co_await WaitUntil(IsBoardAtRest);
    // This routine is the one that the member names. Left set, UpdateTutorialInfos would stop the
    // routine it is being called from.
    waitPlayerInputRoutine = 0;
    ShowNextTutorialInfo();
}

// -- the steps

void TutorialPopup::ShowNextTutorial() {
    if (!isClosing) ShowNextTutorialInfo();
}

void TutorialPopup::ShowNextTutorialInfo() {
    // From -1 the first call gives 0. With three steps the fourth call gives 3, CurrentStep
    // returns null, and the tutorial quits.
    const int index = ++RunningTutorial::Instance().currentTutoInfoIndex;
    TutorialInfo* const step = CurrentStep();
    // The funnel also notes the end of these two.
    if (step || tutoParam.levelIndex == 14 || tutoParam.levelIndex == 16)
        ConnectionStepLogHelper::SendPlaySceneTutorial(tutoParam.levelIndex, index);
    step ? UpdateTutorialInfos(*step) : QuitTutorial();
}

void TutorialPopup::UpdateTutorialInfos(TutorialInfo& step) {
    // A step can also be passed by a click. Its wait would then still be there to move on a second
    // time.
    StopRoutine(std::exchange(waitPlayerInputRoutine, 0));
    ReportCellsOffBoard(step);
    textBox->UpdateDescription(step);
    // Before the masks: this stops the pointer, while UpdateMasks may set it on a special piece.
    pointer->PlayAnimation(step.tutorialAnimInfo);
    masks->UpdateMasks(step.maskInfos);
    // After UpdateMasks, which fills the tappable areas.
    if (CanClickContinue(&step)) textBox->OfferToContinue(masks->TappableAreas());

    SetCanPlay(step.FirstMask<TileMaskInteractableInfo>() != nullptr);
    // Other steps start no wait and need a call to ShowNextTutorial to go on.
    if (CanPlay() || step.FirstMask<BoosterActiveMaskInfo>())
        waitPlayerInputRoutine = StartRoutine(CoWaitForPlayerInput(step.continueTrigger));
}

// Only reports; the step is shown all the same. It runs before UpdateMasks, so a mask whose cells
// are still to be filled in has none to check.
void TutorialPopup::ReportCellsOffBoard(const TutorialInfo& step) const {
    const board::PlayGameController* const controller = PlayerInfo::TryToGetGameController();
    if (!controller) return;
    const auto check = [&](TutorialCell cell) {
        if (controller->GetTile(cell.x, cell.y)) return;
        const std::string place =
            TutorialManager::NameOfStep(TutorialManager::DefaultTutorialName, tutoParam.levelIndex + 1,
                                        RunningTutorial::Instance().currentTutoInfoIndex);
        Debugger::Error(fmt::format("{}: the cell ({}, {}) is off the board", place, cell.x, cell.y));
    };
    if (const auto cell = step.AnimationCell()) check(*cell);
    for (const MaskInfo& mask : step.maskInfos) {
        if (const auto* const cells = MaskAs<BoardMaskInfo>(mask))
            std::ranges::for_each(cells->maskedTileCoords, check);
    }
}

bool TutorialPopup::CanClickContinue(const TutorialInfo* step) {
    using enum TutorialTrigger;
    // The order of the checks matters. READY can be clicked on at any step, even without one;
    // after that, a pointer animation rules clicking out, even with CLICK_CONTINUE.
    const std::optional<Tutorial>& tutorial = RunningTutorial::Instance().tutorial;
    if (tutorial && tutorial->type == Tutorial::Type::READY) return true;
    if (!step || step->tutorialAnimInfo) return false;
    if (step->continueTrigger == CLICK_CONTINUE) return true;
    if (step->continueTrigger == USE_BOOSTER || step->continueTrigger == SWITCH_READY) return false;
    for (const MaskInfo& mask : step->maskInfos) {
        // For the remaining triggers the first mask that isn't a TileSideMaskInfo decides. A side
        // mask followed by a board mask can be clicked, one followed by a BoosterMaskInfo can't,
        // and side masks alone can't either.
        if (!MaskAs<TileSideMaskInfo>(mask)) return !MaskAs<BoosterMaskInfo>(mask);
    }
    return false;
}

Task<> TutorialPopup::CoWaitForPlayerInput(TutorialTrigger trigger) {
    using enum TutorialTrigger;
    if (trigger == CLICK_SKIP) {
        // Neither wait below applies to this trigger, so the step ends after the next frame.
        Console::Write(ConsoleEntry::Error, "Unknown continue trigger!!");
    } else if (trigger != CLICK_BOOSTER) {
        RunningTutorial::Instance().isWaitingPlayerInput = true;
    }
    // Never within the call that shows the step.
    co_await NextFrame();
    // A booster's button is no tile input, so the selection itself is watched instead of the flag.
    if (trigger == CLICK_BOOSTER) {
        co_await WaitUntil([] { return IngameBoosterHandler::SelectedIngameBooster() != nullptr; });
    } else if (trigger != CLICK_SKIP) {
        co_await WaitUntil([] { return !IsWaitingPlayerInput(); });
    }

    const bool isMove = trigger == MATCH || trigger == USE_BOOSTER;
    // HideStep doesn't touch the order of the buttons, so it is put back here.
    if (isMove || trigger == CLICK_BOOSTER) MaskHandler::UpdateBoosterOrderInLayerToDefault();
    HideStep();
    if (isMove) {
        // No further move is let in until the next step decides anew.
        SetCanPlay(false);
        // Started but not awaited, so the dimming fades while the board moves.
        StartRoutine(masks->ToggleMaskBackground(false));
        co_await CoWaitForBoardReady();
    }
    // Cleared before the next step for the same reason as in StartTutorial: the routine must not
    // stop itself.
    waitPlayerInputRoutine = 0;
    ShowNextTutorialInfo();
}

Task<> TutorialPopup::CoWaitForBoardReady() {
    Debugger::Assert(PlayerInfo::TryToGetGameController() != nullptr, "Error : Game is NOT playing");
    // Taken before the merge, so the time limit below counts the merge as well.
    const double start = FrameLoop::Current().Time();
    co_await WaitUntil([this] { return !tutoParam.gameView || !tutoParam.gameView->IsMergeAnimating(); });
    // A tap on a lit blocker moves nothing.
    co_await WaitUntil([start] { return !IsBoardAtRest() || FrameLoop::Current().Time() - start > 1; });
    // Makes sense only after the wait above, as the board may still be at rest when the input has
    // just come.
    co_await WaitUntil(IsBoardAtRest);
}

// -- the player

void TutorialPopup::OnOneTileInput() {
    // Now, for the move is about to give them layers of its own.
    if (std::exchange(RunningTutorial::Instance().isWaitingPlayerInput, false)) masks->LowerPieces();
}

void TutorialPopup::OnTwoTileInput(const board::Tile& a, const board::Tile& b) {
    // Any other pair leaves the step waiting.
    if (CanSwapTile(a, b)) OnOneTileInput();
}

void TutorialPopup::OnUseBooster(board::Tile& tile, const board::Ability&) {
    if (!CurrentStepEndsBy(TutorialTrigger::USE_BOOSTER)) return;
    // A step without a cell takes the booster on any tile, since the tile is then compared with
    // itself. With the cell (4, 4), one used on (4, 5) doesn't end the step.
    if (CurrentStep()->AnimationCell().value_or(CellOf(tile)) == CellOf(tile)) OnOneTileInput();
}

void TutorialPopup::OnClickObject() {
    // Where a click can't continue the step, it skips the whole tutorial.
    CanClickContinue(CurrentStep()) ? ShowNextTutorial() : OnClickSkip();
}

void TutorialPopup::OnEscape() {
    if (CanEscape()) OnClickSkip();
}

void TutorialPopup::OnClickSkip() {
    // Keeps a second click during the fade from giving the boosters again.
    if (isClosing) return;
    TryAddReadyBooster();
    QuitTutorial();
}

std::vector<DeveloperAction> TutorialPopup::DeveloperActions() {
    return {{"S", "튜토리얼 Next", "", [this] { ShowNextTutorial(); }}};
}

// -- closing

void TutorialPopup::EachFrame() {
    // Watches a PLAY tutorial for the end of its play, which can come in the middle of a step.
    const PlayPage* const page = PlayPage::Instance();
    if (isClosing || tutoParam.type != Tutorial::Type::PLAY || !page) return;
    if (page->IsRunning() && !playToken.IsCancelled()) return;
    // The board will not be ready again.
    CustomPlayGameController* const play = page->Controller();
    const bool isDecided =
        play && play->CanPlay() &&
        (play->IsMissionCompleted() || play->GetCurrentStateIndex() == GameStateIndex::FAIL);
    // A play that was won or lost counts the tutorial as cleared; one that ended otherwise
    // doesn't.
    isDecided ? QuitTutorial() : CutOff();
}

void TutorialPopup::HideStep() {
    masks->ResetAllMasks();
    pointer->StopAnimation();
    textBox->Hide();
}

void TutorialPopup::QuitTutorial() {
    TutorialManager::SetTutorialCleared(*RunningTutorial::Instance().tutorial);
    CutOff();
}

void TutorialPopup::CutOff() {
    // Set first: from here on EachFrame, ShowNextTutorial and OnClickSkip do nothing, so the popup
    // isn't closed twice.
    isClosing = true;
    SetCanPlay(false);
    StopRoutine(std::exchange(waitPlayerInputRoutine, 0));
    HideStep();
    StartRoutine(CloseAfter(masks->ToggleMaskBackground(false)));
}

Task<> TutorialPopup::CloseAfter(Task<> fading) {
    co_await fading;
    co_await NextFrame();
    // The level's own popups may have opened above it.
    co_await PopupManager::WaitWhileChanging();
    // By name, as this popup need not be the top one.
    PopupManager::CloseByName(Name);
}

void TutorialPopup::OnWillLeave() {
    BasePopupHandler::OnWillLeave();
    // The popup may leave without CutOff, so its clean-up is repeated here.
    isClosing = true;
    StopRoutine(std::exchange(waitPlayerInputRoutine, 0));
    HideStep();
    masks->Close();
    // Left false, CanPlay would go on refusing play after the tutorial.
    SetCanPlay(true);
    if (!RunningTutorial::Instance().tutorial) return;
    LogHelper::SendActionEvent(LogHelper::ActionCampaign::COMPLETE_TUTORIAL);
    // The index counts from 0, so these are the first six levels.
    if (tutoParam.levelIndex <= 5) LogHelper::SendLog(Define::EndTutorialLog(tutoParam.levelIndex));
}

void TutorialPopup::WhenDisabled() {
    oneTileInput.Cancel();
    twoTileInput.Cancel();
    RunningTutorial& running = RunningTutorial::Instance();
    running.isProcessingTutorial = running.isWaitingPlayerInput = false;
    PlayPage* const page = PlayPage::Instance();
    if (!page) return;
    page->Subject().UnsubscribeSubjectSpecific<IPlayPageEvent>(*this);
    // Disabled without closing, the popup leaves the buttons alone.
    if (!isClosing) return;
    // The buttons and their dimming have held still for the tutorial.
    if (const IngameBoosterHandler* const selected = IngameBoosterHandler::SelectedIngameBooster()) {
        // A booster that is still selected gets its mask; otherwise the buttons go back to their
        // default order.
        MaskHandler::ToggleBoosterMask(selected->BoosterType());
    } else {
        MaskHandler::UpdateBoosterOrderInLayerToDefault();
    }
}

void TutorialPopup::Describe(Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("textBox", textBox)
        .Add("masks", masks)
        .Add("pointer", pointer)
        .Operation("ShowNextTutorial", [this] { ShowNextTutorial(); })
        .Operation("OnClickSkip", [this] { OnClickSkip(); });
}

}  // namespace game
