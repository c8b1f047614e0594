#include "engine/core/temporary_folder.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/layout_rect.h"
#include "game/meta/home/main_page_tab_type.h"
#include "game/play/level_data_loader.h"
#include "game/social/team/troupel_manager.h"
#include "game/social/team/widgets/team_screen_helper.h"
#include "services/leaderboard/marquel_helper.h"
#include "support/leaderboard_game.h"
#include "support/team_game.h"
#include "ui/tabs/tab.h"
#include "ui/tabs/tab_swiper.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

namespace game {
namespace {

using namespace engine;
using namespace services::marquel;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Both the child and its label must exist, as neither is checked.
const TextLabel& LabelOf(const LeaderboardItem& row, std::string_view name) {
    return *row.Object().FindBelow(name)->Get<TextLabel>();
}

// Tells rows apart by the type of their data. A missing row gives false, so the pinned one can be
// passed without a check.
template <typename Kind>
bool IsA(const LeaderboardItem* row) {
    return row && dynamic_cast<const Kind*>(row->Data().get());
}

bool IsOnTab(ui::TabType type) {
    return ui::TabSwiper::GetTabSwiper(CustomTabSwiperType::MainPage)->CurrentTab()->TabType() == type;
}

TEST(LeaderboardTabTest, AWinMovesThePlayerUpAndOnlyFriendsAreFetchedEachTime) {
    LeaderboardGame game;
    LeaderboardDataHelper::UploadCurrentLevel();
    game.Wait(0.5);
    game.Open();
    ASSERT_TRUE(game.Pinned());
    const int formerRank = game.Pinned()->Data()->Rank();
    game.Click("HomeButton");
    game.WinLevel();

    // Delays one answer only, which leaves time to see the tab while it loads; requests after it
    // are answered at once.
    game.Servers().SetFault("marquel", {.delay = 1.5, .times = 1});
    game.Open();
    EXPECT_TRUE(game.InTab("Loading").IsActive());
    EXPECT_THAT(game.Rows(), IsEmpty());
    game.SaveScreen("leaderboard_loading");
    game.Wait(1.5);
    ASSERT_TRUE(game.Pinned());
    EXPECT_EQ(LabelOf(*game.Pinned(), "Figure").Text(), "14");
    // A lower number is a better rank.
    EXPECT_LT(game.Pinned()->Data()->Rank(), formerRank);
    game.SaveScreen("leaderboard_players");

    const long fetches = game.TimesAsked("/players/list");
    int emptyFrames = 0;
    // Looks at every drawn frame, since a list that is empty for a single frame while the scope
    // changes would escape a check made after the click. More than 9 rows would mean that old ones
    // were still there beside the new.
    const Subscription watching = game.Running().Loop().On(
        FramePhase::Draw, [&] { emptyFrames += game.Rows().empty() || game.Rows().size() > 9; });
    game.Click("Country");
    EXPECT_LT(game.Pinned()->Data()->Rank(), 300);
    game.SaveScreen("leaderboard_country");
    game.Click("World");
    game.Click("World");
    EXPECT_EQ(emptyFrames, 0);
    // Both scopes come from the list that was already fetched.
    EXPECT_EQ(game.TimesAsked("/players/list"), fetches);

    game.Click("FriendsGroup");
    game.Click("FriendsGroup");
    // Two clicks, two requests: friends are fetched anew even when their group is already chosen.
    EXPECT_EQ(game.TimesAsked("/players/friends"), 2);
    EXPECT_FALSE(game.Look().FindButton("Country"));
    game.SaveScreen("leaderboard_friends");
}

TEST(LeaderboardTabTest, TheOwnRowIsPinnedWhileItIsBelowTheViewOrBeyondTheList) {
    LeaderboardGame game;
    // The list ends at 1000. Rank 1200 or 1001 is beyond it and reads "1000+", 1000 is its last
    // row, and 37 is in it but below the first view.
    for (const auto& [myRank, text] :
         {std::pair{1200, "1000+"}, {1001, "1000+"}, {1000, "1000"}, {37, "37"}}) {
        SCOPED_TRACE(myRank);
        game.ListPlayers(1200, myRank);
        // The same game goes through all four ranks, so the lists of the previous one have to be
        // dropped before the tab opens.
        MarquelHelper::ReserveUpdateAllCaches();
        game.Open();
        ASSERT_TRUE(game.Pinned());
        EXPECT_EQ(LabelOf(*game.Pinned(), "Rank").Text(), text);
        game.TapRow(*game.Pinned());
        game.Wait(0.7);
        // A tap on the pinned row scrolls towards the player's place. Within the list the real row
        // comes into view and the pinned one goes; beyond it the list stops at its end and the
        // pinned one stays.
        EXPECT_EQ(game.Pinned() != nullptr, myRank > 1000);
        EXPECT_TRUE(game.Shows("Me"));
        // Even a list of 1000 has only a few row objects, about as many as fit the view.
        EXPECT_LT(game.Rows().size(), 10u);
        if (myRank >= 1000) EXPECT_EQ(game.Rows().back()->Data()->Rank(), 1000);
        if (myRank > 1000) {
            const auto middleOf = [](const LeaderboardItem* row) {
                return row->Object().Rect()->WorldArea().At({0.5f, 0.5f});
            };
            // With the player beyond the list, the last row must stand clear above the pinned one.
            EXPECT_GT(middleOf(game.Rows().back()).y - middleOf(game.Pinned()).y, 90)
                << "the last row is hidden";
        }
        if (myRank == 1200) game.SaveScreen("leaderboard_end");
        game.Click("HomeButton");
    }
}

TEST(LeaderboardTabTest, TheBubbleLeadsToATeamWhoseNewMemberSeesItAsHisOwn) {
    LeaderboardGame game({}, 60);
    TroupelManager::SetHasShownFirstTeamTutorialKey(true);
    troupel::Teams().GetTroupel()->SetMyUserName("Ann");
    game.Open();
    game.Click("Country");
    game.Click("TeamsGroup");
    // Teams are shown for the world, although Country was chosen for the players.
    EXPECT_TRUE(game.InTab("WorldScope").Find("On")->IsActive());
    game.TapRow(*game.Rows()[2]);
    game.Wait(0.5);
    EXPECT_TRUE(game.Shows("View team"));
    game.SaveScreen("leaderboard_teams");
    // Taps the place of the button while the bubble is open. The tap only closes the bubble, which
    // the missing request for friends confirms.
    game.Tap(game.InTab("FriendsGroup").Rect()->WorldArea().Centre());
    game.Wait(0.5);
    EXPECT_FALSE(game.Shows("View team"));
    EXPECT_EQ(game.TimesAsked("/players/friends"), 0);

    // Replaces the list by one team that has room, 8 of 50, so that its row and its team are
    // known. The caches are then dropped, or World would show the earlier teams.
    game.Servers().SetFault(
        "marquel",
        {.body = R"({"capacity":50,"global":[{"teamId":"team-13","name":"Buns","memberCount":8}]})",
         .path = "/teams/list"});
    MarquelHelper::ReserveUpdateAllCaches();
    game.Click("World");
    EXPECT_TRUE(game.Shows("8/50"));
    game.TapRow(*game.Rows().at(0));
    game.Wait(0.3);
    game.Click("View team");
    EXPECT_THAT(game.Look().popups, ElementsAre("TeamInfoPopup"));
    // The made-up answer has to go before joining, so that the next list comes from the server
    // itself.
    game.Servers().ClearFaults();
    game.Click("Join");
    game.Wait(0.5);
    EXPECT_TRUE(IsOnTab(MainPageTabType::Team));

    game.Open();
    game.Click("Country");
    // Checked first because the row is dereferenced next; the cast to a reference throws if the
    // row isn't a team's.
    ASSERT_TRUE(LeaderboardDataHelper::HasRank());
    EXPECT_EQ(
        dynamic_cast<const MarquelTeamItemData&>(*LeaderboardDataHelper::MyLeaderboardItemData()).TeamId(),
        "team-13");
    game.SaveScreen("leaderboard_own_team");
    game.Drag({-250, 0}, {250, 0});
    game.Wait(1);
    EXPECT_TRUE(IsOnTab(MainPageTabType::Shop));
}

TEST(LeaderboardTabTest, TheOwnRowFollowsANewNameAndLosesTheTeamThatWasLeft) {
    troupel::TeamGame game;
    // Visits the tab and sums up the own row as text, such as "Annie of team-13". It starts from a
    // page that has the LeaderboardButton, hence the clicks on HomeButton between visits.
    const auto ownRow = [&game] {
        game.Click("LeaderboardButton");
        game.Click("Country");
        const auto& row = LeaderboardDataHelper::MyLeaderboardItemData();
        if (!row) return std::string("not listed");
        const auto& me = dynamic_cast<const MarquelPlayerItemData&>(*row);
        return me.Name() + " of " + (me.HasTeam() ? me.TeamId() : "no team");
    };
    game.BeMemberOf(troupel::TeamGame::openTeam);
    game.Click("HomeButton");
    game.Click("Settings");
    game.Click("ChangeName");
    game.Fill("PlayerName", "Annie");
    game.Click("OK");
    game.Click("Close");
    EXPECT_EQ(ownRow(), "Annie of team-13");

    game.Click("TeamButton");
    game.Click("TeamInfo");
    game.Click("LeaveTeam");
    game.Click("Red");
    EXPECT_EQ(ownRow(), "Annie of no team");
    // One update for the new name and one for leaving the team.
    EXPECT_EQ(
        std::ranges::count(game.Servers().Requests("marquel"), "/players/update", &backend::Request::path),
        2);

    // The answer to a renaming was lost, and the team service has named him since.
    troupel::Teams().GetTroupel()->SetMyUserName("Anouk");
    game.Click("HomeButton");
    // The result of this visit isn't looked at; the new name is expected on the next one.
    ownRow();
    game.Click("HomeButton");
    EXPECT_EQ(ownRow(), "Anouk of no team");
}

TEST(LeaderboardTabTest, WithASlowServiceOnlyTheLastChoiceShows) {
    LeaderboardGame game;
    LeaderboardDataHelper::UploadCurrentLevel();
    game.Wait(0.5);
    // Without a number of times the delay holds for every request, so several answers are under
    // way at once.
    game.Servers().SetFault("marquel", {.delay = 1.5});
    game.Open();
    for (const char* const button : {"TeamsGroup", "Country", "FriendsGroup"})
        game.Press(button);
    // The waits up to the last choice add up to 0.2 + 0.4 + 0.6 = 1.2 seconds, less than the delay
    // of 1.5. The answers to the earlier choices thus come in after Players and Country have been
    // chosen and must not replace them.
    game.Wait(0.2);
    game.Press("HomeButton");
    game.Wait(0.4);
    game.Press("LeaderboardButton");
    game.Wait(0.6);
    game.Press("PlayersGroup");
    game.Press("Country");
    // Until the friends have come, too.
    game.Wait(2);

    // Each also holds for an empty list, so the rows are asked for first.
    ASSERT_THAT(game.Rows(), testing::Not(IsEmpty()));
    EXPECT_THAT(game.Rows(), testing::Each(testing::Truly(IsA<MarquelPlayerItemData>)));
    ASSERT_TRUE(IsA<MarquelPlayerItemData>(game.Pinned()));
    EXPECT_EQ(game.Pinned()->Data(), LeaderboardDataHelper::MyLeaderboardItemData());
    EXPECT_LT(game.Pinned()->Data()->Rank(), 300);

    game.Click("TeamsGroup");
    EXPECT_THAT(game.Rows(), testing::Each(testing::Truly(IsA<MarquelTeamItemData>)));
    EXPECT_FALSE(game.Pinned()) << "he has no team";
    EXPECT_EQ(game.TimesAsked("/teams/list"), 1) << "the fetch that was left went on";
}

TEST(LeaderboardTabTest, OddRowsKeepTheirPlacesAndTheirNamesStayPlain) {
    LeaderboardGame game;
    // Four entries that are hard to show: markup in the names beside a very high score, a null, a
    // name of 200 letters and a player without a name.
    game.AnswerPlayers(R"({"global":[
        {"userId":"a","name":"<color=#ff0000>Red","score1":2000000000,
         "metaData":{"teamInfo":{"teamId":"t","teamName":"<size=90>Big","metaData":{"badgeIndex":4}}}},
        null,
        {"userId":"b","name":")" +
                       std::string(200, 'W') + R"(","score1":5},
        {"userId":"c","score1":4}]})");
    game.Open();
    const std::vector<LeaderboardItem*> rows = game.Rows();
    // The null keeps a row of its own, so the indices below match the order of the answer.
    ASSERT_EQ(rows.size(), 4u);
    EXPECT_TRUE(game.Shows("<color=#ff0000>Red"));
    EXPECT_TRUE(game.Shows("<size=90>Big"));
    EXPECT_EQ(LabelOf(*rows[3], "Name").Text(), "AnonymousPlayer");
    game.SaveScreen("leaderboard_odd");
    // The null and the player with the long name have no team, so their bubble offers none.
    for (const int teamless : {1, 2}) {
        game.TapRow(*rows[teamless]);
        game.Wait(0.3);
        EXPECT_FALSE(game.Shows("View team"));
    }
    game.TapRow(*rows[0]);
    game.Wait(0.3);
    EXPECT_TRUE(game.Shows("View team"));
}

