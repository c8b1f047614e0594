#include "game/meta/shop/video/video_show_fail_handle_guide.h"

#include "foundation/diagnostics/singleton.h"
#include "foundation/settings/recorder.h"
#include "game/meta/shop/video/continue_video_guide.h"
#include "platform/analytics/analytics_helper.h"

#include <map>

namespace game {
namespace {

constexpr const char* lastAmendsKey = "PromotionGuidelines_VideoShowFailHandleGuide_LastTimeRewardGranted";

struct VideoFailures : foundation::Singleton<VideoFailures> {
    std::map<std::string, int> FailCountWithZone;
    int failCount = 0;  // of the zone that failed last
};

}  // namespace

void VideoShowFailHandleGuide::RecordVideoShowResult(platform::promotion::Video::Result result,
                                                     const std::string& zone) {
    using Result = platform::promotion::Video::Result;
    if (result == Result::COMPLETE_SHOW) return ResetFailCount();
    if (result == Result::USER_CANCELED) return;
    AddFailCount(zone);
    platform::AnalyticsHelper::LogEvent("VideoShowFail", {zone, GetFailCount(zone)});
}

bool VideoShowFailHandleGuide::IsRewardNeed() {
    return VideoFailures::Instance().failCount >= MaxFailCountOnThisTry &&
           LastTimeRewardGranted().Date() != ContinueVideoGuide::Now().Date();
}

void VideoShowFailHandleGuide::RecordAfterFailRewardGranted() {
    SetLastTimeRewardGranted(ContinueVideoGuide::Now());
    foundation::PrefsRecorder().SaveAll();
}

int VideoShowFailHandleGuide::GetFailCount(const std::string& zone) {
    return VideoFailures::Instance().FailCountWithZone[zone];
}

void VideoShowFailHandleGuide::AddFailCount(const std::string& zone) {
    VideoFailures& failures = VideoFailures::Instance();
    failures.failCount = ++failures.FailCountWithZone[zone];
}

void VideoShowFailHandleGuide::ResetFailCount() {
    VideoFailures::Instance() = {};
}

engine::DateTime VideoShowFailHandleGuide::LastTimeRewardGranted() {
    return foundation::PrefsRecorder().Get(lastAmendsKey, engine::DateTime());
}

void VideoShowFailHandleGuide::SetLastTimeRewardGranted(engine::DateTime time) {
    foundation::PrefsRecorder().Set(lastAmendsKey, time);
}

}  // namespace game
