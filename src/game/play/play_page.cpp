/*
 * Drives a play from frame to frame and links the board's controller with touches, hints,
 * boosters, popups and logs. All that belongs to one attempt hangs on play, which may be empty, so
 * the methods that can be called at any time test it first. EachFrame sets the order: score,
 * hints, controller, touches, and last the highlight of a recommended booster. A used booster
 * takes its own path through UseBooster, which informs the listeners, spends it, logs it and waits
 * for its effect. The current page is found through a singleton, which also remembers whether a
 * level was played in this session.
 */
#include "game/play/play_page.h"

#include "engine/core/application.h"
#include "engine/core/tasks/waits.h"
#include "engine/graphics/texture.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene.h"
#include "foundation/diagnostics/guard.h"
#include "foundation/diagnostics/singleton.h"
#include "game/board/progress/data_set_manager.h"
#include "game/board/progress/level_download_helper.h"
#include "game/board/setup/custom_game_initializer.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/economy/boosters/booster_unlock_manager.h"
#include "game/meta/events/core/collect_event_controller.h"
#include "game/meta/home/progress/contents_open_helper.h"
#include "game/meta/tutorials/level/tutorial_manager.h"
#include "game/meta/tutorials/level/tutorial_popup.h"
#include "game/play/boosters/booster_mask_handler.h"
#include "game/play/boosters/ingame_booster_handler.h"
#include "game/play/continues/move_badges.h"
#include "game/play/hud/score_gauge.h"
#include "game/play/hud/setting_play_scene_handler.h"
#include "game/play/page/booster_recommendation.h"
#include "game/play/page/play.h"
#include "game/play/page/play_page_skin.h"
#include "game/play/play_page_event.h"
#include "game/play/popups/entry/booster_holder.h"
#include "game/play/theme/theme_helper.h"
#include "game/views/play/custom_play_game_view.h"
#include "game/views/play/moves_panel.h"
#include "ui/effects/click_sound.h"
#include "ui/lock/screen_lock.h"
#include "ui/popup/popup_manager.h"

