/*
 * Sends JSON errors to the bundle log, as an argument because braces may occur.
 */
#include "resources/bundles/serialize_helper.h"

#include "resources/bundles/bundle_log.h"

namespace resources {

void ReportBundleJsonError(std::string_view message) {
    BundleLog::Error("{}", message);
}

}  // namespace resources
