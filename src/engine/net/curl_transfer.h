#pragma once

#include "engine/net/http_transfer.h"

#include <memory>

namespace engine {

// Keeps connections open from one request to the next.
class CurlConnections;

// `trustedIssuers` is a file of certificates; empty stands for the system's.
std::shared_ptr<CurlConnections> MakeCurlConnections(std::string trustedIssuers);
std::unique_ptr<HttpTransfer> OpenCurlTransfer(std::shared_ptr<CurlConnections> connections,
                                               const HttpRequest& request);

}  // namespace engine
