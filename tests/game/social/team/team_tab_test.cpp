#include "game/social/team/team_tab.h"

#include "backend/backend.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/social/team/troupel_manager.h"
#include "support/coins.h"
#include "support/team_game.h"
#include "ui/popup/popup_manager.h"

#include <gmock/gmock.h>

namespace game::troupel {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

constexpr const char* offlineText = "No connection.\nPlease check your internet\nand come back.";

TEST(TeamTabTest, IsLockedUpToLevel22AndThenPointedAt) {
    {
        TeamGame game({}, 22);
        EXPECT_TRUE(game.Shows("Pass Level 23 to unlock"));
        game.SaveScreen("team_locked");
        game.Key("End");
        game.Wait(0.5);
        EXPECT_FALSE(game.Shows(offlineText));
    }
    program::HomeGame game(23, program::DuePopups::Keep);
    for (int others = 0; game.Look().popups.at(0) != "TeamTutorialPopup"; ++others) {
        ASSERT_LT(others, 10);
        ui::PopupManager::Close();
        game.Wait(0.5);
        game.Settle(program::DuePopups::Keep);
    }
    game.Wait(1);
    game.SaveScreen("team_tab_tutorial");
    game.Tap(game.Look().buttons.back().place);
    game.Wait(2);
    EXPECT_TRUE(game::TeamTab::Shown());
    EXPECT_TRUE(game.Look().FindButton("View"));
}

TEST(TeamTabTest, TellsOfTroubleAndRecoversByItself) {
    {
        TeamGame game({"--offline"});
        EXPECT_TRUE(game.Shows(offlineText));
        game.SaveScreen("team_offline");
        game.Key("End");
        game.Wait(2);
        EXPECT_TRUE(game.Look().FindButton("View"));
    }
    TeamGame game({"--fail", "troupel:status=500"});
    EXPECT_TRUE(game.Shows(offlineText));
    // The membership can be read again, the list of teams can't.
    game.Servers().SetFault("troupel", {.status = 500, .path = "/teams/list"});
    game.Wait(6);
    EXPECT_FALSE(game.Shows(offlineText));
    EXPECT_FALSE(game.Shows("There are no teams here yet.\nCreate the first one!"));
    game.SaveScreen("team_list_unread");
    game.Servers().ClearFaults();
    game.Wait(4);
    EXPECT_TRUE(game.Look().FindButton("View"));
}

TEST(TeamTabTest, ShowsTheMaintenanceTextInAnOutage) {
    TeamGame game({"--fail", "ostrane:status=503,retryAfter=5"});
    const auto showsMaintenance = [&game] {
        return std::ranges::any_of(
            game.Look().texts, [](const std::string& text) { return text.find("aintenance") != text.npos; });
    };
    EXPECT_TRUE(showsMaintenance());
    EXPECT_FALSE(game.Shows(offlineText));
    game.SaveScreen("team_outage");
    game.Servers().ClearFaults();
    for (int tenths = 0; tenths < 60; ++tenths) {
        game.Wait(0.1);
        EXPECT_FALSE(game.Shows(offlineText)) << tenths;
    }
    game.Reopen();
    game.Wait(2);
    EXPECT_FALSE(showsMaintenance());
    EXPECT_TRUE(game.Look().FindButton("View"));
}

TEST(TeamTabTest, APlayerFindsATeamGivesHisNameJoinsAndIsPaidOnce) {
    TeamGame game;
    const int coins = Coins();
    game.SaveScreen("team_list");
    game.Click("SearchTab");
    game.SaveScreen("team_search");
    game.Fill("SearchField", "zz\n");
    EXPECT_TRUE(game.Shows("At least three characters needed!"));
    game.Fill("SearchField", "zzzz\n");
    game.Wait(0.3);
    EXPECT_TRUE(game.Shows("No Results!"));
    game.Servers().SetFault("troupel", {.status = 500, .times = 1});
    game.Fill("SearchField", "Team\n");
    game.Wait(0.3);
    EXPECT_TRUE(game.Look().FindButton("Show teams"));
    game.Servers().SetFault("troupel", {.delay = 1, .path = "/teams/list", .times = 1});
    game.Fill("SearchField", "team-37\n");
    // What the tab asked for when it was opened may be answered only now.
    foundation::ApplicationScope().Run(Teams().UpdateMyInfoAsync());
    game.Wait(2);
    EXPECT_TRUE(game.Look().FindButton("View"));

    game.OpenTeam(TeamGame::openTeam);
    game.Wait(2);
    game.SaveScreen("team_info_stranger");
    game.Click("JoinTeam");
    game.Key("Escape");
    ASSERT_THAT(game.Look().popups, ElementsAre("TeamInfoPopup", "InputNamePopup"));
    for (const char* refused : {"   ", "한", "a Frog"}) {
        game.Fill("PlayerName", refused);
        EXPECT_EQ(game.Look().FindButton("OK")->name, "NotOK") << refused;
    }
    game.SaveScreen("team_name");
    game.Fill("PlayerName", " Ann ");
    game.Click("OK");
    game.Wait(5);
    EXPECT_THAT(game.Look().popups, IsEmpty());
    EXPECT_TRUE(game.Shows("Ann joined the team!"));
    game.Reopen();
    EXPECT_EQ(Coins(), coins + 900);

    game.Click("TeamInfo");
    EXPECT_FALSE(game.Look().FindButton("Edit"));
    game.Click("LeaveTeam");
    game.Click("Red");
    EXPECT_THAT(game.Look().popups, IsEmpty());
    EXPECT_TRUE(game.Shows("Teams"));
    EXPECT_TRUE(game.Look().FindButton("View"));
}

TEST(TeamTabTest, AClosedTeamsRowIsGreyUntilTheAnswerAndAFullOneRefuses) {
    TeamGame game;
    Teams().GetTroupel()->SetMyUserName("Ann");
    game.OpenTeam(TeamGame::closedTeam);
    game.Click("JoinTeam");
    EXPECT_TRUE(game.Shows("Your request is pending for arrival."));
    game.Click("Close");
    EXPECT_TRUE(game.Look().FindButton("Pending"));

    game.OpenTeam(TeamGame::fullTeam);
    game.Click("JoinTeam");
    EXPECT_TRUE(game.Shows("This team is full!"));
    game.Click("Close");
    // Made-up leaders turn some requests down.
    for (int tries = 0; tries < 4 && !game.WaitUntil([] { return Teams().HasTeam(); }, 16); ++tries) {
        game.Reopen();
        game.BeMemberOf(TeamGame::closedTeam);
    }
    EXPECT_TRUE(game.Shows("Team info"));
}

TEST(TeamTabTest, ATeamCostsAHundredCoinsOnce) {
    TeamGame game;
    TroupelManager::SetHasShownFirstTeamTutorialKey(true);
    SetCoins(99);
    game.Click("CreateTab");
    game.Click("CannotFound");
    EXPECT_TRUE(game.Shows("Team name should be at least three characters!"));
    game.Fill("NameField", "Sugar Rush");
    game.Click("CannotFound");
    EXPECT_TRUE(game.Shows("Your coin is low!\nYou need more coin\nto create a team!"));

    SetCoins(100);
    game.Click("JoinTab");
    game.Click("CreateTab");
    game.Fill("DescriptionField", "No frog\nhere");
    game.Click("Found");
    game.Fill("PlayerName", "Ann\n");
    game.Wait(0.5);
    EXPECT_TRUE(game.Shows("Invalid description. Please type another one."));
    game.Fill("DescriptionField", "We bake\nevery day");
    game.Wait(2);
    game.SaveScreen("team_create");

    game.Servers().SetFault("troupel", {.delay = 0.4});
    const engine::Vec2 button = game.Look().FindButton("Found")->place;
    for (int tap = 0; tap < 5; ++tap) {
        game.Tap(button);
        game.Wait(0.15);
    }
    game.Wait(3);
    EXPECT_EQ(Coins(), 0);
    EXPECT_EQ(MyRank(), MemberRank::Leader);
    EXPECT_EQ(Teams().TeamData().Description, "We bake\nevery day");
    EXPECT_FALSE(game.Look().locked);
}

TEST(TeamTabTest, TheOneChangeOfNameIsSpentOnlyWhenTheServiceHasTakenIt) {
    TeamGame game;
    game.BeMemberOf(TeamGame::openTeam);
    game.Click("HomeButton");
    game.Click("Settings");
    game.Click("ChangeName");
    game.Fill("PlayerName", "Annie");
    for (const backend::Fault& fault : {backend::Fault{.silent = true}, {.down = true}}) {
        game.Servers().SetFault("troupel", fault);
        game.Click("OK");
        game.Wait(ui::longestScreenWait + 1);
        EXPECT_THAT(game.Look().popups, ElementsAre("SettingPopup", "InputNamePopup"));
        EXPECT_EQ(Teams().MyData().Name, "Ann");
    }

    game.Servers().ClearFaults();
    game.Click("OK");
    EXPECT_TRUE(game.Shows("Name changed successful!"));
    EXPECT_TRUE(game.Look().FindButton("NameTaken"));
    game.Click("Close");
    game.Click("TeamButton");
    EXPECT_EQ(Teams().MyData().Name, "Annie");
}

TEST(TeamTabTest, TheEmptyInboxLeadsToTheTeams) {
    TeamGame game;
    for (const char* way : {"HeartStatus", "Inbox"}) {
        game.Click("HomeButton");
        game.Click(way);
        game.Click("Join a team");
        game.Wait(0.5);
        EXPECT_TRUE(game::TeamTab::Shown()) << way;
    }
}

}  // namespace
}  // namespace game::troupel
