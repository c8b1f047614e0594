/*
 * Records impressions and clicks through one handler, which leaves the merging of the query and
 * the trimming of the list to KeepQuery.
 */
#include "backend/services/cross_promotion_service.h"

#include "backend/services/event_log_service.h"

#include <nlohmann/json.hpp>

namespace backend {

CrossPromotionService::CrossPromotionService(const Site& site) : Service(site) {
    SetInitialState({{"records", Json::array()}});
    On("GET", "/impression/*", &CrossPromotionService::Take);
    On("GET", "/click/*", &CrossPromotionService::Take);
}

Reply CrossPromotionService::Take(const Request& request) {
    // The path is kept because it alone tells an impression from a click.
    return KeepQuery(request, {{"path", request.path}, {"pid", request.Query("pid")}}, State()["records"]);
}

}  // namespace backend
