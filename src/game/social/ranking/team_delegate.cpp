#include "game/social/ranking/team_delegate.h"

#include "game/meta/home/flow/results_of_flow.h"
#include "game/social/team/popups/team_info_popup.h"
#include "game/social/team/team_tab.h"
#include "resources/cache/sprite_cache_helper.h"
#include "services/team/team_db_controller.h"
#include "ui/popup/popup_manager.h"

namespace game {

using services::team::TeamDBController;

void TeamDelegate::Init() {
    Instance().myData = TeamDBController::Instance().OnMyDataValueChanged.AddListener(
        [](const auto&, const services::team::Team& team) { Instance().OnChangeMyTeamData(team.UId); });
}

void TeamDelegate::OnChangeMyTeamData(const std::string& teamId) {
    if (std::exchange(beforeTeamId, teamId) != teamId) teamListeners.Call(teamId);
}

std::string TeamDelegate::MyTeamId() {
    const std::string teamId = Instance().beforeTeamId = TeamDBController::Instance().MyData().TeamId;
    return teamId.empty() ? NoTeamId : teamId;
}

engine::SpriteRef TeamDelegate::GetTeamBadgeSprite(int badgeIndex) {
    return resources::SpriteCacheHelper::Get(TeamDBController::Instance().GetTeamBadgeSpriteKey(badgeIndex));
}

void TeamDelegate::ShowTeamInfoPopup(const std::string& teamId) {
    troupel::TeamInfoPopup::OpenPopup(teamId, "ByVantrellRush", [](const ui::AnyValue& answer) {
        if (answer.Or<troupel::JOIN_TYPE>() != troupel::JOIN_TYPE::JOIN) return;
        ui::PopupManager::CloseAllImmediate(ResultsOfFlow::StopMainSceneFlow);
        TeamTab::GoTo();
    });
}

}  // namespace game
