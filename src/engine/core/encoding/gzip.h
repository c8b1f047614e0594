#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {

std::string Gzip(std::string_view bytes);
// Nothing when it is damaged or cut short, or would grow beyond the limit: a few bytes can unpack to
// gigabytes.
std::optional<std::string> Gunzip(std::string_view packed, size_t sizeLimit = size_t{64} << 20);

}  // namespace engine
