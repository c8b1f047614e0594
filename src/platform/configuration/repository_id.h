#pragma once

#include "engine/device/device.h"

#include <string>

namespace platform {

// By which the back end tells the maker's games apart: the application's id after its last dot.
inline std::string RepositoryId() {
    const std::string& applicationId = engine::Device::Facts().applicationId;
    const size_t dot = applicationId.rfind('.');
    return dot == applicationId.npos ? applicationId : applicationId.substr(dot + 1);
}

}  // namespace platform
