#include "game/social/rush/components.h"

#include "engine/scene/template_library.h"
#include "game/social/ranking/competition/gain_reward_popup_core.h"
#include "game/social/rush/dazezi_deda_icon.h"
#include "game/social/rush/dazezi_deda_picture.h"
#include "game/social/rush/dazezi_deda_popups.h"
#include "game/social/rush/rush_table_view.h"
#include "game/social/rush/vantrell_rush_helper.h"

namespace game {

void RegisterRushComponents() {
    engine::RegisterComponent<DazeziDedaAlarmPopup>("DazeziDedaAlarmPopup");
    engine::RegisterComponent<DazeziDedaHeartPopup>("DazeziDedaHeartPopup");
    engine::RegisterComponent<DazeziDedaIcon>("DazeziDedaIcon");
    engine::RegisterComponent<DazeziDedaPicture>("DazeziDedaPicture");
    engine::RegisterComponent<DazeziDedaPopup>("DazeziDedaPopup");
    engine::RegisterComponent<RushItem>("RushItem");
    engine::RegisterComponent<RushTableView>("RushTableView");
    engine::RegisterComponent<GainRewardPopupCore<VantrellRushHelper>>("RushGainRewardPopupCore");
    engine::RegisterComponent<RewardHolder<VantrellRushHelper>>("RushRewardHolder");
}

}  // namespace game
