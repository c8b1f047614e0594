#pragma once

namespace game {

void RegisterTeamComponents();

}  // namespace game
