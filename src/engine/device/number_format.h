#pragma once

#include <string>

namespace engine {

// "10.50" as the device's country writes it, which may be "10,50".
std::string InDeviceNumberFormat(std::string number);

}  // namespace engine
