#include "support/team_game.h"

#include "backend/backend.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/typing.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/social/team/troupel_manager.h"
#include "game/social/team/widgets/bad_word_filter.h"
#include "platform/age/controllers.h"
#include "ui/popup/popup_manager.h"

#include <nlohmann/json.hpp>

namespace game::troupel {

using foundation::ApplicationScope;

TeamGame::TeamGame(std::vector<std::string> arguments, int cleared)
    : HomeGame(cleared, program::DuePopups::Close, std::move(arguments)) {
    BadWordFilter::Initialize("frog\n", "");
    // This way into the game skips the splash, which would ask.
    ApplicationScope().Run(platform::age_signals::Controllers::CheckAgeAsync());
    Wait(0.1);
    Click("TeamButton");
}

backend::ChatService& TeamGame::Chat() {
    return Servers().Get<backend::ChatService>();
}

void TeamGame::Fill(std::string_view field, std::string_view text) {
    Press(field);
    Type(engine::typing::end + std::string(130, engine::typing::backspace));
    Type(text);
}

void TeamGame::TapText(std::string_view text) {
    const engine::SceneObject& popup = ui::PopupManager::CurrentPopup<ui::PopupHandler>()->Object();
    for (const engine::TextLabel* label : popup.AllBelow<engine::TextLabel>(engine::Search::Active)) {
        if (label->Text() != text) continue;
        Tap(label->Object().Rect()->WorldArea().Centre());
        return Wait(0.3);
    }
    throw program::DriveError("no popup shows " + std::string(text));
}

void TeamGame::Reopen() {
    Click("HomeButton");
    Settle();
    Click("TeamButton");
}

void TeamGame::OpenTeam(const std::string& teamId) {
    Click("SearchTab");
    Fill("SearchField", teamId);
    Click("Find");
    Click("View");
}

void TeamGame::BeAnn() {
    TroupelManager::SetHasShownFirstTeamTutorialKey(true);
    Teams().GetTroupel()->SetMyUserName("Ann");
}

void TeamGame::BeMemberOf(const std::string& teamId) {
    BeAnn();
    ApplicationScope().Run(Teams().JoinTeamAsync(teamId));
    Wait(1.5);
}

std::string TeamGame::BeLeader() {
    BeAnn();
    ApplicationScope().Run(Teams().CreateMyTeamAsync("Sugar Rush", "We bake every day.", 3, 0, true));
    Wait(1.5);
    return Teams().TeamData().UId;
}

void TeamGame::Admit(const backend::ChatAuthor& newcomer, const char* rank) {
    backend::TeamRegister teams = Chat().Teams();
    teams.Admit(Teams().TeamData().UId, teams.NewMember(newcomer.userId, newcomer.name, 10, 0), rank);
    ApplicationScope().Run(Teams().UpdateMyInfoAsync());
    Wait(0.3);
}

void TeamGame::Apply(const backend::ChatAuthor& applicant) {
    backend::TeamRegister teams = Chat().Teams();
    teams.Apply(Teams().TeamData().UId, teams.NewMember(applicant.userId, applicant.name, 10, 0));
    Chat().Say(Teams().TeamData().UId, applicant, "j", "wants to join");
    Wait(1);
}

}  // namespace game::troupel
