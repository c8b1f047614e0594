#include "game/play/popups/losses/quit_popup.h"

#include "engine/core/frame_loop.h"
#include "engine/motion/animator.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "game/board/setup/game_parameters_manager.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/play/boosters/ingame_booster_handler.h"
#include "game/play/popups/losses/fail_info.h"
#include "game/ui/widgets/animator_constant.h"
#include "ui/popup/popup_manager.h"

namespace game {

void QuitPopupDepthHandler::SetFirstView() {
    const bool isLifeAtStake =
        GameParametersManager::Instance().useHeartSystem && !HeartManager::Instance().IsInfiniteHeart();
    goBrokenHeart->SetActive(isLifeAtStake);
    goInfiniteHeart->SetActive(!isLifeAtStake);
    descText->SetText(isLifeAtStake ? "If you exit the level,\nyou will lose it!"
                                    : "Do you really want\nto exit?");
    if (HeartManager::Instance().IsInfiniteHeart()) StartRoutine(ShowTheLifeOnceItIsAtStake());
}

// The unlimited time may run out while he thinks it over.
engine::Task<> QuitPopupDepthHandler::ShowTheLifeOnceItIsAtStake() {
    while (HeartManager::Instance().IsInfiniteHeart())
        co_await engine::Delay(0.2);
    if (CurrentDepth() == 1) SetFirstView();
}

bool QuitPopupDepthHandler::CanShowSecondView() const {
    return failInfoHolder->CanShowEventCollectInfo();
}

void QuitPopupDepthHandler::SetSecondView() {
    failInfoHolder->Setup(HeartEntry::Hidden);
}

void QuitPopupDepthHandler::PlayAppearAnim() {
    depthAnimator->PlayFromStart(AnimatorConstant::NumDict.at(CurrentDepth()));
}

void QuitPopupDepthHandler::Describe(engine::Fields& fields) {
    BasePenaltyPopupDepthHandler::Describe(fields);
    fields.Add("goBrokenHeart", goBrokenHeart)
        .Add("goInfiniteHeart", goInfiniteHeart)
        .Add("descText", descText);
}

engine::Task<bool> QuitPopup::ShowAsync() {
    return ui::PopupManager::ShowAsync<bool>("QuitPopup");
}

void QuitPopup::OnWillEnter(const ui::AnyValue& param) {
    ThemedPopup::OnWillEnter(param);
    ApplyTheme(ThemeOfRunningLevel());
    depthHandler->Init();
    IngameBoosterHandler::DeselectPlayBooster();
}

void QuitPopup::OnClickQuit() {
    if (!depthHandler->TrySetNextView()) ui::PopupManager::Close(true);
}

void QuitPopup::Describe(engine::Fields& fields) {
    ThemedPopup::Describe(fields);
    fields.Add("depthHandler", depthHandler)
        .Operation("OnClickQuit", [this] { OnClickQuit(); })
        .Operation("OnClickPlayOn", [] { ui::PopupManager::Close(false); });
}

}  // namespace game
