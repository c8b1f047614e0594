#pragma once

#include "game/board/data/context_holder.h"

#include <memory>

namespace game::Data {

struct LevelRecord {
    void Fields(engine::JsonFields& fields) {
        fields("Grade", grade);
        fields("Score", score);
        fields("Cleared", cleared);
        fields("StraightFailCount", straightFailCount);
        fields("NearlyWonCount", nearlyWonCount);
        fields("GainedReward", gainedReward);
    }

    int grade = 0;
    int score = 0;
    bool cleared = false;
    int straightFailCount = 0;
    int nearlyWonCount = 0;
    bool gainedReward = false;
};

// An entry of the table of levels. The table ships its key; the record is the player's.
class Level final : public ContextHolder<LevelRecord> {
public:
    using Record = LevelRecord;
};

struct Root {
    std::vector<std::unique_ptr<Level>> levels;  // some may be none
};

}  // namespace game::Data
