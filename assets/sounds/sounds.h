#pragma once

#include "clip.h"

#include <string>
#include <vector>

namespace sounds {

struct Sound {
    std::string name;
    // How loud it is at its loudest, 1 being all that fits: the game plays all sounds at the same volume, so
    // the balance between them is made here.
    double peak;
    Clip clip;
};

// Everything short. All of it keeps to the notes C D E G A, so that whatever sounds together, and over the
// music, sounds well.
std::vector<Sound> Effects();
// What blockers say when they are hit and when they break, in the same notes.
std::vector<Sound> BlockerEffects();
// The same for what locks, lies under the pieces, is joined, collects or spreads.
std::vector<Sound> LayerEffects();

// The loops below the home screen and below a level.
Sound HomeMusic();
Sound LevelMusic();

}  // namespace sounds
