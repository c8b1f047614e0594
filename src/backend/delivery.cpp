#include "backend/delivery.h"

namespace backend {

size_t Delivery::BytesDue(double seconds) const {
    const size_t all = fault.cut ? reply.body.size() / 2 : reply.body.size();
    if (seconds >= fault.trickle) return all;
    return static_cast<size_t>(static_cast<double>(all) * seconds / fault.trickle);
}

std::optional<std::string> Delivery::AsPacket() const {
    if (fault.down || fault.silent || reply.status != 200) return std::nullopt;
    return reply.body.substr(0, BytesDue(fault.trickle));
}

}  // namespace backend
