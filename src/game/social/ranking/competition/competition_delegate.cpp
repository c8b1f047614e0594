#include "game/social/ranking/competition/competition_delegate.h"

#include "resources/cache/sprite_cache_helper.h"
#include "services/team/team_db_controller.h"

namespace game {

std::string CompetitionDelegate::SmallChestName(std::string_view rankKey) {
    if (rankKey == "1") return "img_box3_on_zedozariz";
    if (rankKey == "2") return "img_box2_on_zedozariz";
    if (rankKey == "3") return "img_box1_on_zedozariz";
    return "img_box04_on_dazezideda";
}

engine::SpriteRef CompetitionDelegate::GetRewardImage(int oneBasedRank) {
    return resources::SpriteCacheHelper::Get(SmallChestName(std::to_string(oneBasedRank)));
}

void CompetitionDelegate::WatchMyTeamData(std::function<void()> onChange) {
    using namespace services::team;
    myData = TeamDBController::Instance().OnMyDataValueChanged.AddListener(
        [this, onChange = std::move(onChange)](const User& user, const Team& team) {
            if (OnChangeMyTeamData(user.Name, team.UId)) onChange();
        });
}

bool CompetitionDelegate::OnChangeMyTeamData(const std::string& name, const std::string& teamId) {
    const bool isRenamed = std::exchange(beforeMyName, name) != name;
    return std::exchange(beforeTeamId, teamId) != teamId || isRenamed;
}

}  // namespace game
