#include "backend/backend.h"
#include "engine/scene/clipboard.h"
#include "game/social/team/popups/team_info_popup.h"
#include "support/team_game.h"
#include "ui/popup/popup_manager.h"

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

namespace game::troupel {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

std::vector<std::string> ActionsOn(TeamGame& game, std::string_view member) {
    game.Wait(2.5);
    game.TapText(member);
    std::vector<std::string> offered;
    for (const char* action : {"MakeCoLeader", "DemoteCoLeader", "KickMember"}) {
        if (game.Look().FindButton(action)) offered.push_back(action);
    }
    return offered;
}

TEST(TeamMembersTest, ALeaderPromotesDemotesAndKicksOnlyWhenHeConfirms) {
    TeamGame game;
    const backend::ChatAuthor tagged{"guest-1499", "<size=99>Bo"};
    game.BeLeader();
    game.Admit(tagged);
    game.Admit({"guest-1500", "Cy"}, backend::ranks::coLeader);
    game.Click("TeamInfo");
    EXPECT_THAT(ActionsOn(game, "Ann"), IsEmpty());
    EXPECT_THAT(ActionsOn(game, tagged.name), ElementsAre("MakeCoLeader", "KickMember"));
    game.SaveScreen("team_info_leader");
    game.Click("MakeCoLeader");
    game.Click("Close");
    EXPECT_THAT(ActionsOn(game, tagged.name), ElementsAre("MakeCoLeader", "KickMember"));
    game.Click("MakeCoLeader");
    game.Click("Promote");
    EXPECT_THAT(ActionsOn(game, tagged.name), ElementsAre("DemoteCoLeader", "KickMember"));
    game.Click("DemoteCoLeader");
    game.Click("Green");
    EXPECT_THAT(ActionsOn(game, tagged.name), ElementsAre("MakeCoLeader", "KickMember"));

    game.Click("KickMember");
    game.SaveScreen("team_kick");
    game.Click("Cancel");
    EXPECT_TRUE(game.Shows("3/50"));
    ActionsOn(game, tagged.name);
    game.Click("KickMember");
    game.Click("Red");
    EXPECT_FALSE(game.Shows(tagged.name));
    EXPECT_FALSE(game.Shows("3/50"));

    // And somebody comes while the popup is open.
    const std::string teamId = Teams().TeamData().UId;
    backend::TeamRegister teams = game.Chat().Teams();
    teams.Admit(teamId, teams.NewMember("guest-1498", "Al", 10, 0));
    game.Chat().Say(teamId, {"guest-1498", "Al"}, "s", "Al joined the team!", "join");
    game.Wait(1);
    EXPECT_TRUE(game.Shows("3/50"));
    EXPECT_TRUE(game.Shows("Al"));

    game.Click("TeamId");
    EXPECT_EQ(engine::Clipboard::Text(), Teams().TeamData().UId);
}

TEST(TeamMembersTest, ACoLeaderMayOnlyKickMembers) {
    TeamGame game;
    game.BeLeader();
    game.Admit({"guest-1498", "Al"}, backend::ranks::leader);
    game.Admit({"guest-1499", "Bo"});
    game.Chat().Teams().SetRank(Teams().MyData().UId, backend::ranks::coLeader);
    game.Admit({"guest-1500", "Cy"}, backend::ranks::coLeader);
    game.Click("TeamInfo");
    EXPECT_THAT(ActionsOn(game, "Bo"), ElementsAre("KickMember"));
    EXPECT_THAT(ActionsOn(game, "Cy"), IsEmpty());
    EXPECT_THAT(ActionsOn(game, "Al"), IsEmpty());
}

TEST(TeamMembersTest, WhoIsMadeCoLeaderMayActAtOnceAndWhoIsBarredReadsWhy) {
    TeamGame game;
    game.BeLeader();
    const std::string teamId = Teams().TeamData().UId;
    game.Admit({"guest-1498", "Al"}, backend::ranks::leader);
    game.Admit({"guest-1499", "Bo"});
    game.Chat().Teams().SetRank(Teams().MyData().UId, backend::ranks::member);
    game.Reopen();
    game.Apply({"guest-1500", "Cy"});
    EXPECT_FALSE(game.Look().FindButton("Accept"));

    game.Chat().Teams().SetRank(Teams().MyData().UId, backend::ranks::coLeader);
    game.Wait(2);
    game.Click("TeamInfo");
    EXPECT_THAT(ActionsOn(game, "Bo"), ElementsAre("KickMember"));
    game.Click("Close");
    EXPECT_TRUE(game.Look().FindButton("Accept"));
    game.SaveScreen("team_new_co_leader");

    backend::Json team = game.Chat().Teams().Team(teamId);
    team["blacklist"].push_back(Teams().MyData().UId);
    game.Chat().Teams().PutTeam(team);
    game.Chat().Teams().Remove(Teams().MyData().UId);
    game.Reopen();
    TeamInfoPopup::OpenPopup(teamId, "ByTeams");
    game.Wait(1);
    game.Click("JoinTeam");
    EXPECT_TRUE(game.Shows("This team doesn't let you\njoin it any more."));
    game.SaveScreen("team_barred");
}

TEST(TeamMembersTest, BadgeDescriptionTypeAndLevelCanBeEdited) {
    TeamGame game;
    game.BeLeader();
    game.Click("TeamInfo");
    game.Click("Edit");
    game.Click("Browse");
    game.SaveScreen("team_badges");
    for (int page = 0; page < 4; ++page)
        game.Drag({0, -380}, {0, 230});
    game.Wait(1.5);
    game.Tap({240, -360});
    game.Wait(0.3);
    game.Fill("DescriptionField", "Daily players only");
    const auto stepUp = [&game](int stepper) {
        auto buttons = game.Look().buttons;
        std::erase_if(buttons, [](const auto& button) { return button.name != "Up"; });
        game.Tap(buttons.at(stepper).place);
    };
    stepUp(0);
    stepUp(1);
    game.SaveScreen("team_edit");
    stepUp(1);
    EXPECT_TRUE(game.Shows("You have to reach level 100\nto increase required level limit."));
    game.Click("Save");

    EXPECT_THAT(game.Look().popups, ElementsAre("TeamInfoPopup"));
    EXPECT_TRUE(game.Shows("Daily players only"));
    const Team& team = Teams().TeamData();
    EXPECT_EQ(std::tuple(team.BadgeIndex, team.IsClosed, team.MinLevel), std::tuple(94, false, 50));
}

TEST(TeamMembersTest, ACallThatOutlivesItsPopupClosesNoOtherAndLeavesNoLock) {
    TeamGame game;
    game.BeMemberOf(TeamGame::openTeam);
    game.Click("TeamInfo");
    game.Click("LeaveTeam");
    game.Servers().SetFault("troupel", {.delay = 2, .times = 1});
    game.Click("Red");
    game.Press("Close");
    ui::PopupManager::Show("SettingPopup");
    game.Wait(4);
    EXPECT_FALSE(Teams().HasTeam());
    EXPECT_THAT(game.Look().popups, ElementsAre("SettingPopup"));
    game.Click("Close");

    game.Servers().SetFault("troupel", {.silent = true});
    game.Click("View");
    EXPECT_TRUE(game.Look().locked);
    game.Key("End");
    game.Wait(4);
    EXPECT_FALSE(game.Look().locked);
    EXPECT_THAT(game.Look().popups, IsEmpty());
    EXPECT_TRUE(game.Look().FindButton("HomeButton"));
}

}  // namespace
}  // namespace game::troupel
