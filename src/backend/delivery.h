#pragma once

#include "backend/fault.h"
#include "backend/message.h"

namespace backend {

// A reply, and what is to go wrong on its way.
struct Delivery {
    Reply reply;
    Fault fault{};
    std::string service{};

    // How much of the body has gone out, that long after the headers.
    size_t BytesDue(double seconds) const;
    // UDP knows no status: what isn't a success isn't sent.
    std::optional<std::string> AsPacket() const;
};

}  // namespace backend
