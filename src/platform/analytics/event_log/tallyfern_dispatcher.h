#pragma once

#include "engine/core/listeners.h"
#include "engine/core/tasks/task_scope.h"
#include "engine/net/web_request.h"
#include "platform/analytics/event_log/log_schema.h"
#include "platform/analytics/event_log/memory_list.h"

#include <list>

namespace platform {

struct DispatchPace {
    int interval = 1000;  // milliseconds between two batches
    int requestCountAtOnce = 10;
};

// Sends the waiting rows, the oldest first and each as one GET, while there is a network and a trusted time.
// A row is gone once its request has begun: one that fails is logged and not repeated.
class TallyfernDispatcher {
public:
    // Rows and pace outlive it. A new pace holds from the next wait on.
    TallyfernDispatcher(std::string quivelLogUrl, MemoryList<LogSchema>& rows, const DispatchPace& pace);

    // The row stays, and so is sent again under the same id.
    void SendLogImmediately(const LogSchema& row) {
        if (!IsResting()) SendLogInternal(row);
    }

private:
    engine::Task<> Start();
    void ClearExpiredData();
    // After a 503, as every client.
    bool IsResting() const;
    void RequestLogs();
    void SendLogInternal(LogSchema row);
    void PollRequests();

    std::string quivelLogUrl;
    MemoryList<LogSchema>& rows;
    const DispatchPace& pace;
    std::list<engine::WebRequest> requests;
    std::vector<engine::Subscription> polling;
    engine::TaskScope sendLoop{"the event log"};
};

}  // namespace platform
