/*
 * Takes the play page from its parameters to a running level. OnWillEnter keeps the parameters and
 * dresses the page. StartWithAnimation has StartGame build a fresh Play, load the level into its
 * controller and only then tell listeners, gauge and logs; when that worked, the board slides in.
 * The controller's own StartGame comes last, after the slide, next to the start boosters or a
 * tutorial. These steps share the one `play` object, so InitializeController has to come before
 * anything that touches the controller.
 */
#include "board/level/binary/record_serialization_manager.h"
#include "board/level/json/json_serialization_manager.h"
#include "engine/core/tasks/waits.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/scene.h"
#include "foundation/diagnostics/debugger.h"
#include "game/board/progress/level_counts.h"
#include "game/board/progress/player_info.h"
#include "game/board/setup/define.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/economy/boosters/booster_unlock_manager.h"
#include "game/meta/events/basket/picnic_basket_manager.h"
#include "game/meta/events/treats/vuzez_ariro_tutorials.h"
#include "game/meta/popups/stores/booster_store_unlock_popup.h"
#include "game/meta/tutorials/level/tutorial_manager.h"
#include "game/meta/tutorials/level/tutorial_popup.h"
#include "game/play/boosters/booster_mask_handler.h"
#include "game/play/boosters/ingame_booster_handler.h"
#include "game/play/continues/move_badges.h"
#include "game/play/hud/score_gauge.h"
#include "game/play/level_data_loader.h"
#include "game/play/page/level_reports.h"
#include "game/play/page/play.h"
#include "game/play/page/play_page_skin.h"
#include "game/play/page/start_boosters.h"
#include "game/play/play_page.h"
#include "game/play/play_page_event.h"
#include "game/play/popups/entry/booster_holder.h"
#include "game/play/records/kestrune_play_log_sender.h"
#include "game/views/play/custom_play_game_view.h"
#include "resources/sound/qj_sound_helper.h"
#include "ui/page/page_manager.h"
#include "ui/popup/popup_manager.h"
#include "ui/toast/toast_message_system.h"

#include <cmath>

#include <fmt/format.h>

