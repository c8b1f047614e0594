/*
 * Keeps three counts for each level, which live in the pooled UserLevelData records. The getters
 * read the pool directly, while the setters all go through SetLevelCount, which changes the
 * record, saves it and then calls the listeners of that count. Star counts are also worked out
 * from a running play, summed, and turned into a string of digits and back, with PlayerInfo's
 * cleared index setting how many levels take part.
 */
#include "game/board/progress/level_counts.h"

#include "board/level/model/global_settings.h"
#include "board/model/controller/play_game_controller.h"
#include "foundation/diagnostics/guard.h"
#include "foundation/diagnostics/singleton.h"
#include "game/board/progress/player_info.h"
#include "game/board/progress/user_level_data.h"

#include <algorithm>
#include <vector>

namespace game {
namespace {

constexpr int mostStars = 3;

struct CountListeners : foundation::Singleton<CountListeners> {
    LevelCountListeners straightFails, fails, stars;
};

// The member pointer picks the count, so one function serves all three. The record is a reference
// into the pool, so a listener that asks for the count already gets the new one, and the save
// comes before the listeners run.
void SetLevelCount(int level, int UserLevelData::*field, int count, const LevelCountListeners& listeners) {
    UserLevelData& data = UserLevelDataContainer::Get(level);
    data.*field = count;
    UserLevelData::Save(data);
    foundation::Guard("OnSetLevelCount", [&] { listeners.Call(level, count); });
}

}  // namespace

int FailCount::Get(int level) {
    return UserLevelDataContainer::Get(level).straightFailCount;
}

void FailCount::Set(int level, int failCount) {
    SetLevelCount(level, &UserLevelData::straightFailCount, failCount, OnSetStraightFailCount());
}

void FailCount::Add(int level) {
    Set(level, Get(level) + 1);
}

LevelCountListeners& FailCount::OnSetStraightFailCount() {
    return CountListeners::Instance().straightFails;
}

int BeforeClearFailCount::Get(int level) {
    return UserLevelDataContainer::Get(level).failCount;
}

void BeforeClearFailCount::Set(int level, int failCount) {
    SetLevelCount(level, &UserLevelData::failCount, failCount, OnSetFailCount());
}

LevelCountListeners& BeforeClearFailCount::OnSetFailCount() {
    return CountListeners::Instance().fails;
}

int StarCount::Get(int level) {
    return UserLevelDataContainer::Get(level).starCount;
}

void StarCount::Set(int level, int starCount) {
    SetLevelCount(level, &UserLevelData::starCount, starCount, OnSetStarCount());
}

void StarCount::Note(int level, const board::PlayGameController& play) {
    const int stars = Reached(play);
    // Replaying a level for the same stars neither saves nor calls the listeners, since only a
    // strictly higher number gets through.
    if (stars > Get(level)) Set(level, stars);
}

// A star without a threshold is not reached.
int StarCount::Reached(const board::PlayGameController& play) {
    const auto* const setting =
        play.GetGlobalSetting<board::ScoreGlobalSetting>(board::GlobalSettingIndex::SCORE);
    const std::vector<int> thresholds = setting ? setting->Scores() : std::vector<int>();
    // Starts from the highest star that has a threshold and steps down: with 100, 200 and 300, a
    // score of 250 fails the third and stops at 2. A level without a score setting gives 0 instead
    // of an error.
    int stars = std::min(mostStars, static_cast<int>(thresholds.size()));
    while (stars > 0 && play.Score() < thresholds[stars - 1])
        --stars;
    return stars;
}

int StarCount::CalculateTotal() {
    int total = 0;
    // The bound is inclusive because the cleared index is also that of the next level. With 3
    // cleared, levels 0 to 3 are summed, whereas ToDigits writes only 0 to 2.
    for (int level = 0; level <= PlayerInfo::HighestClearedLevelIndex(); ++level)
        total += Get(level);
    return total;
}

std::string StarCount::ToDigits() {
    std::string digits;
    // A file or a cloud copy may name any level.
    const int cleared = std::min(PlayerInfo::HighestClearedLevelIndex(), 10'000);
    for (int level = 0; level < cleared; ++level)
        digits += static_cast<char>('0' + std::min(Get(level), mostStars));
    return digits;
}

void StarCount::SetFromDigits(std::string_view digits) {
    int level = 0;
    for (const char digit : digits) {
        // Keeps each character within 0 to 3, so a '7' counts as 3. Unlike Note, this can also
        // lower a count; levels beyond the end of the string keep theirs.
        const int stars = std::clamp(digit - '0', 0, mostStars);
        if (stars != Get(level)) Set(level, stars);
        ++level;
    }
}

LevelCountListeners& StarCount::OnSetStarCount() {
    return CountListeners::Instance().stars;
}

}  // namespace game
