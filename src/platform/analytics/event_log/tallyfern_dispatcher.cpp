/*
 * Sends the waiting rows in batches of GET requests and follows each request to its end. Start is
 * a coroutine that waits for the platform, clears old rows once and then loops: pause, wait for a
 * valid server time, send a batch. Each request goes into a list that PollRequests goes through on
 * the frame loop. What it passes on to WebRequestHelper there comes back through IsResting, which
 * holds up further sending.
 */
#include "platform/analytics/event_log/tallyfern_dispatcher.h"

#include "engine/core/clock.h"
#include "engine/core/frame_loop.h"
#include "engine/device/device.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/extensions/format.h"
#include "platform/analytics/analytics_utils.h"
#include "platform/analytics/event_log/tallyfern_data_builder.h"
#include "platform/http/web_request_helper.h"

namespace platform {
namespace {

using foundation::Format;
using foundation::QorviLogger;

constexpr double requestSeconds = 3;
constexpr std::chrono::days rowLifetime(3);

void LogOutcome(const engine::HttpResponse& response) {
    if (response.IsOk()) return;
    const std::string text = Format("{0} {1}", response.status, response.error);
    // An answer of 500 or more is logged as an error. A 404, or a request that got no answer, is
    // only a warning.
    const bool isServersFault =
        response.result == engine::HttpResult::ProtocolError && response.status >= 500;
    isServersFault ? QorviLogger::LogError(text) : QorviLogger::LogWarning(text);
}

}  // namespace

TallyfernDispatcher::TallyfernDispatcher(std::string quivelLogUrl, MemoryList<LogSchema>& rows,
                                         const DispatchPace& pace)
    : quivelLogUrl(std::move(quivelLogUrl)), rows(rows), pace(pace) {
    // Tasks stand still in a pause, and that is when the record of a session's end has to get out.
    for (const engine::FramePhase phase : {engine::FramePhase::Tasks, engine::FramePhase::Paused})
        polling.push_back(engine::FrameLoop::Current().On(phase, [this] { PollRequests(); }));
    // Started last, when polling is already in place for the requests it makes. sendLoop is also
    // the last member, so it is destroyed before the list and the references that the coroutine
    // uses.
    sendLoop.Run(Start());
}

engine::Task<> TallyfernDispatcher::Start() {
    co_await engine::WaitUntil(TallyfernDataBuilder::HasFinishedInit);
    // The platform stands, and the rows always did.
    QorviLogger::Log("AnalyticsQuivelSender.Condition:: True True");
    ClearExpiredData();
    for (;;) {
        // With more than 100 rows waiting, an interval of 1000 becomes 333 milliseconds. This is
        // settled before the pause, so rows that come in meanwhile shorten only the next one.
        const int milliseconds = rows.IsExceedMaxCount() ? pace.interval / 3 : pace.interval;
        // Dividing by 1000.0 keeps the fraction; whole numbers would turn 333 milliseconds into 0.
        co_await engine::Delay(milliseconds / 1000.0);
        // Waited for after the pause, right before the batch, because the date of each row is
        // worked out from the server's time. Rows stay in the list while the network is away or
        // the address rests.
        co_await engine::WaitUntil(TallyfernDataBuilder::IsValidServerTime);
        if (engine::Device::IsReachable() && !IsResting()) RequestLogs();
    }
}

void TallyfernDispatcher::ClearExpiredData() {
    const engine::Moment oldest = engine::Clock::UtcNow() - rowLifetime;
    const size_t count = rows.DeleteMany([&](const LogSchema& row) { return row.timeStamp < oldest; });
    if (count > 0)
        QorviLogger::Log(Format("AnalyticsQuivelSender.ClearExpiredData:: Deleted Log Count {0}", count));
}

bool TallyfernDispatcher::IsResting() const {
    return WebRequestHelper::IsResting(quivelLogUrl);
}

void TallyfernDispatcher::RequestLogs() {
    // The batch leaves the list before the first request is made. With 25 rows waiting and 10 at
    // once, the batches are 10, 10 and 5.
    for (LogSchema& row : rows.TakeOldest(pace.requestCountAtOnce))
        SendLogInternal(std::move(row));
}

void TallyfernDispatcher::SendLogInternal(LogSchema row) {
    // The rest of the query holds the device's id, and may hold a token.
    QorviLogger::Log("AnalyticsQuivelSender.SendLog::url: " + quivelLogUrl + "?event=" + row.eventName);
    // Caught for each row, so one that can't be turned into a request doesn't stop the rest of its
    // batch.
    try {
        const TextMap fields = TallyfernDataBuilder::CreateQuivelLogLoadingData(std::move(row));
        requests.emplace_back(engine::HttpRequest{.url = AnalyticsUtils::AddDict2Uri(quivelLogUrl, fields),
                                                  .timeout = requestSeconds});
    } catch (const std::exception& error) {
        QorviLogger::Log(std::string("AnalyticsQuivelSender.SendLog:: Exception: ") + error.what());
    }
}

void TallyfernDispatcher::PollRequests() {
    // remove_if calls this once for each request, so one pass both polls the running ones and
    // drops those that ended. The answer has to be read in here, before the request is destroyed.
    requests.remove_if([this](engine::WebRequest& request) {
        const bool hasEnded = request.Poll();
        if (hasEnded) {
            // Noted under the same address that IsResting asks about, or a rest would never be
            // seen.
            WebRequestHelper::NoteAnswer(quivelLogUrl, request.Response());
            LogOutcome(request.Response());
        }
        return hasEnded;
    });
}

}  // namespace platform
