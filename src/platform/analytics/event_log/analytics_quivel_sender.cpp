/*
 * Makes a row of each event with TallyfernDataBuilder, keeps it in a list in memory and leaves the
 * sending to a TallyfernDispatcher. That dispatcher is made once, by the first row that finds a
 * network, and from then on works through the same list at the same pace. The session event is
 * also sent at once.
 */
#include "platform/analytics/event_log/analytics_quivel_sender.h"

#include "engine/device/device.h"
#include "foundation/diagnostics/assertion.h"
#include "foundation/diagnostics/constants.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/extensions/format.h"
#include "platform/analytics/analytics_constants.h"
#include "platform/analytics/event_log/tallyfern_data_builder.h"
#include "platform/http/service_address.h"

namespace platform {

using foundation::QorviLogger;

int AnalyticsQuivelSender::SendLog(const std::string& eventName, EventParameters eventParameters,
                                   ANALYTICS_TYPE) {
    if (!foundation::Assertion::Check(!eventName.empty(),
                                      "AnalyticsQuivelSender.SendLog eventName is null or empty"))
        return foundation::QorviConstants::Fail;
    DispatchLog(eventName, eventParameters.ToStringDictionary());
    // Means only that the name wasn't empty: a row that the builder turned down ends here too.
    return foundation::QorviConstants::Success;
}

void AnalyticsQuivelSender::DispatchLog(const std::string& eventName, const TextMap& ps) {
    const std::optional<LogSchema> row = TallyfernDataBuilder::TryCreateQuivelLogSavingData(eventName, ps);
    if (!row) return;
    database.Insert(*row);
    QorviLogger::Log(foundation::Format("AnalyticsQuivelSender.QueueLog::LogData -{0} [{1}] {2}| {3} params",
                                        eventName, row->timeStamp.ToUtc(), row->logSchemaId,
                                        row->log.size()));
    if (!dispatcher && engine::Device::IsReachable()) {
        QorviLogger::Log("AnalyticsQuivelSender.QueueLog::dispatcher initialized - start to dispatching");
        // Built in place with references to database and pace. Both are declared before the
        // dispatcher and so are destroyed after it; keep that order.
        dispatcher.emplace(ServiceUrl("eventlog"), database, pace);
    }
    // There may be no next batch after it.
    if (dispatcher && eventName == AnalyticsConstants::SESSION_EVENT) dispatcher->SendLogImmediately(*row);
}

}  // namespace platform
