#pragma once

#include "engine/core/json/json_record.h"

#include <optional>
#include <string>
#include <string_view>

namespace resources {

// How an asset of a bundle becomes a T. The ending of its path tells its type; Read gives none for another
// one, and throws when the bytes are damaged. This one is for records, which are JSON.
template <typename T>
struct BundledAsset {
    static std::optional<T> Read(std::string_view path, std::string bytes) {
        if (!path.ends_with(".asset")) return std::nullopt;
        return engine::FromJsonText<T>(bytes);
    }
};

// A text, or any other bytes.
template <>
struct BundledAsset<std::string> {
    static std::optional<std::string> Read(std::string_view path, std::string bytes) {
        if (!path.ends_with(".txt") && !path.ends_with(".bytes")) return std::nullopt;
        return bytes;
    }
};

}  // namespace resources
