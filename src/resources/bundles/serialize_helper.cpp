#include "resources/bundles/serialize_helper.h"

#include "engine/core/stack_trace.h"
#include "resources/bundles/bundle_log.h"

namespace resources {

void SerializeHelper::ReportWriting(const std::exception& error, const std::type_info& type) {
    BundleLog::Error("Json Serialize Error!!: {}, {}", error.what(), engine::NameOf(type));
}

void SerializeHelper::ReportReading(const std::exception& error, std::string_view text) {
    BundleLog::Error("Json Deserialize Error!!: {}, {:.1000}", error.what(), text);
}

}  // namespace resources
