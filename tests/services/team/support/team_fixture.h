#pragma once

#include "backend/team/chat_service.h"
#include "services/team/team_db_controller.h"
#include "support/account_fixture.h"
#include "support/recording_sender.h"

namespace services::team {

// Settings that note their hooks: "created", "asked", "sent", "life from Bo".
struct NotingTroupel : Troupel {
    void AfterCreateMyTeam(const Team&) override { notes.push_back("created"); }
    void AfterRequestHeart() override { notes.push_back("asked"); }
    void AfterSendHeart() override { notes.push_back("sent"); }
    engine::Task<> BeforeReceiveHearts() override {
        co_await engine::WaitUntil([this] { return mayReceive; });
    }
    void AfterReceiveHeart(const std::string&) override {}
    void AfterReceiveHeart(const Heart& heart) override { notes.push_back("life from " + heart.SenderName); }

    std::vector<std::string> notes;
    bool mayReceive = true;
};

// Ann, "player-1", at level 20 and connected to the chat. The made-up players do only what the test has them
// do.
class TeamTest : public platform::AccountTest {
protected:
    // Made-up teams of her country.
    static constexpr const char* fullTeam = "team-1";
    static constexpr const char* openTeam = "team-13";
    static constexpr const char* demandingTeam = "team-25";
    static constexpr const char* closedTeam = "team-37";

    void SetUp() override;
    // The game's start, the first or a later one.
    void StartGame();
    static TeamDBController& Teams() { return TeamDBController::Instance(); }
    // Waits for the operation, and for what the chat server makes of it.
    template <typename... T>
    DBErrorCode Do(engine::Task<DBResult<T...>> operation) {
        const DBErrorCode error = Await(std::move(operation)).error;
        Settle();
        return error;
    }
    void Settle() { loop.RunFor(0.5); }
    // Gives its id.
    std::string FoundTeam(bool isClosed = false);
    // A made-up player comes into her team, which she then reads anew.
    void Admit(const backend::ChatAuthor& newcomer);
    std::vector<std::string> Lines() const;
    // The actions of the team log since the last call.
    std::vector<std::string> TakeActions();

    const backend::ChatAuthor bo{"guest-1499", "Bo"}, cy{"guest-1500", "Cy"};
    backend::ChatService& chat = servers.Get<backend::ChatService>();
    std::shared_ptr<NotingTroupel> settings;
    std::shared_ptr<platform::RecordingSender> analytics;
};

void PrintTo(DBErrorCode error, std::ostream* stream);

}  // namespace services::team
