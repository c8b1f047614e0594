/*
 * Joins scheme, host and path as plain text, so a path must bring its own leading slash and any
 * escaping.
 */
#include "platform/http/service_address.h"

#include "foundation/settings/configuration.h"

namespace platform {

std::string ServiceHost(const std::string& service) {
    return foundation::Configuration::Get<std::string>("Host." + service, service + ".backend.test");
}

std::string ServiceUrl(const std::string& service, const std::string& path) {
    return "https://" + ServiceHost(service) + path;
}

}  // namespace platform
