#include "platform/cloud_save/records.h"

#include <fmt/format.h>

namespace platform::imprinta {

void UpdateDeviceIdParam::Fields(engine::JsonFields& fields) {
    fields("deviceId", deviceId);
}

void LoadDataParam::Fields(engine::JsonFields& fields) {
    fields("deviceId", deviceId);
    fields("lastUpdatedAt", lastUpdatedAt);
}

void LoadDataIfNotEqualParam::Fields(engine::JsonFields& fields) {
    LoadDataParam::Fields(fields);
    fields("keyCounts", keyCounts);
}

void ReplaceDataIfNotEqualParam::Fields(engine::JsonFields& fields) {
    fields("deviceId", deviceId);
    fields("lastUpdatedAt", lastUpdatedAt);
    fields("clientData", clientData);
}

void UpdateDataParam::Fields(engine::JsonFields& fields) {
    fields("deviceId", deviceId);
    fields("lastUpdatedAt", lastUpdatedAt, engine::JsonNulls::Omit);
    fields("maps", maps);
}

std::string UpdateDeviceIdResult::ToString() const {
    return "result:" + Result() + "|reason:" + Reason();
}

std::string UpdateDataResult::ToString() const {
    return UpdateDeviceIdResult::ToString() + "|lastUpdatedAt:" + lastUpdatedAt;
}

void UpdateDataResult::Fields(engine::JsonFields& fields) {
    RestResponse::Fields(fields);
    fields("lastUpdatedAt", lastUpdatedAt);
}

std::string LoadDataResult::ToString() const {
    return fmt::format("{}|isEqual:{}|lastUpdatedAt:{}", UpdateDeviceIdResult::ToString(),
                       isEqual ? "True" : "False", lastUpdatedAt);
}

void LoadDataResult::Fields(engine::JsonFields& fields) {
    RestResponse::Fields(fields);
    fields("isEqual", isEqual);
    fields("lastUpdatedAt", lastUpdatedAt);
    fields("serverData", serverData);
}

}  // namespace platform::imprinta
