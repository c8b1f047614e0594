#pragma once

#include "backend/team/chat_service.h"
#include "game/social/team/widgets/team_screen_helper.h"
#include "support/home_game.h"

namespace game::troupel {

// A player of level 61 on the team tab, for whom "frog" is the only bad word. The made-up teammates are
// awake.
class TeamGame : public program::HomeGame {
public:
    // Made-up teams of his country.
    static constexpr const char* fullTeam = "team-1";
    static constexpr const char* openTeam = "team-13";
    static constexpr const char* closedTeam = "team-37";

    explicit TeamGame(std::vector<std::string> arguments = {}, int cleared = 60);

    backend::ChatService& Chat();
    // And waits until popups and calls have had their time.
    void Click(std::string_view label) { PressAndWait(label, 0.7); }
    // In place of what the field holds.
    void Fill(std::string_view field, std::string_view text);
    // Taps a text of the top popup.
    void TapText(std::string_view text);
    void Reopen();
    // By its id, through the search.
    void OpenTeam(const std::string& teamId);

    // These two go past the screens, as Ann, and past the reward for a first team.
    void BeMemberOf(const std::string& teamId);
    std::string BeLeader();
    // A made-up player comes into Ann's team, or asks to.
    void Admit(const backend::ChatAuthor& newcomer, const char* rank = backend::ranks::member);
    void Apply(const backend::ChatAuthor& applicant);

private:
    void BeAnn();
};

}  // namespace game::troupel
