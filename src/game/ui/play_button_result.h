#pragma once

namespace game {

// What a popup with a play button closes with. Whoever opened it starts the level.
struct PlayButtonResult {
    bool goToLevel = false;  // the button was pressed
    int levelIndex = 0;      // the level that it stands for
};

}  // namespace game
