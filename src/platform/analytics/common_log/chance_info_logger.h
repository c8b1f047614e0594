#pragma once

#include "platform/analytics/common_log/chance_clock.h"
#include "platform/analytics/common_log/common_log_event_sender.h"

#include <map>
#include <string>
#include <string_view>

namespace platform::commonlog {

// What the player chose to do with an offer; CHANCE while he has not chosen.
enum class Classification { REWARD, INTERSTITIAL, IAP, CHANCE, USECOIN };
constexpr std::string_view EnumNames(Classification) {
    return "REWARD, INTERSTITIAL, IAP, CHANCE, USECOIN";
}

// How the offer came to be shown.
enum class How { NONE, START_EXPOSURE, EVENT_EXPOSURE, LACK_OF_COIN, ICON_TOUCH };
constexpr std::string_view EnumNames(How) {
    return "NONE, START_EXPOSURE, EVENT_EXPOSURE, LACK_OF_COIN, ICON_TOUCH";
}

enum class ChanceTimeStamp { OPEN, START, END, DONE };

// A repeated exposure is only reported when the player chooses something.
enum class Exposure { First, Repeat };

struct ChanceInfo {
    std::string classification, status, how, where, detailLocation, chanceTime, userCondition, holdingTime;
};

// Follows one offer from being shown, over the player's choice, to its end, and sends one record of it. The
// time until the choice leaves out the background; the time after it doesn't, for ads and the store are
// there.
class ChanceInfoLogger final : public ICommonLogger {
public:
    ChanceInfoLogger(std::string where, How how, Exposure exposure = Exposure::First);

    // The detail is what was chosen, such as "watch" or a shop item. A second choice replaces the first.
    void ChanceClassfication(Classification classification, std::string detailLocation);
    // "success", a failure's text, or empty when the offer was just closed. Later calls do nothing.
    void EndProcessWith(std::string result);
    void OnApplicationPause(bool paused) override;

    ChanceInfo Manufacture() const;
    void SendLogOf(const ChanceInfo& info) const;

    Classification CurrentState() const { return currentState; }
    ChanceTimeStamp CurrentTimeOn() const { return currentTimeOn; }
    bool IsChanceState() const { return currentState == Classification::CHANCE; }
    bool IsEndTime() const { return currentTimeOn == ChanceTimeStamp::END; }
    bool IsDoneTime() const { return currentTimeOn == ChanceTimeStamp::DONE; }
    bool IsProcessing() const { return !IsEndTime() && !IsDoneTime(); }

    // The record's last value.
    const std::string& CustomContent() const { return customContent; }
    void SetCustomContent(std::string content) { customContent = std::move(content); }

private:
    void CheckTimeForSendLogAndUnregister();

    std::string where;
    How how;
    bool isRepeat;
    Classification currentState = Classification::CHANCE;
    ChanceTimeStamp currentTimeOn = ChanceTimeStamp::OPEN;
    std::map<Classification, ChanceClock> clockOf;
    std::string detailLocation, userCondition, customContent;
};

}  // namespace platform::commonlog
