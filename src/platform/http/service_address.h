#pragma once

#include <string>

namespace platform {

// Where one of our servers is: the setting "Host.SERVICE" of the Configuration, or else the stand-in's host.
// Each service has a host of its own, for a 503 blocks the whole host.
std::string ServiceHost(const std::string& service);
// ServiceUrl("time", "/api/time.php")
std::string ServiceUrl(const std::string& service, const std::string& path = "/");

}  // namespace platform
