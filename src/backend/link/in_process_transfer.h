#pragma once

#include "backend/delivery.h"
#include "engine/core/tasks/task.h"
#include "engine/net/http_transfer.h"
#include "engine/net/network.h"

#include <functional>
#include <memory>

namespace backend {

// Asked once a frame for what a back end in this process has answered: null while it is still at it.
using Arrival = std::function<const Delivery*()>;

// Nothing when it leads to no service.
std::optional<Request> RequestFor(const engine::HttpRequest& request);
std::optional<Request> RequestFor(const engine::Datagram& packet);

// These play a delivery back as a connection would bring it, faults included.
std::unique_ptr<engine::HttpTransfer> ReceiveInProcess(const engine::HttpRequest& request, Arrival arrival);
engine::Task<std::optional<std::string>> ReceivePacketInProcess(Arrival arrival, double timeout);

}  // namespace backend
