/*
 * Times one offer and sends a record of its outcome. The constructor registers the logger and
 * starts the CHANCE clock; a choice stops that clock and starts the one of its own classification;
 * the end stops the current clock, builds the record and unregisters. Once the state is DONE,
 * further choices and ends are ignored.
 */
#include "platform/analytics/common_log/chance_info_logger.h"

#include "engine/core/encoding/utf8.h"
#include "engine/core/enum_names.h"
#include "platform/analytics/common_log/log_helper.h"
#include "platform/analytics/common_log/tillward_logger.h"

namespace platform::commonlog {
namespace {

std::string ToLowerString(engine::NamedEnum auto value) {
    return engine::ToLower(engine::EnumName(value));
}

}  // namespace

ChanceInfoLogger::ChanceInfoLogger(std::string where, How how, Exposure exposure)
    : where(std::move(where)), how(how), isRepeat(exposure == Exposure::Repeat) {
    CommonLogEventSender::Register(*this);
    clockOf[Classification::CHANCE].WorkOn();
}

void ChanceInfoLogger::ChanceClassfication(Classification classification, std::string detail) {
    if (IsDoneTime()) return;
    currentState = classification;
    currentTimeOn = ChanceTimeStamp::START;
    detailLocation = std::move(detail);
    // A second choice stops this clock again, which is harmless: a standing clock keeps its total.
    clockOf[Classification::CHANCE].Stop();
    if (!IsChanceState()) clockOf[classification].WorkOn();
}

void ChanceInfoLogger::EndProcessWith(std::string result) {
    if (IsDoneTime()) return;
    clockOf[currentState].Stop();
    userCondition = std::move(result);
    CheckTimeForSendLogAndUnregister();
}

void ChanceInfoLogger::CheckTimeForSendLogAndUnregister() {
    currentTimeOn = ChanceTimeStamp::END;
    if (!IsChanceState() || !isRepeat) SendLogOf(Manufacture());
    // Reached even when nothing was sent, so a repeated offer that was just closed is finished and
    // unregistered too.
    currentTimeOn = ChanceTimeStamp::DONE;
    CommonLogEventSender::Unregister(*this);
}

// Four seconds on view, ten in the background and two more on view count as six.
void ChanceInfoLogger::OnApplicationPause(bool paused) {
    if (!IsChanceState()) return;
    ChanceClock& clock = clockOf[Classification::CHANCE];
    paused ? clock.Stop() : clock.WorkOn();
}

ChanceInfo ChanceInfoLogger::Manufacture() const {
    using enum Classification;
    ChanceInfo info;
    info.classification = ToLowerString(currentState);
    // An offer closed without a choice is a "fail", whatever the result says.
    info.status = !IsChanceState() && userCondition == "success" ? "success" : "fail";
    // An interstitial is no offer: nobody was shown anything to choose from.
    if (currentState != INTERSTITIAL) {
        info.how = ToLowerString(how);
        info.where = where;
        info.chanceTime = clockOf.at(CHANCE).CalcTime();
        if (!IsChanceState()) info.detailLocation = detailLocation;
    }
    if (currentState == IAP || currentState == INTERSTITIAL) info.userCondition = userCondition;
    // The entry exists, because ChanceClassfication made it when it started this clock; at() would
    // throw otherwise.
    if (!IsChanceState()) info.holdingTime = clockOf.at(currentState).CalcTime();
    return info;
}

void ChanceInfoLogger::SendLogOf(const ChanceInfo& info) const {
    // The values are positional. Fields that Manufacture left empty are still passed, so that the
    // later ones keep their places.
    LogHelper::Log(
        Constants::ChanceInfoEventName,
        {info.classification, info.status, info.how, info.where, info.detailLocation, info.chanceTime,
         info.userCondition, info.holdingTime, TillwardStage::StageName(), customContent});
}

}  // namespace platform::commonlog
