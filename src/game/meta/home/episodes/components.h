#pragma once

namespace game {

void RegisterEpisodeComponents();

}  // namespace game