TEST(LeaderboardTabTest, WhoHasWonAllLevelsStandsAtTheLastOfThisVersion) {
    LeaderboardGame game;
    const int last = LevelDataLoader::MaxLevel();
    std::string rows;
    // With a last level of 100 the scores are 120, 101 and 100, shown as 120, 100 and 100. Only
    // the score one past the last, which winning everything gives, is taken back; a higher one is
    // left as it is.
    for (const int level : {last + 20, last + 1, last})
        rows += fmt::format(R"({}{{"userId":"at {}","score1":{}}})", rows.empty() ? "" : ",", level, level);
    game.AnswerPlayers(R"({"global":[)" + rows + "]}");
    game.Open();
    std::vector<std::string> shown;
    for (const LeaderboardItem* row : game.Rows())
        shown.push_back(LabelOf(*row, "Figure").Text());
    EXPECT_THAT(shown, ElementsAre(std::to_string(last + 20), std::to_string(last), std::to_string(last)));
}

TEST(LeaderboardTabTest, AStartDuringAnOutageShowsTheListsOfTheLastRun) {
    // Declared before both games, so the folder outlasts them.
    const TemporaryFolder data;
    {
        LeaderboardGame game({"--data", data.Path()});
        game.ListPlayers(20, 15);
        game.Open();
        // Opens the teams as well, so that their list is there for the second run, in which every
        // service answers 503.
        game.Click("TeamsGroup");
    }
    LeaderboardGame game({"--data", data.Path(), "--fail", "all:status=503,retryAfter=600"});
    game.Open();
    EXPECT_TRUE(game.Shows("Baker 1"));
    game.Click("TeamsGroup");
    ASSERT_THAT(game.Rows(), testing::Not(IsEmpty()));
    EXPECT_THAT(LabelOf(*game.Rows()[0], "Score").Text(), testing::EndsWith("/50"));
    // Friends have no list from the last run to fall back on, so the message of the outage appears
    // instead.
    game.Click("FriendsGroup");
    EXPECT_THAT(game.Look().texts, Contains(HasSubstr("Server maintenance in progress.")));
    game.SaveScreen("leaderboard_outage");
}