namespace game {

using namespace engine;

// What is wrong with the level, if anything.
static std::optional<std::string> LoadInto(board::GameController& controller, const PlayPageParam& param) {
    // Bytes win over a string, and a string over the asset. With both empty, the level is looked
    // up by levelIndex.
    if (param.levelBytes.empty() && !param.levelString.empty()) {
        const auto loaded = board::JsonSerializationManager::Load(controller, param.levelString);
        return loaded.HasError() ? std::optional(loaded.message) : std::nullopt;
    }
    // An empty optional can only come from the asset lookup. Bytes that were passed in go straight
    // to the loader, which judges them.
    const std::optional<std::string> level =
        param.levelBytes.empty() ? LevelDataLoader::LoadBinaryAsset(param.levelIndex) : param.levelBytes;
    if (!level) return "there is no such level";
    const auto loaded = board::RecordSerializationManager::Load(controller, *level);
    return loaded.HasError() ? std::optional(loaded.message) : std::nullopt;
}

void PlayPage::OnWillEnter(const ui::AnyValue& given) {
    try {
        // A value of another type, or none, leaves the earlier param in place, so the page then
        // keeps the level it had.
        if (const auto* const newParam = given.As<PlayPageParam>()) param = *newParam;
        SetUpUI();
        SetBottomUI(false);
        DrawSelectedAbility();
        // The callback holds a bare pointer to this page, so the subscription must not outlive it.
        // Its handle is kept in selectingBooster.
        selectingBooster = IngameBoosterHandler::OnSelectPlayBooster().Add([this] { OnBoosterChanged(); });
    } catch (const std::exception& error) {
        foundation::Debugger::Critical({"play", "PlayPage", "OnWillEnter", "Fail OnWillEnter", error.what()});
    }
}

void PlayPage::SetUpUI() {
    skin->SetUp(LevelIndex(), *CurrentTheme());
    // Keep, because Clear would empty the list of ready boosters that were picked before the page
    // opened.
    boosterHolder->UpdateBoosters(LevelIndex(), *CurrentTheme(), Selection::Keep);
}

void PlayPage::SetTopUILayer(const std::string& layerName) {
    gameView->SetTopUILayer(layerName);
    gameView->SetMainCharaterLayer(layerName);
}

void PlayPage::DrawSelectedAbility() {
    // The mask and the layer change together: with a booster selected, the top UI and the main
    // character move to "Canvas", and without one both return to "GameFront".
    const BoosterType selected = BoosterData::GetIngameBoosterTypeFromSelectedAbilities();
    if (selected == BoosterType::NONE) {
        boosterMask->Hide();
    } else {
        boosterMask->Setup(selected);
    }
    SetTopUILayer(selected == BoosterType::NONE ? "GameFront" : "Canvas");
}

void PlayPage::StartWithAnimation() {
    // The animation ends by starting the controller, so it may only run on a loaded level. After a
    // failed load the game is closed and the page is being left.
    if (StartGame()) Run(ShowBoardStartAnim());
}

bool PlayPage::StartGame() {
    // Comes first, so that an earlier play is ended before InitializeController puts a new one in
    // its place.
    CloseGame();
    InitializeController();
    if (!LoadGameData()) return false;
    // Listeners are called only after a successful load, so the controller they get already holds
    // the level.
    for (IPlayPageEvent& listener : subject.GetSubject<IPlayPageEvent>())
        listener.OnLevelLoaded(play->controller);

    LevelReports::ReportStart(LevelIndex());
    // Has to come before the gauge and the start log are given the controller, since a solver's
    // play may get extra moves here. It also plays without music.
    if (param.isSolver) {
        InitializeSolver();
    } else {
        resources::QJSoundHelper::PlayBGM("bgm_play");
    }
    CustomPlayGameController& controller = play->controller;
    scoreGauge->Initialize(controller);
    CalculateRecommendedBoosterButton();
    KestrunePlayLogSender::StartLevel(LevelIndex());
    LogHelper::OnStartGame(param, controller);
    if (LevelIndex() < Define::LevelsWithOwnLogs) LogHelper::SendLog(Define::EnterLevelLog(LevelIndex()));
    // Tries from the editor and by the solver are not the player's own, so they leave his highest
    // attempt alone.
    if (!param.fromEdit && !param.isSolver) PlayerInfo::SetHighestAttempt(LevelIndex());
    return true;
}

void PlayPage::InitializeController() {
    play = std::make_unique<Play>(*this,
                                  board::PlayGameController::Options{.view = gameView, .seed = param.seed});
    CustomPlayGameController& controller = play->controller;
    // PlayerInfo gets a plain pointer, while `play` owns the controller. Popups such as
    // ReadyRibbonPopup and MissionsHolder find the running play this way.
    PlayerInfo::SetGameController(&controller);
    LevelReports::JoinEvents(param, controller);
    gameView->Initialize(controller, *this);
    // Runs on a controller that has no level yet: LoadGameData follows only after
    // InitializeController has returned.
    controller.CalculateDynamicDifficulty(FailCount::Get(LevelIndex()), PicnicBasketCount());
    SetTopUILayer("GameFront");
    adBadgeHolder->SetView();
}

int PlayPage::PicnicBasketCount() const {
    return PicnicBasketManager::Instance().PicnicBasketCount();
}

// On a problem this does the whole retreat itself: log, close, toast, change of page. The false
// only tells StartGame to stop before anything is reported as started.
bool PlayPage::LoadGameData() {
    const std::optional<std::string> problem = LoadInto(play->controller, param);
    if (!problem) return true;
    // Level indices count from zero, so index 0 is logged as level 1.
    foundation::Debugger::Critical({"play", fmt::format("level {}", LevelIndex() + 1), *problem});
    CloseGame();
    ui::ToastMessageSystem::Instance().ShowMessage("This level can't be opened.");
    LeaveFor(param.fromEdit ? "EditPage" : "MainPage");
    return false;
}

void PlayPage::InitializeSolver() {
    // Turns the multiplier into whole tenths above one. A multiplier of 1.3 gives 13 - 10 = 3, and
    // a level of 25 moves gets 3 * 25 / 10 = 7 more. Rounding first matters, as a product just
    // below 13 would otherwise be cut to 12. At 1.0 or less nothing is added or taken away.
    const int extraTenths = static_cast<int>(std::nearbyint(param.allowedMoveMultiplier * 10)) - 10;
    if (extraTenths > 0) play->controller.AddAllowedMove(extraTenths * play->controller.AllowedMove() / 10);
    for (IPlayPageEvent& listener : subject.GetSubject<IPlayPageEvent>())
        listener.OnStartGame(LevelIndex());
}

Task<> PlayPage::ShowBoardStartAnim() {
    skin->ShowUIAnimation();
    // Kept in a member, so that the slide can be reached from outside this coroutine while it is
    // awaited.
    boardSlide = ShowBoardAnimation();
    co_await boardSlide;
    ShowReadyRibbonAndAfterProcess();
}

Tween PlayPage::ShowBoardAnimation() {
    SceneObject& board = gameView->Object();
    // The board is moved one screen width to the right at once, so it is already out of sight
    // during the delay. With 0.4 seconds of delay and 0.4 of motion, the awaiting coroutine goes
    // on after about 0.8 seconds.
    board.SetLocalPosition(CustomPlayGameView::restPosition + Vec3{GetScene().Screen().World().width, 0, 0});
    return MoveLocal(board, CustomPlayGameView::restPosition, 0.4).SetDelay(0.4).SetEase(Ease::OutBack, 1);
}

void PlayPage::ShowReadyRibbonAndAfterProcess() {
    CheckAndShowFreeUnlockBooster();
    const bool hasTutorial = TutorialManager::CanShowTutorial(LevelIndex(), Tutorial::Type::PLAY);
    if (hasTutorial) {
        // The tutorial is queued right here, and the boosters wait for its end in a task of their
        // own. The controller below starts without waiting for either.
        Run(StartBoostersAfterTutorialAsync(StartTutorial()));
    } else {
        // Only now, so that a play that is left on its way in costs none.
        ApplyStartBoosters();
    }
    play->controller.StartGame();
    // One lesson at a time: the event's stays due for the next level.
    if (!param.isSolver && !hasTutorial) Run(VuzezAriroPlayTutorialPopup::CheckVuzezAriroPlayTutorial(*this));
}

// Reached on one of two paths for a start, not on both: directly when there is no tutorial, or
// from StartBoostersAfterTutorialAsync. Taking both would apply the boosters twice.
void PlayPage::ApplyStartBoosters() {
    ApplyReadyBoosters(play->controller);
    ApplyPicnicBasketBoosters(play->controller);
}

Task<ui::AnyValue> PlayPage::StartTutorial() {
    return ui::PopupManager::QueueAsync(TutorialPopup::Name,
                                        TutorialPopupParameter{LevelIndex(), Tutorial::Type::PLAY, gameView});
}

// Their pieces would spoil the board that the tutorial speaks of.
Task<> PlayPage::StartBoostersAfterTutorialAsync(Task<ui::AnyValue> tutorial) {
    co_await tutorial;
    // It also closes when the level is over or the page is left, and then nothing is to be spent.
    co_await WaitUntil([this] { return IsWaitingForPlayer() && !ui::PageManager::IsChanging(); });
    ApplyStartBoosters();
    // The controller was waiting for the player when the boosters changed the board, so no move of
    // his leads on to AFTER_PLAY. The state is therefore pushed by hand.
    play->controller.PushState(board::GameStateIndex::AFTER_PLAY, board::AfterPlayParam{.timePaused = true});
}

void PlayPage::CheckAndShowFreeUnlockBooster() {
    const BoosterType type = BoosterUnlockManager::GetFreeUnlockBoosterType(LevelIndex());
    if (type == BoosterType::NONE) return;
    BoosterData::CheckAndGiveFirstIngameBooster(type);
    // Only the popup is held back here. The call above has been made by then, for the solver and
    // for a player who had his free booster before, too.
    if (BoosterUnlockManager::DidReceivedFreeUnlockBooster(type) || param.isSolver) return;
    ui::PopupManager::Queue(BoosterStoreUnlockPopup::Name,
                            BoosterItemInfo{{type}, BoosterData::GetBoosterInventoryItem(type), true});
}

}  // namespace game
