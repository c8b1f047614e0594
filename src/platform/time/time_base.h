#pragma once

namespace platform {

// By whose clock something is measured: the one that the player can set, or the trusted one.
enum class TimeBase { Device, Server };

}  // namespace platform
