#pragma once

#include "life/load.h"
#include "life/player.h"

namespace program::life {

// From a fresh install through all shipped levels, day by day. What goes wrong is in the diary, and the next
// day begins all the same.
class Month {
public:
    static constexpr int dayCount = 30;

    enum class Nights {
        Restart,  // the game is ended in the evening; on one day the player takes a second device
        Asleep,   // it waits in the background, and nothing may pile up in it
    };

    // The devices keep their data below the folder, and have the shape of `screen`. The same seed gives the
    // same month.
    Month(Diary& diary, std::filesystem::path folder, int seed, Nights nights = Nights::Restart,
          Options screen = {});

    void LiveDay();
    // After the last day: sees that all has happened, and comes back months later.
    void End();

private:
    void Try(const std::function<void()>& doing);
    void Start(engine::Moment time, const std::string& device);
    void Wake(engine::Moment time);
    void MoveTo(const std::string& device, void (*errand)(Player&));
    void UseSecondDevice();
    Load Weigh(std::string_view moment);
    void ExpectLevel(const Load& before, const Load& after, const Load& margin);
    void GoRoundAndRound();

    Diary& diary;
    const std::filesystem::path folder;
    const int seed;
    const Nights nights;
    const Options screen;
    Player player{diary};
    int today = 0;  // from 1
    int starts = 0;
    std::string deviceInHand;
    std::vector<Load> evenings;
};

}  // namespace program::life
