#include "backend/services/sdk_config_service.h"

#include <nlohmann/json.hpp>

namespace backend {

SdkConfigService::SdkConfigService(const Site& site) : Service(site) {
    const Json boundary = {{"key", "AEO_SESS_CV30"}, {"cv30BoundaryValue", 3}};
    SetInitialState({{"ActionEventConfigDataSet", Json::array({boundary})}});
    On("GET", "/values", &SdkConfigService::GetValues);
}

void SdkConfigService::SetValue(const std::string& name, const std::string& value) {
    State()[name] = value;
}

Reply SdkConfigService::GetValues(const Request&) {
    Json texts = State();
    for (Json& value : texts) {
        if (!value.is_string()) value = value.dump();
    }
    return Reply::Of(texts);
}

}  // namespace backend
