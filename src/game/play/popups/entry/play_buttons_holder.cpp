/*
 * Turns a tap on a play button into the result that its popup closes with. The normal button
 * checks for a life, the video button waits for the video, and an event's button does neither; all
 * end in ClosePopupWithPlayButtonResult. No level is started here: the result carries the decision
 * and the level index.
 */
#include "game/play/popups/entry/play_buttons_holder.h"

#include "engine/scene/fields.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/board/setup/game_parameters_manager.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/meta/home/progress/level_informer.h"
#include "game/meta/popups/stores/heart_store_popup.h"
#include "game/meta/shop/video/reward_video_ads.h"
#include "game/ui/play_button_result.h"
#include "ui/popup/popup_manager.h"

namespace game {
namespace {

// While he was away, unlimited time may have run out. What had chosen itself by that would cost him one now.
void RefreshBoosters() {
    for (const BoosterInfo& booster : BoosterData::ReadyBoosterInfoValues())
        booster.UpdateHandler();
}

}  // namespace

void PlayButtonAnswer::ClosePopupWithPlayButtonResult(bool goToLevel) {
    if (goToLevel) {
        // The handlers are updated first, so that a booster whose unlimited time has run out can
        // drop its own choice before the free ones are kept.
        RefreshBoosters();
        BoosterData::KeepFreeReadyBoosters();
    }
    ui::PopupManager::Close(PlayButtonResult{goToLevel, LevelInformer::LevelIndexToPlayThisTime()});
}

void PlayButtonsHolder::UpdateButtons(int) {
    normalRoot->SetActive(true);
    videoRoot->SetActive(false);
}

void PlayButtonsHolder::OnClickPlay() {
    // This only asks whether a life could be used; none is taken here. With the heart system off,
    // the question is skipped.
    if (GameParametersManager::Instance().useHeartSystem && !HeartManager::Instance().CanUseHeart(1))
        return foundation::ApplicationScope().Run(ShowHeartStorePopup());
    Play();
}

engine::Task<> PlayButtonsHolder::ShowHeartStorePopup() {
    // The store needs a popup to work with, so without a current one the tap has no effect.
    if (auto* const popup = ui::PopupManager::CurrentPopup<ui::BasePopupHandler>())
        co_await HeartStorePopup::Show(popup);
}

void PlayButtonsHolder::OnClickPlayAd() {
    StartRoutine(PlayAfterVideo());
}

engine::Task<> PlayButtonsHolder::PlayAfterVideo() {
    const bool isWatched = co_await RewardVideoAds::ShowVideoAd("fail");
    // A video that wasn't watched to its reward gives no booster and starts nothing, and the popup
    // stays open.
    if (!isWatched) co_return;
    BoosterData::GiveRandomFreeBooster("fail", Earned::ByAd);
    // Calls Play and not OnClickPlay, so no life is asked for after a video. The booster is given
    // before, while the popup is still open.
    Play();
}

void PlayButtonsHolder::Describe(engine::Fields& fields) {
    fields.Add("normalRoot", normalRoot)
        .Add("videoRoot", videoRoot)
        .Operation("OnClickPlay", [this] { OnClickPlay(); })
        .Operation("OnClickPlayAd", [this] { OnClickPlayAd(); });
}

void EventPopupPlayButtonHolder::OnClickPlay() {
    ClosePopupWithPlayButtonResult(true);
}

void EventPopupPlayButtonHolder::Describe(engine::Fields& fields) {
    fields.Operation("OnClickPlay", [this] { OnClickPlay(); });
}

}  // namespace game
