#pragma once

#include <string_view>

namespace platform {

// A bit for each kind of sender. An event goes to those whose bit its mask has.
enum class ANALYTICS_TYPE { NONE = 0, QUIVEL = 1, FIREBASE = 2, APPSFLYER = 4, ALL = 7 };
constexpr std::string_view EnumNames(ANALYTICS_TYPE) {
    return "NONE, QUIVEL, FIREBASE, APPSFLYER = 4, ALL = 7";
}

constexpr ANALYTICS_TYPE operator|(ANALYTICS_TYPE a, ANALYTICS_TYPE b) {
    return static_cast<ANALYTICS_TYPE>(static_cast<int>(a) | static_cast<int>(b));
}

constexpr bool Selects(ANALYTICS_TYPE mask, ANALYTICS_TYPE sender) {
    return (static_cast<int>(mask) & static_cast<int>(sender)) != 0;
}

}  // namespace platform
