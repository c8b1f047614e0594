#pragma once

#include "life/player.h"

namespace program::life {

// The first twelve days of an average player who never pays, but spends the coins that he earns: three
// sessions of a quarter of an hour a day. Tells whether levels and rewards last.
class Weeks {
public:
    static constexpr int dayCount = 12;

    Weeks(Diary& diary, std::filesystem::path folder, int seed, Options screen = {});

    void LiveDay();
    void End();

private:
    void PlaySession(engine::Moment start);
    void PlayLevel();

    Diary& diary;
    const std::filesystem::path folder;
    const int seed;
    const Options screen;
    Player player{diary};
    int today = 0;  // from 1
    int sessions = 0;
    int sessionsOutOfLives = 0;
    int daysOutOfCoins = 0;
    int tries = 0;
    int triesOfLevel = 0;
};

}  // namespace program::life
