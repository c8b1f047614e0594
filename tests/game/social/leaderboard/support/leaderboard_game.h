#pragma once

#include "backend/backend.h"
#include "engine/scene/scene_object.h"
#include "game/social/leaderboard/leaderboard_handler.h"
#include "support/home_game.h"

namespace game {

// A player of level 13 at the home, with eyes for the leaderboard tab.
class LeaderboardGame : public program::HomeGame {
public:
    explicit LeaderboardGame(std::vector<std::string> arguments = {}, int cleared = 12)
        : HomeGame(cleared, program::DuePopups::Close, std::move(arguments)) {}

    long TimesAsked(std::string_view path);
    // The service lists "Baker 1" and so on worldwide, and the player, as "Me", at that place.
    void ListPlayers(int count, int myRank);
    void AnswerPlayers(std::string body);

    // And waits until the slide and the calls have had their time.
    void Click(std::string_view label) { PressAndWait(label, 0.8); }
    void Open() { Click("LeaderboardButton"); }

    engine::SceneObject& InTab(std::string_view name);
    LeaderboardHandler& Handler() { return *InTab("Handler").Get<LeaderboardHandler>(); }
    // Those on show, the best first, without the pinned one.
    std::vector<LeaderboardItem*> Rows();
    // None while it is hidden.
    LeaderboardItem* Pinned();
    void TapRow(const LeaderboardItem& row);
};

}  // namespace game
