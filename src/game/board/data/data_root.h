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

    void Fields(engine::JsonFields& fields) { fields("key", key); }
};

struct Root {
    static constexpr const char* fullName = "Data.Root";

    void Fields(engine::JsonFields& fields) { fields("levels", levels); }
    // After the ContextPool has been reset.
    void JoinPool() {
        for (const auto& level : levels) {
            if (level) ContextPool::Add(*level);
        }
    }

    std::vector<std::unique_ptr<Level>> levels;  // some may be none
};

}  // namespace game::Data
