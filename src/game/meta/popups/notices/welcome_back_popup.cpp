/*
 * Offers a gift to a player who returns after some days. CanShowWelcomeBackPopup compares the last
 * online login with the present, entering renews that login date and draws the rewards, and
 * claiming closes the popup with them as its answer. The same Rewards list feeds both the drawers
 * and the answer, so what is shown matches what is given.
 */
#include "game/meta/popups/notices/welcome_back_popup.h"

#include "engine/scene/fields.h"
#include "game/board/progress/player_info.h"
#include "game/board/setup/define.h"
#include "game/meta/economy/last_online_login.h"
#include "game/meta/economy/rewards/reward_param.h"
#include "game/meta/popups/notices/notice_popups.h"
#include "game/ui/rewards/reward_drawer.h"
#include "platform/time/server_time_manager.h"
#include "platform/time/utility/timer_manager.h"
#include "ui/popup/popup_manager.h"

#include <chrono>

namespace game {

bool WelcomeBackPopup::CanShowWelcomeBackPopup() {
    using platform::ServerTimeManager, platform::TimeBase;
    const engine::DateTime lastLogin = PlayerInfo::LastOnlineLoginDate();
    // A default date means that no login is recorded, so a new player isn't greeted. Usable server
    // time is required even when testing, where the device clock is read.
    if (lastLogin == engine::DateTime() || !ServerTimeManager::CanUseServerTime()) return false;
    const engine::DateTime now =
        ServerTimeManager::GetLocalTime(Define::IsTesting() ? TimeBase::Device : TimeBase::Server);
    // Full days of elapsed time count, not calendar dates: from Monday 20:00, Friday 19:00 is too
    // early and Friday 20:00 is enough.
    return now - lastLogin >= std::chrono::days(comebackDay);
}

bool WelcomeBackPopup::IsOnTimer() {
    using platform::utility::StartTimeUpdate, platform::utility::TimerManager;
    const auto timer = TimerManager::GetTimer(addMoveTimerKey, StartTimeUpdate::Update);
    return timer && !timer->IsDone();
}

void WelcomeBackPopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    UpdateLastOnlineLoginDate();
    const std::vector<RewardInfo> rewards = Rewards();
    for (size_t i = 0; i < drawers.size(); ++i) {
        // The at() call throws if the scene has more drawers than there are rewards, which are two
        // now.
        drawers[i]->Init(rewards.at(i), RewardDrawer::TextType::ShowAllCount, RewardDrawer::RibbonType::None,
                         RewardDrawer::GlowType::Show);
    }
}

void WelcomeBackPopup::OnClickClaim() {
    if (platform::ServerTimeManager::CanUseServerTime()) return GiveComeBackReward();
    // The popup stays open beneath the notice, so the player can claim again once server time is
    // available.
    ui::PopupManager::Show(InternetConnectionPopup::Name);
}

void WelcomeBackPopup::GiveComeBackReward() {
    ui::PopupManager::Close(RewardParam(Rewards(), "welcome_back", RewardParam::Type::EventReward));
}

void WelcomeBackPopup::Describe(engine::Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("drawers", drawers).Operation("OnClickClaim", OnClickClaim);
}

}  // namespace game
