#pragma once

#include "game/meta/tutorials/level/tutorial.h"

namespace game {

// Between a step as the table holds it and as it is played.
class TutorialConverter {
public:
    // Throws std::out_of_range, which names the field, for a number that stands for nothing.
    static TutorialInfo ConvertData2Info(const TutorialInfoData& data);
    // The table has no place for a second board mask, a side or a fixed position.
    static TutorialInfoData ConvertInfo2Data(const TutorialInfo& info);
};

}  // namespace game
