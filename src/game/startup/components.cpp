#include "game/startup/components.h"

#include "engine/motion/components.h"
#include "engine/scene/components.h"
#include "engine/scene/scene.h"
#include "engine/ui/components.h"
#include "game/meta/economy/screens/components.h"
#include "game/meta/events/basket/components.h"
#include "game/meta/events/cake/components.h"
#include "game/meta/events/coin_pot/components.h"
#include "game/meta/events/rockets/components.h"
#include "game/meta/events/spin/components.h"
#include "game/meta/events/treats/components.h"
#include "game/meta/home/components.h"
#include "game/meta/home/episodes/components.h"
#include "game/meta/pass/components.h"
#include "game/meta/popups/components.h"
#include "game/meta/shop/components.h"
#include "game/meta/sync/popups/data_sync_popups.h"
#include "game/meta/tutorials/components.h"
#include "game/play/boosters/components.h"
#include "game/play/components.h"
#include "game/social/leaderboard/components.h"
#include "game/social/league/components.h"
#include "game/social/race/components.h"
#include "game/social/ranking/components.h"
#include "game/social/rush/components.h"
#include "game/social/team/components.h"
#include "game/social/timers/timer_text_updater.h"
#include "game/startup/splash_handler.h"
#include "game/ui/components.h"
#include "game/ui/widgets/components.h"
#include "game/views/components.h"
#include "platform/analytics/senders/apps_flyer_object_script.h"
#include "platform/consent/components.h"
#include "resources/components.h"
#include "ui/components.h"

namespace game {

void RegisterComponents() {
    engine::RegisterSceneComponents();
    engine::RegisterUiComponents();
    engine::RegisterMotionComponents();
    resources::RegisterResourceComponents();
    platform::RegisterAttributionComponents();
    RegisterWidgetComponents();
    RegisterViewComponents();
    ui::RegisterUiFrameworkComponents();
    platform::consent::RegisterConsentComponents();
    RegisterGameUiComponents();
    RegisterEconomyComponents();
    RegisterSyncComponents();
    RegisterEpisodeComponents();
    engine::RegisterComponent<SplashHandler>("SplashHandler");
    engine::RegisterComponent<TimerTextUpdater>("TimerTextUpdater");
    RegisterPlayComponents();
    RegisterIngameBoosterComponents();
    RegisterGamePopupComponents();
    RegisterHomeComponents();
    RegisterShopComponents();
    RegisterTreatComponents();
    RegisterRocketComponents();
    RegisterBasketComponents();
    RegisterCakeComponents();
    RegisterCoinPotComponents();
    RegisterSpinComponents();
    RegisterPassComponents();
    RegisterTutorialComponents();
    RegisterRankingComponents();
    RegisterLeaderboardComponents();
    RegisterRushComponents();
    RegisterLeagueComponents();
    RegisterTeamComponents();
    RegisterRaceComponents();
}

}  // namespace game
