#pragma once

#include "engine/scene/fields.h"
#include "game/social/team/team_screen.h"
#include "game/social/team/troupel_custom.h"

// For a scene that holds the team screen and nothing of the game.
namespace game::troupel {

class TeamSceneHandler final : public engine::Component {
public:
    static inline int MyLevel = 0;

    void Describe(engine::Fields& fields) override { fields.Add("teamTab", teamTab); }

private:
    TeamTab* teamTab = nullptr;
};

// The teams of that scene; those of the game are game::TroupelCustom. Nothing costs or pays anything there.
class TroupelCustom final : public services::team::Troupel {
public:
    bool IsOpen() const override { return TeamSceneHandler::MyLevel >= teamsOpenLevel; }
};

}  // namespace game::troupel
