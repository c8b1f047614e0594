#include "game/social/leaderboard/external_functions_delegate.h"

#include "game/social/ranking/competition/competition_delegate.h"
#include "game/social/team/popups/team_info_popup.h"
#include "game/social/team/team_tab.h"
#include "platform/device/native_interface.h"
#include "services/team/team_db_controller.h"
#include "ui/effects/click_sound.h"

namespace game::Marquel {
namespace {

struct TeamDataWatch : CompetitionDelegate, foundation::Singleton<TeamDataWatch> {
    using CompetitionDelegate::WatchMyTeamData;
};

}  // namespace

void ExternalFunctionsDelegate::Init() {
    TeamDataWatch::Instance().WatchMyTeamData(services::marquel::MarquelHelper::ReserveUpdateAllCaches);
}

std::string ExternalFunctionsDelegate::MyTeamId() const {
    return TeamDelegate::MyTeamId();
}

std::string ExternalFunctionsDelegate::MyName() const {
    return PlayerName::MyName();
}

std::string ExternalFunctionsDelegate::MyCountry() const {
    const std::string locale = services::team::TeamDBController::Instance().MyData().Locale;
    return locale.empty() ? platform::NativeInterface::GetCurrentLocaleID() : locale;
}

engine::SpriteRef ExternalFunctionsDelegate::GetTeamBadgeSprite(int badgeIndex) {
    return TeamDelegate::GetTeamBadgeSprite(badgeIndex);
}

void ExternalFunctionsDelegate::PlayButtonClickSound() {
    ui::PlayClick("Marquel_button_click");
}

void ExternalFunctionsDelegate::ShowTeamInfoPopup(const std::string& teamId) {
    troupel::TeamInfoPopup::OpenPopup(teamId, "ByLeaderboard", [](const ui::AnyValue& answer) {
        if (answer.Or<troupel::JOIN_TYPE>() == troupel::JOIN_TYPE::JOIN) TeamTab::GoTo();
    });
}

}  // namespace game::Marquel