namespace game {

using namespace engine;
using ui::PopupManager;

namespace {

// Lives longer than a single page, as the session flag has to last from one visit to the next.
// WhenCreated enters the page here, and callers of Instance have to expect null when there is
// none.
struct PlayPageState : foundation::Singleton<PlayPageState> {
    Handle<PlayPage> instance;
    bool hasPlayedThisSession = false;
};

// On the level that brings it in, a booster costs nothing.
std::string LoggedIdOf(const IngameBoosterInfo& booster, int levelIndex) {
    std::string id = booster.inventoryItemId;
    if (!BoosterUnlockManager::IsFreeUnlockBoosterType(levelIndex, booster.boosterType)) return id;
    constexpr std::string_view prefix = "item_";
    // The prefix is exchanged, not added to: "item_hammer" becomes "infinity_hammer", and an id
    // without the prefix, such as "hammer", becomes the same.
    return "infinity_" + (id.starts_with(prefix) ? id.substr(prefix.size()) : id);
}

}  // namespace

// The constructor and destructor are defined here because Play is a complete type only after
// play.h, which itself includes the page's header.
PlayPage::PlayPage() = default;
PlayPage::~PlayPage() = default;

PlayPage* PlayPage::Instance() {
    return PlayPageState::Instance().instance.Get();
}

bool PlayPage::IsLevelOpen() {
    // A level stays open after its end until the result has been reported, so this can be true
    // when IsRunning is already false.
    return Instance() && Instance()->play && !Instance()->play->isReported;
}

bool PlayPage::HasPlayedThisSession() {
    return PlayPageState::Instance().hasPlayedThisSession;
}

void PlayPage::SetHasPlayedThisSession(bool hasPlayed) {
    PlayPageState::Instance().hasPlayedThisSession = hasPlayed;
}

CustomPlayGameController* PlayPage::Controller() const {
    return play ? &play->controller : nullptr;
}

TouchHandler* PlayPage::TouchHandler() const {
    return play ? &play->touchHandler : nullptr;
}

SceneObject& PlayPage::GetMoveTextTransform() const {
    return gameView->MovesPanel().MoveLeftTransform();
}

bool PlayPage::IsRunning() const {
    return play && !play->isGameEnd && play->controller.CanPlay();
}

bool PlayPage::IsWaitingForPlayer() const {
    // Stricter than IsRunning: the board must have come to rest in READY and its input must not be
    // locked.
    return IsRunning() && play->controller.GetCurrentStateIndex() == board::GameStateIndex::READY &&
           !play->controller.IsLockedInput();
}

void PlayPage::Run(Task<> task) {
    // The scope belongs to the play, so a task cannot carry over into the next attempt. Without a
    // play the task is let go.
    if (play) play->tasks->Run(std::move(task));
}

// -- the page's life

void PlayPage::WhenCreated() {
    PlayPageState::Instance().instance = this;
    initializer = std::make_shared<const CustomGameInitializer>();
    // Both callbacks capture this, so what the two calls return is kept in members of the page.
    pausing = Application::OnPause([this](bool isPaused) { OnApplicationPause(isPaused); });
    focusing = Application::OnFocus([this](bool isFocused) {
        // Only the loss of focus matters, and only in a running play that a person controls. While
        // popups are changing, the settings are not opened on top of them.
        if (isFocused || !IsRunning() || param.isSolver || PopupManager::IsChanging()) return;
        // A tutorial waits anyway, and would lie over the settings.
        if (TutorialPopup::IsProcessingTutorial()) return;
        // Comes before the settings open, so that no booster is still being aimed behind them.
        IngameBoosterHandler::DeselectPlayBooster();
        settingPlayScene->OnPause();
    });
}

void PlayPage::OnWillLeave() {
    selectingBooster.Cancel();
    PopupManager::CloseByName(TutorialPopup::Name);
    SetHasPlayedThisSession(true);
    // An event that this level has unlocked opens only while one of its periods runs.
    CollectEventController::CheckAndResetEvents();
    ContentsOpenHelper::CheckContentsOpened();
}

void PlayPage::OnApplicationPause(bool isPaused) {
    // Until the level is won a pause is logged as a quit, since the system may end a paused
    // application without further notice. After the win, the stored result is logged instead.
    if (isPaused && play) LogHelper::OnApplicationPause(play->win.value_or(QuitResult()), play->controller);
}

void PlayPage::Describe(Fields& fields) {
    fields.Add("gameView", gameView)
        .Add("skin", skin)
        .Add("settingPlayScene", settingPlayScene)
        .Add("boosterHolder", boosterHolder)
        .Add("boosterMask", boosterMask)
        .Add("adBadgeHolder", adBadgeHolder)
        .Add("scoreGauge", scoreGauge)
        .Add("tapToSkipButton", tapToSkipButton)
        .Operation("OnClickTapToSkip", [this] { OnClickTapToSkip(); });
}

// -- a frame

void PlayPage::EachFrame() {
    if (!play) return;
    // Stands before the test of CanPlay, so that the gauge follows the score even when the board
    // takes no more moves.
    scoreGauge->SetScore(play->controller.Score());
    if (!play->controller.CanPlay()) return;
    // UpdateHints uses the play without testing it, so it has to stay ahead of the controller's
    // update. HandleTouch and RatePlayBooster test it again, as the play may be gone by then.
    UpdateHints();
    play->controller.Update();
    HandleTouch();
    RatePlayBooster();
}

bool PlayPage::CanTouchBoard() const {
    // A tutorial is the only popup that may lie over a playable board, and only while it allows
    // playing. With no popup at all the board counts as uncovered.
    const bool isUncovered = PopupManager::CurrentPopup<TutorialPopup>() ? TutorialPopup::CanPlay()
                                                                         : !PopupManager::CurrentPopup();
    return IsRunning() && !ui::ScreenLock::IsLock() && !ui::ScreenMultiLock::IsLock() &&
           !PopupManager::IsChanging() && isUncovered && !settingPlayScene->IsSettingOn();
}

void PlayPage::HandleTouch() {
    if (CanTouchBoard()) {
        play->touchHandler.Update(BoosterData::IngameBoosterAbility());
    } else if (play) {
        // The touch handler is told even when touches do not count, so that it is not left holding
        // a touch that began before the board was covered.
        play->touchHandler.Ignore();
    }
}

void PlayPage::UpdateHints() {
    // One failed condition is enough to reset the hints: a finger on the screen, a selected
    // booster, a tutorial or a board in motion.
    const bool isIdle = IsWaitingForPlayer() && CanTouchBoard() && !BoosterData::IngameBoosterAbility() &&
                        !TutorialPopup::IsProcessingTutorial() && GetScene().Input().Touches().empty();
    if (isIdle) {
        play->hints->Update(play->controller, *gameView);
    } else {
        play->hints->Reset();
    }
}

void PlayPage::OnEscape() {
    // With a booster selected, escape only lets it go, since a click on a selected button
    // deselects it. The next press brings the quit popup.
    if (auto* const selected = IngameBoosterHandler::SelectedIngameBooster()) {
        ui::PlayClick();
        return selected->OnClickBooster();
    }
    ShowQuitPopup();
}

void PlayPage::OnMove() {
    for (IPlayPageEvent& listener : subject.GetSubject<IPlayPageEvent>())
        listener.OnMoveSpent();
}

void PlayPage::OnShuffle() {
    for (IPlayPageEvent& listener : subject.GetSubject<IPlayPageEvent>())
        listener.OnBoardShuffled();
}

// -- boosters

Task<> PlayPage::UseBooster(CustomPlayGameView& view, const board::Ability& ability,
                            std::vector<board::Tile*> tiles) {
    // The listeners hear of the booster before it is spent. The first tile is the one they are
    // told, so the list must not be empty.
    for (IPlayPageEvent& listener : subject.GetSubject<IPlayPageEvent>())
        listener.OnUseBooster(*tiles.front(), ability);
    Task<> striking = IngameBoosterHandler::ConsumeBooster(&ability, view, tiles);
    // It is spent by now, and the play may end while its tool is in the air.
    if (const IngameBoosterInfo* const booster = BoosterData::GetIngameBoosterInfo(&ability))
        LogHelper::SendUseLog(LoggedIdOf(*booster, LevelIndex()), 1, "playscene");
    co_await striking;
    OnBoosterChanged();
}

void PlayPage::OnBoosterChanged() {
    DrawSelectedAbility();
    // UseBooster gets here after waiting for the strike, and the play may have ended meanwhile.
    if (play) play->touchHandler.OnBoosterChanged();
}

Task<> PlayPage::CancelBooster() {
    co_await FrameAfterThis();
    // The selection is looked up after the wait and not before: the board may have used the
    // booster on the same tap, and then there is nothing left to cancel.
    if (auto* const selected = IngameBoosterHandler::SelectedIngameBooster()) selected->OnClickBooster();
}

// May only be called while there is a play. On a level with a play tutorial the recommendation
// keeps its initial NONE, which switches RatePlayBooster off.
void PlayPage::CalculateRecommendedBoosterButton() {
    // A level that teaches something suggests nothing besides.
    if (!TutorialManager::GetTutorial(LevelIndex(), Tutorial::Type::PLAY))
        play->recommendedBooster = GetRecommendedBooster(play->controller.Missions());
}

void PlayPage::RatePlayBooster() {
    // The highlight is also that of a selected button.
    if (!play || play->recommendedBooster == BoosterType::NONE || BoosterData::IngameBoosterAbility()) return;
    // The cast gives null for a missing button as well as for one of another kind, and both are
    // passed over below.
    auto* const button =
        dynamic_cast<IngameBoosterHandler*>(BoosterData::GetBoosterButton(play->recommendedBooster));
    // A free one is lit all the time.
    if (!button || button->IsBoosterInfinityOnNow()) return;
    // Set anew each frame in both directions, so the highlight also goes out. It is lit with 3
    // moves and 2 goals left, and if continuing brings the moves to 8, it ends.
    button->SetSelectAnimation(IsRunning() && IsTimeToRecommendBooster(play->controller) &&
                               BoosterData::IsBoosterUsable(play->recommendedBooster, LevelIndex()));
}

// -- what the view asks

void PlayPage::SetBottomUI(bool useRainbow) {
    settingPlayScene->SetDrawRootLayer(useRainbow);
    skin->SetBottomUI(useRainbow);
}

const Theme* PlayPage::CurrentTheme() const {
    // The theme stays with ThemeHelper; the caller gets a pointer to look at, not to delete.
    return &ThemeHelper::GetTheme(LevelIndex());
}

SpriteRef PlayPage::GetMaskSprite() const {
    // A level from the editor has a shape of its own.
    if (param.fromEdit) return {};
    return foundation::Guard("GetMaskSprite", [this]() -> SpriteRef {
        // Masks are filed by level number, so index 0 asks for 1. The player's current set is
        // tried first and the master set second; a level with a mask in neither gets a null
        // sprite.
        auto png = LevelDownloadHelper::LoadLevelMask(DataSetManager::GetPostfix(), LevelIndex() + 1);
        if (!png) png = LevelDownloadHelper::LoadLevelMask(DataSetManager::MasterSetName, LevelIndex() + 1);
        return png ? MakeSprite("level mask", Texture::FromPng(*png), 0.5f) : nullptr;
    });
}

}  // namespace game
