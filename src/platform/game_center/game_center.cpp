/*
 * Answers a report to the mock at once, telling the callback, if there is one, false.
 */
#include "platform/game_center/game_center.h"

#include "platform/game_center/attempt.h"

namespace platform::game_center {

void MockGameCenter::ReportAchievementProgress(const std::string&, double, AchievementCallback callback) {
    Complete("Mock Game Center", callback, false);
}

}  // namespace platform::game_center
