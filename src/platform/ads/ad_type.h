/*
 * Lists the kinds and sizes of ads, each with a text of its names in declaration order, which
 * configuration.cpp quotes when it rejects a value.
 */
#pragma once

#include <string_view>

namespace platform::promotion {

enum class AdType { NONE, INTERSTITIAL, BANNER, VIDEO };
constexpr std::string_view EnumNames(AdType) {
    return "NONE, INTERSTITIAL, BANNER, VIDEO";
}

enum class AdSize { None, Banner, MediumRectangle, IABBanner, Leaderboard, SmartBanner, AdaptiveBanner };
constexpr std::string_view EnumNames(AdSize) {
    return "None, Banner, MediumRectangle, IABBanner, Leaderboard, SmartBanner, AdaptiveBanner";
}

}  // namespace platform::promotion
