/*
 * Brings up a player connected to the team chat and gives team tests their common steps. SetUp
 * prepares the device and name, then StartGame initializes the controller with fresh settings,
 * connects it and loads the player's info. The helpers change teams through the client or the
 * server and read back what the client and its analytics show.
 */
#include "support/team_fixture.h"

#include "foundation/diagnostics/qorvi_logger.h"

#include <nlohmann/json.hpp>

namespace services::team {

void TeamTest::SetUp() {
    phone.device.facts.country = "US";
    Troupel().SetMyUserName("Ann");
    StartGame();
    Do(Teams().UpdateMyScoreAsync(20));
}

void TeamTest::StartGame() {
    Restart();
    StartPlatform();
    foundation::QorviLogger::SetEnableLocalLog(true);
    StartAccount();
    analytics = platform::RecordingSender::AddToHub();
    settings = std::make_shared<NotingTroupel>();
    Teams().Initialize(settings);
    // A failed assertion leaves only StartGame, so a caller such as SetUp still goes on.
    ASSERT_TRUE(Await(Teams().ManuallyConnectSocketAsync()));
    Settle();
    Await(Teams().UpdateMyInfoAsync());
    Settle();
}

std::string TeamTest::FoundTeam(bool isClosed) {
    EXPECT_EQ(Do(Teams().CreateMyTeamAsync("Crumbs", "We bake", 7, 5, isClosed)), DBErrorCode::None);
    return Teams().TeamData().UId;
}

void TeamTest::Admit(const backend::ChatAuthor& newcomer) {
    // Goes straight into the server's teams, so the client learns of it only by the update that
    // follows.
    chat.Teams().Admit(Teams().TeamData().UId, chat.Teams().NewMember(newcomer.userId, newcomer.name, 10, 0));
    Await(Teams().UpdateMyInfoAsync());
}

std::vector<std::string> TeamTest::Lines() const {
    std::vector<std::string> lines;
    for (const ChatMessage& message : Teams().Chats())
        lines.push_back(message.Message);
    return lines;
}

std::vector<std::string> TeamTest::TakeActions() {
    constexpr std::string_view event = "User_Teamevent|";
    std::vector<std::string> actions;
    for (const std::string& line : analytics->Take()) {
        // "User_Teamevent|join|7" gives "join". Without a second bar the length is huge, and
        // substr takes the rest of the line.
        if (line.starts_with(event))
            actions.push_back(line.substr(event.size(), line.find('|', event.size()) - event.size()));
    }
    return actions;
}

// GoogleTest finds this overload and shows the error's name when a comparison fails.
void PrintTo(DBErrorCode error, std::ostream* stream) {
    *stream << engine::EnumName(error);
}

}  // namespace services::team