TEST(LeaderboardTabTest, WithoutANetworkNobodyIsAskedUntilItIsBack) {
    LeaderboardGame game({"--offline"});
    game.Open();
    game.Click("FriendsGroup");
    EXPECT_THAT(game.Look().texts, Contains(HasSubstr("No connection.")));
    EXPECT_FALSE(game.InTab("Loading").IsActive());
    // Being offline is known without trying, so not even a failed request is made.
    EXPECT_THAT(game.Servers().Requests("marquel"), IsEmpty());
    game.SaveScreen("leaderboard_offline");

    game.Key("End");
    // The friends' group is still chosen, so the retry brings rows of that kind.
    game.PressAndWait("Try again");
    EXPECT_EQ(game.Handler().State(), LeaderboardState::Connected);
    EXPECT_THAT(game.Rows(), testing::Each(testing::Truly(IsA<MarquelFriendItemData>)));
}

TEST(LeaderboardTabTest, TheListComesByItselfWhenTheServiceIsBack) {
    LeaderboardGame game;
    game.Fault("marquel:down");
    game.Open();
    EXPECT_THAT(game.Look().texts, Contains(HasSubstr("No connection.")));
    game.Fault("none");
    // Nothing is pressed in these 12 seconds; the tab has to try again on its own.
    game.Wait(12);
    EXPECT_THAT(game.Rows(), testing::Not(IsEmpty()));
}

TEST(LeaderboardTabTest, APlayerIsUploadedAtEachStartUntilItHasSucceededOnce) {
    const TemporaryFolder data;
    // Starts the game on the shared folder and counts the requests, whether they succeed or not.
    // The game ends with the call, so each start finds what the one before it left.
    const auto uploadsOfAStart = [&](std::vector<std::string> arguments) {
        arguments.insert(arguments.end(), {"--data", data.Path()});
        LeaderboardGame game(arguments);
        // A run counts once the game has been left.
        game.Away(1);
        return game.TimesAsked("/players/update");
    };
    EXPECT_EQ(uploadsOfAStart({}), 0) << "a first run has nothing to make up for";
    // The upload is asked for but refused, so the next start repeats it. That one succeeds, and
    // the last start has nothing left to send.
    EXPECT_EQ(uploadsOfAStart({"--fail", R"(marquel:body={"result":"failure"})"}), 1);
    EXPECT_EQ(uploadsOfAStart({}), 1);
    EXPECT_EQ(uploadsOfAStart({}), 0);
}

}  // namespace
}  // namespace game
